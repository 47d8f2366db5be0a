import { Injectable, inject } from '@angular/core';
import { createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { EMPTY, filter, mergeMap, switchMap } from 'rxjs';
import { getCurrentSchedCoid } from '../../shared/component-companies.state';
import { WfmPageVisits } from '../../shared/wfm-page-visits';
import { availabilityActions as actions } from '../availability.actions';
import { AVAILABILITY_PAGE } from './availability.pages';

/** Each visit asks anew: the schedulers can change what may be entered. So does another company. */
@Injectable()
export class AvailabilityVisitEffects {
  private readonly visits = inject(WfmPageVisits);
  private readonly company$ = inject(Store).select(getCurrentSchedCoid).pipe(filter(Boolean));

  readonly load$ = createEffect(() =>
    this.visits.of('sched').pipe(
      switchMap(({ pageId }) => (pageId === AVAILABILITY_PAGE ? this.company$ : EMPTY)),
      mergeMap(() => [actions.loadAvailabilities(), actions.loadAvailabilityConfiguration()]),
    ),
  );
}
