import { Injectable, inject } from '@angular/core';
import { createEffect } from '@ngrx/effects';
import { filter, mergeMap } from 'rxjs';
import { WfmPageVisits } from '../../shared/wfm-page-visits';
import { availabilityActions as actions } from '../availability.actions';
import { AVAILABILITY_PAGE } from './availability.pages';

/** Each visit asks anew: the schedulers can change what may be entered. */
@Injectable()
export class AvailabilityVisitEffects {
  private readonly visits = inject(WfmPageVisits);

  readonly load$ = createEffect(() =>
    this.visits.of('sched').pipe(
      filter(({ pageId }) => pageId === AVAILABILITY_PAGE),
      mergeMap(() => [actions.loadAvailabilities(), actions.loadAvailabilityConfiguration()]),
    ),
  );
}
