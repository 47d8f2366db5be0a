import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { switchMap } from 'rxjs';
import { ModalController } from '../../core/overlays/modal-controller';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { PageAction } from '../page-action/page-action';
import { SheetComponent } from '../sheet/sheet.component';
import { LocalizedStringDirective } from '../text/localized-string.directive';
import { FilterChoices, FilterDefinition, FilterGroup } from './filter-group';
import { FilterOptionsComponent } from './filter-options.component';

/** The content of a modal ("lum-filter") in which the user chooses in a group of filters. Nothing changes before it is applied. */
@Component({
  selector: 'pxa-filter-panel',
  imports: [FilterOptionsComponent, LocalizedStringDirective, OrvoIcon, SheetComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet [sheetTitle]="'mobile.filter.filters' | transloco" [actions]="actions">
      @for (filter of filters(); track filter.name) {
        <details [open]="filter.name === openName()" (toggle)="toggled(filter, $event)">
          <summary>
            <span [pxaLocalizedString]="filter.label"></span>
            @if (chosenIn(filter).length; as count) {
              <span class="count">{{ count }}</span>
            }
            <orvo-icon name="chevron-down" />
          </summary>
          @if (filter.name === openName()) {
            <pxa-filter-options [filter]="filter" [chosen]="chosenIn(filter)" (chosenChange)="change(filter, $event)" />
          }
        </details>
      }
    </pxa-sheet>
  `,
  styles: `
    details + details {
      border-top: 1px solid var(--orvo_sys_color_divider);
    }
    summary {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_s);
      min-height: 3.5rem;
      padding-inline: var(--orvo_sys_space_l);
      font: var(--orvo_sys_type_heading);
      cursor: pointer;
      list-style: none;
      outline-offset: -2px;
    }
    summary::-webkit-details-marker {
      display: none;
    }
    .count {
      min-width: 1.5rem;
      border-radius: var(--orvo_sys_radius_round);
      background: var(--orvo_sys_color_brand_soft);
      color: var(--orvo_sys_color_brand_onLight);
      font: var(--orvo_sys_type_label);
      text-align: center;
    }
    orvo-icon {
      margin-inline-start: auto;
    }
    [open] orvo-icon {
      transform: scaleY(-1);
    }
  `,
})
export class FilterPanelComponent {
  private readonly modals = inject(ModalController);

  readonly group = input.required<FilterGroup>();
  readonly filterName = input<string>();

  private readonly group$ = toObservable(this.group);
  protected readonly filters = toSignal(this.group$.pipe(switchMap((group) => group.getFilters())), {
    initialValue: [],
  });
  private readonly current = toSignal(this.group$.pipe(switchMap((group) => group.chosenValues())));
  private readonly changes = signal<FilterChoices>({});
  private readonly choices = computed<FilterChoices>(() => ({ ...this.current(), ...this.changes() }));

  protected readonly openName = linkedSignal<string | undefined>(() => this.filterName() ?? this.filters()[0]?.name);
  protected readonly actions: readonly PageAction[] = [
    { label: { translationKey: 'pellix.Apply' }, daKey: 'apply-filters', isPrimary: true, handler: () => this.apply() },
  ];

  protected chosenIn({ name }: FilterDefinition): readonly unknown[] {
    return this.choices()[name] ?? [];
  }

  protected toggled({ name }: FilterDefinition, { target }: Event): void {
    if ((target as HTMLDetailsElement).open) this.openName.set(name);
    else if (this.openName() === name) this.openName.set(undefined);
  }

  protected change({ name }: FilterDefinition, chosen: readonly unknown[]): void {
    this.changes.update((changes) => ({ ...changes, [name]: chosen }));
  }

  private apply(): void {
    const changes = this.changes();
    if (Object.keys(changes).length > 0) this.group().save(changes);
    void this.modals.dismiss();
  }
}
