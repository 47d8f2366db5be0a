/*
 * Lets the user search for one name of the given filter type and hands it to the opener. Opening
 * the list, typing and retrying all go through loadFilterOptions, which remembers the text and
 * dispatches the search; the options arrive through the store. A tap on an option calls the
 * opener's callback and closes the modal.
 */
import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { SelmoShiftSwapActions } from '../selmo-schedule.actions';
import { SelmoFilterType } from '../selmo-shift-swap.model';
import { selectFilterOptions } from '../selmo-shift-swap.state';

/** One team, department, project or docket whose people are looked for. */
@Component({
  selector: 'selmo-shift-swap-coworker-filter-select',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="title() | transloco">
      <pxa-search-bar
        placeHolderKey="selmo.mob_search"
        [filterEnabled]="false"
        [debounce]="800"
        (inputChanged)="emitSearch($event)"
      />
      <pxa-infinite-list
        lblEmptyToken="selmo.mob_no_records_found"
        [items]="options()"
        [loading]="loading()"
        [error]="error()"
        (reload)="loadFilterOptions(searchTokens)"
      >
        <ul pxaRows>
          @for (option of options(); track option.locName) {
            <li>
              <button pxaRow type="button" (click)="selectOption(option.locName)">
                {{ option.locName }} <span rowLine>{{ option.locDesc }}</span>
              </button>
            </li>
          }
        </ul>
      </pxa-infinite-list>
    </pxa-sheet>
  `,
  styles: `
    pxa-search-bar {
      display: block;
    }
  `,
})
export class SelmoShiftSwapCoworkerFilterSelectComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);

  readonly title = input.required<string>();
  readonly filterType = input.required<SelmoFilterType>();
  readonly workDate = input.required<CalendarDay>();
  /**
   * Gets the option's locName, which the opener uses both as the filter's value and as the text it
   * shows.
   */
  readonly selectedFilter = input.required<(name: string) => void>();

  /**
   * The same selectors serve all filter types, so the load on opening is needed to ask for the
   * options of this one.
   */
  protected readonly options = this.store.selectSignal(selectFilterOptions.items);
  protected readonly loading = this.store.selectSignal(selectFilterOptions.loading);
  protected readonly error = this.store.selectSignal(selectFilterOptions.error);
  /**
   * The text of the latest search, kept so that the list's reload repeats that search instead of
   * starting over. Null until the user has searched.
   */
  protected searchTokens: string | null = null;

  /**
   * Required inputs can't be read in the constructor, where they aren't set yet, so the first load
   * waits for this hook.
   */
  ngOnInit(): void {
    this.loadFilterOptions(null);
  }

  protected emitSearch(event: Event): void {
    this.loadFilterOptions((event.target as HTMLInputElement).value ?? '');
  }

  protected loadFilterOptions(searchTokens: string | null): void {
    // Stored before the dispatch, so a retry after a failed load sends the same text.
    this.searchTokens = searchTokens;
    const payload = { filterType: this.filterType(), searchTokens, workDate: this.workDate() };
    this.store.dispatch(SelmoShiftSwapActions.loadFilterOptions({ payload }));
  }

  protected selectOption(name: string): void {
    // Called before the dismissal, so the name is already in the opener's draft when this modal
    // goes away.
    this.selectedFilter()(name);
    void this.modals.dismiss();
  }
}
