/*
 * Shows the substitutes held in the store and tells the parent which one was tapped. The component
 * keeps no list of its own: it dispatches a reload or a request for more with the current search,
 * and the result comes back through the selectors.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngrx/store';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { failureText } from '../../shared/selmo-failure-text';
import { SelmoShiftSwapScheduleActions } from '../selmo-schedule.actions';
import { SelmoScheduledEmployee } from '../selmo-schedule.model';
import { SelmoSubstituteSearch } from '../selmo-shift-swap.model';
import { selectSubstituteEmployees } from '../selmo-shift-swap.state';

/** Who could take the shift. The first page is asked for by whoever searches. */
@Component({
  selector: 'selmo-shift-swap-coworker-list',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblEmptyToken="selmo.mob_no_records_found"
      [items]="substituteEmployees()"
      [loading]="loading()"
      [hasMore]="hasMore()"
      [error]="error()"
      [lblErrorToken]="errorToken()"
      (refreshData)="reloadSubstituteEmployees()"
      (reload)="reloadSubstituteEmployees()"
      (loadMore)="loadMoreSubstituteEmployees()"
    >
      <ul pxaRows>
        @for (employee of substituteEmployees(); track employee.empId) {
          <li>
            <button pxaRow type="button" (click)="selectedCoWorker.emit(employee)">
              <orvo-icon rowIcon name="calendar-outline" aria-hidden="true" />
              {{ employee.fullName }}
            </button>
          </li>
        }
      </ul>
    </pxa-infinite-list>
  `,
})
export class SelmoShiftSwapCoworkerListComponent {
  private readonly store = inject(Store);
  /**
   * Read anew at each dispatch, so a reload or a further page follows the search as it is at that
   * moment.
   */
  readonly payload = input.required<SelmoSubstituteSearch>();
  readonly selectedCoWorker = output<SelmoScheduledEmployee>();

  /**
   * These four signals read shared store state, so what is shown can come from a search that
   * another component dispatched, as the first one does.
   */
  protected readonly substituteEmployees = this.store.selectSignal(selectSubstituteEmployees.items);
  protected readonly loading = this.store.selectSignal(selectSubstituteEmployees.loading);
  protected readonly hasMore = this.store.selectSignal(selectSubstituteEmployees.hasMore);
  protected readonly error = this.store.selectSignal(selectSubstituteEmployees.error);
  /**
   * Follows the error signal, so the text changes together with the failure that the list shows.
   */
  protected readonly errorToken = computed(() => failureText(this.error()));

  /**
   * Answers two events of the list, refreshData and reload, with the same action.
   */
  protected reloadSubstituteEmployees(): void {
    this.store.dispatch(SelmoShiftSwapScheduleActions.reloadSubstituteEmployees({ payload: this.payload() }));
  }
  /**
   * The payload names no page: it carries the day, the times and the filters, and the place to go
   * on from has to be known behind the action.
   */
  protected loadMoreSubstituteEmployees(): void {
    this.store.dispatch(SelmoShiftSwapScheduleActions.loadMoreSubstituteEmployees({ payload: this.payload() }));
  }
}
