import { Injectable, inject } from '@angular/core';
import { createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action } from '@ngrx/store';
import { filter, map } from 'rxjs';
import { addMonths } from '../../../core/dates/calendar-day';
import { today } from '../../../core/dates/instant';
import { newestOfEach } from '../../../core/lists/of-each';
import { failAs } from '../../../core/logging/fail-as';
import { getSelectedPersonaId } from '../shared/personas.state';
import {
  WfmEmployeeTeamTimeOffActions as coworkers,
  WfmPlannedTimeOffActions as planned,
  selectCoworkersOf,
  selectPlannedOf,
  wfmPlannedTimeOff,
} from './planned-time-off.state';
import { WfmEmployeeTeamTimeOffService, WfmTimeOffApiService } from './toa-api.services';
import { WfmToaEffects } from './toa-effects';

@Injectable()
export class WfmPlannedTimeOffEffects extends WfmToaEffects {
  private readonly api = inject(WfmTimeOffApiService);

  readonly loadPlannedTimeOff$ = createEffect(() =>
    this.actions$.pipe(
      ofType(planned.load),
      newestOfEach(
        ({ payload }) => payload.personaId,
        ({ payload: { personaId, page } }) =>
          this.api.getPlannedTimeOffForPersona(personaId, page, this.pageSize).pipe(
            map((plannedTimeOff) =>
              planned.loadSuccess({ payload: { personaId, page, pageSize: this.pageSize, plannedTimeOff } }),
            ),
            failAs(this.logger, 'Unable to load the planned time off for the requested persona', (error) =>
              planned.loadFail({ payload: { personaId, error } }),
            ),
          ),
      ),
    ),
  );
  readonly refreshPlannedTimeOff$ = createEffect(() =>
    this.actions$.pipe(
      ofType(planned.refresh),
      map(({ payload: { personaId } }) => planned.load({ payload: { personaId, page: 1 } })),
    ),
  );
  readonly loadMorePlannedTimeOff$ = createEffect(() =>
    this.actions$.pipe(
      ofType(planned.loadMore),
      concatLatestFrom(({ payload }) => this.store.select(selectPlannedOf(payload.personaId))),
      map(
        ([
          {
            payload: { personaId },
          },
          { page },
        ]) => planned.load({ payload: { personaId, page: page + 1 } }),
      ),
    ),
  );
  /** Nobody can scroll an empty list: as long as the filters leave nothing of it, more is asked for. */
  readonly findMatches$ = createEffect(() =>
    this.actions$.pipe(
      ofType(planned.loadSuccess, planned.updateFilter),
      concatLatestFrom(() => [
        this.store.select(getSelectedPersonaId),
        this.store.select(wfmPlannedTimeOff.getData),
        this.store.select(wfmPlannedTimeOff.hasMore),
        this.store.select(wfmPlannedTimeOff.isLoading),
      ]),
      filter(([, , found, hasMore, isLoading]) => found.length === 0 && hasMore && !isLoading),
      map(([, personaId]) => planned.loadMore({ payload: { personaId: personaId ?? '' } })),
    ),
  );
}

@Injectable()
export class WfmEmployeeTeamTimeOffEffects extends WfmToaEffects {
  private readonly api = inject(WfmEmployeeTeamTimeOffService);

  readonly loadEmployeeTeamTimeOff$ = createEffect(() =>
    this.actions$.pipe(
      ofType(coworkers.load),
      newestOfEach(
        ({ payload }) => payload.personaId,
        ({ payload: { personaId, startDate, endDate, page } }) =>
          this.api.getTeamTimeOff(personaId, startDate, endDate, page, this.pageSize).pipe(
            map((employeeTeamTimeOff) =>
              coworkers.loadSuccess({ payload: { personaId, page, pageSize: this.pageSize, employeeTeamTimeOff } }),
            ),
            failAs(this.logger, 'Unable to load the team time off for the request persona', (error) =>
              coworkers.loadFail({ payload: { personaId, error } }),
            ),
          ),
      ),
    ),
  );
  readonly refreshEmployeeTeamTimeOff$ = createEffect(() =>
    this.actions$.pipe(
      ofType(coworkers.refresh),
      map(({ payload: { personaId } }) => this.nextYear(personaId, 1)),
    ),
  );
  readonly loadMoreEmployeeTeamTimeOff$ = createEffect(() =>
    this.actions$.pipe(
      ofType(coworkers.loadMore),
      concatLatestFrom(({ payload }) => this.store.select(selectCoworkersOf(payload.personaId))),
      map(
        ([
          {
            payload: { personaId },
          },
          { page },
        ]) => this.nextYear(personaId, page + 1),
      ),
    ),
  );

  private nextYear(personaId: string, page: number): Action {
    const startDate = today();
    return coworkers.load({ payload: { personaId, page, startDate, endDate: addMonths(startDate, 12) } });
  }
}
