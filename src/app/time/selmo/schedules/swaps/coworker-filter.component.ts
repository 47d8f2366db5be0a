/*
 * Edits a draft of the coworker filters in a sheet and hands it to the opener only on Apply. The
 * draft starts as the filters input; the checkboxes, the clear buttons and the names picked in a
 * nested modal all reach it through change. Apply passes the whole draft to the opener's callback
 * and then dismisses the sheet. Reset replaces the draft as well, so it too takes effect only once
 * Apply is tapped.
 */
import { ChangeDetectionStrategy, Component, inject, input, linkedSignal } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { PageAction } from '../../../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { SelmoForm } from '../../foundation/selmo-records';
import { SelmoIfDirective } from '../../shared/selmo-if.directive';
import { SelmoCoworkerFilters, SelmoFilterType } from '../selmo-shift-swap.model';
import { FILTERS_AT_START, SELECT_FILTERS, YES_NO_FILTERS, yesNoFilters } from './coworker-filters';

/** Which coworkers are looked for. Nothing changes before it is applied. */
@Component({
  selector: 'selmo-shift-swap-coworker-filter',
  imports: [IonCheckbox, SelmoIfDirective, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="'mobile.filter.filters' | transloco" [actions]="actions">
      <ul pxaRows>
        @for (name of yesNoFilters; track name) {
          <li>
            <ion-checkbox
              justify="start"
              labelPlacement="end"
              [checked]="chosen()[name]"
              (ionChange)="change(name, $event.detail.checked)"
              >{{ labels[name] | transloco }}</ion-checkbox
            >
          </li>
        }
      </ul>
      <ul pxaRows>
        @for (filter of selectFilters; track filter.type) {
          <li *selmoIf="[form, filter.permission, 'isActOrView']" class="select">
            <button pxaRow type="button" aria-haspopup="dialog" (click)="selectFilter(filter.type, filter.label)">
              {{ filter.label | transloco }}
              <span rowLine>{{ chosen()[filter.type] || ('pellix.All' | transloco) }}</span>
            </button>
            @if (chosen()[filter.type]; as name) {
              <button
                type="button"
                class="clear"
                [attr.aria-label]="'mobile.common.removeItem' | transloco: { name }"
                (click)="change(filter.type, null)"
              >
                <orvo-icon name="close-circle" aria-hidden="true" />
              </button>
            }
          </li>
        }
      </ul>
    </pxa-sheet>
  `,
  styles: `
    ion-checkbox {
      display: block;
      padding: var(--orvo_sys_space_l);
    }
    .select {
      display: flex;
      flex-wrap: wrap;
    }
    /* the line between the rows is one of them */
    .select::before {
      flex: 0 0 calc(100% - var(--orvo_sys_space_l));
    }
    .select [pxaRow] {
      flex: 1;
      width: auto;
    }
    .clear {
      width: var(--orvo_sys_touch_target);
      min-height: var(--orvo_sys_touch_target);
      border: 0;
      background: none;
      font-size: 1.25rem;
    }
  `,
})
export class SelmoShiftSwapCoworkerFilterComponent {
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);

  readonly filters = input.required<SelmoCoworkerFilters>();
  readonly workDate = input.required<CalendarDay>();
  /**
   * A callback rather than an output, because the sheet is opened with componentProps and has no
   * parent template that could listen for an event.
   */
  readonly selectedFilters = input.required<(filters: SelmoCoworkerFilters) => void>();

  protected readonly form = SelmoForm.SCHEDULE;
  protected readonly labels = YES_NO_FILTERS;
  protected readonly yesNoFilters = yesNoFilters;
  protected readonly selectFilters = SELECT_FILTERS;
  /**
   * Writable, yet it starts again from the input if that changes. Until the first edit the draft
   * is the very object the opener holds, so it must be replaced and not written into.
   */
  protected readonly chosen = linkedSignal(() => this.filters());
  protected readonly actions: readonly PageAction[] = [
    {
      label: { translationKey: 'mobile.selmo.schedule.resetFilters' },
      daKey: 'button-reset',
      isPrimary: true,
      // The shared constant itself becomes the draft here; that works because change copies it
      // before setting a value.
      handler: () => this.chosen.set(FILTERS_AT_START),
    },
    { label: { translationKey: 'pellix.Apply' }, daKey: 'button-apply', isPrimary: true, handler: () => this.apply() },
  ];

  /**
   * K ties the value to its filter: a yes/no filter takes a boolean, while team, department,
   * project and docket take a name, or null for no restriction.
   */
  protected change<K extends keyof SelmoCoworkerFilters>(name: K, value: SelmoCoworkerFilters[K]): void {
    // The copy is needed twice over: a signal ignores an update that returns the same object, and
    // writing in place would alter the opener's filters or FILTERS_AT_START.
    this.chosen.update((chosen) => ({ ...chosen, [name]: value }));
  }

  /**
   * The title is still a translation key; the opened component translates it.
   */
  protected selectFilter(filterType: SelmoFilterType, title: string): void {
    // Bound to the filter type here, so the list hands back just a name. The name lands in the
    // draft, and is lost with it if the sheet closes without Apply.
    const selectedFilter = (name: string) => this.change(filterType, name);
    void this.overlays.openModal(async () => {
      const { SelmoShiftSwapCoworkerFilterSelectComponent: component } = await import('./filter-select.component');
      const componentProps = { title, filterType, workDate: this.workDate(), selectedFilter };
      return { component, componentProps, cssClass: 'fullscreen-modal' };
    });
  }

  /**
   * The callback runs first and to its end, so the opener already has the new filters when the
   * dismissal begins.
   */
  private apply(): void {
    this.selectedFilters()(this.chosen());
    void this.modals.dismiss();
  }
}
