import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { FilterChoices, FilterGroup, FilterType } from '../../../../ui-kit/filters/filter-group';
import { availabilityActions } from '../availability.actions';
import { getSchedAvailabilityFilters } from '../availability.state';

/** Whether the list of availabilities holds those that have ended. */
@Injectable({ providedIn: 'root' })
export class WfmAvailabilityFilter extends FilterGroup {
  private readonly store = inject(Store);

  constructor() {
    const current$ = inject(Store).select(getSchedAvailabilityFilters);
    super({
      filters: [
        {
          name: 'showExpired',
          label: { translationKey: 'wfm.sched.mobile.page.availability.filter.displayRange' },
          type: FilterType.SingleSelect,
          // nothing chosen would read "All", and hide them as well
          clearable: false,
          options: [
            {
              value: 'true',
              label: { translationKey: 'wfm.sched.mobile.page.availability.filter.displayRange.expiredDatesIncluded' },
            },
            {
              value: 'false',
              label: { translationKey: 'wfm.sched.mobile.page.availability.filter.displayRange.expiredDatesExcluded' },
            },
          ],
        },
      ],
      currentValues: {
        showExpired: {
          fromObservable: current$.pipe(map(({ showExpired = false }) => [String(showExpired)])),
        },
      },
    });
  }

  save({ showExpired }: FilterChoices): void {
    const payload = showExpired?.length ? { showExpired: showExpired[0] === 'true' } : {};
    this.store.dispatch(availabilityActions.setAvailabilityFilters({ payload }));
  }
}
