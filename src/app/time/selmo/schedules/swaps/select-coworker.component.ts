/*
 * Searches for coworkers who could take the chosen time, and brings back one of them with the
 * shift they would give. The shift, the chosen time and the filters form one computed search; an
 * effect dispatches it when it changes, and the list uses the same search for reloads and further
 * pages. Tapping a coworker opens the comparison, and choosing a shift there closes this modal
 * before the opener is told.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { Chip } from '../../../../ui-kit/chip-bar/chip-bar.component';
import { PageAction } from '../../../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { selectSelmoUserEmployeeName } from '../../context/selmo-context.state';
import { SelmoShiftSwapScheduleActions } from '../selmo-schedule.actions';
import { SelmoScheduledEmployee, SelmoShift } from '../selmo-schedule.model';
import { wallDayOf } from '../selmo-shift';
import { SelmoCoworkerFilters, SelmoSubstituteSearch } from '../selmo-shift-swap.model';
import { FILTERS_AT_START, activeFilters, withoutFilter } from './coworker-filters';
import { SelmoShiftSwapCoworkerListComponent } from './coworker-list.component';
import { SwapTime } from './shift-part';

/** A coworker, and the shift that they would give for the user's. */
export interface ChosenCoworkerShift {
  readonly coworker: SelmoScheduledEmployee;
  readonly shift: SelmoShift;
}

/** With whom the user could swap a shift. */
@Component({
  selector: 'selmo-shift-swap-select-coworker',
  imports: [SelmoShiftSwapCoworkerListComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet closeIcon="arrow-back" [sheetTitle]="'selmo.mob_giveaway_action_text' | transloco" [actions]="actions()">
      @if (chips().length > 0) {
        <pxa-chip-bar [chips]="chips()" (chipRemoved)="removeFilter($event)" />
      }
      <selmo-shift-swap-coworker-list [payload]="search()" (selectedCoWorker)="compareWith($event)" />
    </pxa-sheet>
  `,
})
export class SelmoShiftSwapSelectCoworkerComponent {
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);
  private readonly texts = inject(ShownTexts);
  private readonly ownName = this.store.selectSignal(selectSelmoUserEmployeeName);

  readonly shift = input.required<SelmoShift>();
  /** What is swapped of it. */
  readonly chosen = input.required<SwapTime>();
  /**
   * Called after this modal's dismissal has finished.
   */
  readonly selectedCoworkerShift = input.required<(choice: ChosenCoworkerShift) => void>();

  /** A second tap on the shift reaches this list while it closes, and must open nothing above the form. */
  private isChosen = false;
  /**
   * The filters in force. The sheet edits a draft and replaces this object on Apply, while
   * removing a chip updates it directly; either way a new search follows.
   */
  private readonly filters = signal<SelmoCoworkerFilters>(FILTERS_AT_START);
  /**
   * Without a readable work day the day comes from the chosen start: "2024-05-01T09:00:00" gives
   * "2024-05-01".
   */
  private readonly workDate = computed(
    () => wallDayOf(this.shift().workDate) ?? (this.chosen().start.slice(0, 10) as CalendarDay),
  );
  protected readonly search = computed((): SelmoSubstituteSearch => {
    // The times are those of the part being swapped, which can be shorter than the shift.
    const { start: startTime, end: endTime } = this.chosen();
    return { workDate: this.workDate(), startTime, endTime, ...this.filters() };
  });

  protected readonly chips = computed(() => activeFilters(this.filters()));
  protected readonly actions = computed((): readonly PageAction[] => {
    // The button's label is the bare number of active filters; the description puts that number
    // into a full text.
    const { length: count } = this.chips();
    return [
      {
        icon: 'filter',
        label: { value: String(count) },
        description: { value: this.texts.translate('mobile.selmo.schedule.filterCount', { count }) },
        daKey: 'coworker-filters',
        isPrimary: true,
        handler: () => this.presentFilterModal(),
      },
    ];
  });

  constructor() {
    // Runs after the inputs are set, so reading them is allowed although the effect is created in
    // the constructor. It also asks for the first page. Applying the very same filter object again
    // changes no signal and starts no search.
    effect(() =>
      this.store.dispatch(SelmoShiftSwapScheduleActions.reloadSubstituteEmployees({ payload: this.search() })),
    );
  }

  protected removeFilter({ value }: Chip): void {
    // The cast holds because the chips come from activeFilters, which puts the filter's key in
    // value.
    this.filters.update((filters) => withoutFilter(filters, value as keyof SelmoCoworkerFilters));
  }

  /** The user sees both schedules, and chooses one of the coworker's shifts. */
  protected compareWith(coworker: SelmoScheduledEmployee): void {
    const requestingEmpName = this.ownName();
    // The comparison needs the user's own name, so a tap does nothing while the store has none.
    if (!requestingEmpName || this.isChosen) return;
    const selectedCoworkerShift = async (shift: SelmoShift) => {
      // Set before the await, so that taps arriving during the dismissal are already refused by
      // compareWith and presentFilterModal.
      this.isChosen = true;
      await this.modals.dismiss();
      this.selectedCoworkerShift()({ coworker, shift });
    };
    void this.overlays.openModal(async () => {
      const { SelmoShiftSwapSideBySideComponent: component } = await import('./side-by-side.component');
      // The name was read before the import, where the check has ruled out an empty one.
      const componentProps = { chosen: this.chosen(), requestingEmpName, coworker, selectedCoworkerShift };
      return { component, componentProps, cssClass: 'fullscreen-modal' };
    });
  }

  private presentFilterModal(): void {
    // The same guard as in compareWith: no sheet may open once a shift is chosen.
    if (this.isChosen) return;
    const selectedFilters = (filters: SelmoCoworkerFilters) => this.filters.set(filters);
    void this.overlays.openModal(async () => {
      const { SelmoShiftSwapCoworkerFilterComponent: component } = await import('./coworker-filter.component');
      const componentProps = { filters: this.filters(), workDate: this.workDate(), selectedFilters };
      return { component, componentProps, cssClass: 'fullscreen-modal' };
    });
  }
}
