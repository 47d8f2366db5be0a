import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  catchError,
  combineLatest,
  defaultIfEmpty,
  defer,
  filter,
  first,
  map,
  mergeMap,
  of,
  switchMap,
  tap,
  throwError,
  timeout,
} from 'rxjs';
import { Changes } from '../../../core/changes/changes.service';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { today } from '../../../core/dates/instant';
import { asOfNow } from '../../../core/http/as-of-now';
import { failAs } from '../../../core/logging/fail-as';
import { getGeolocationCoordinates } from '../../../core/location/geolocation.store';
import { LoggerService } from '../../../core/logging/logger.service';
import { PunchGuard } from '../../shared/clock/punch-guard.service';
import { PunchPosition } from '../../shared/clock/punch-position';
import { MissingPositionError, PunchRefusal } from '../../shared/clock/punch-refusal';
import { TIME_CLOCK_PAGE } from '../../shared/clock/time-clock.pages';
import { getCurrentTaCoid, getCurrentTaPersonaId } from '../shared/component-companies.state';
import { TimeAttendanceFormat } from '../shared/time-attendance-format';
import { WfmPageVisits } from '../shared/wfm-page-visits';
import { ACTIVE_OUTSIDE_FENCE } from '../shared/domain/punches';
import { WfmProductArea } from '../shared/domain/timesheets';
import { NewWfmPunch, WfmTimeClockApiService } from './wfm-time-clock-api.service';
import {
  getNextWfmPunchesPage,
  hasMoreWfmPunches,
  isEnforced,
  isWfmPlaceEnforced,
  isWfmTimeClockGeofenceEnforcementLoaded,
  wfmTimeClockActions as actions,
} from './wfm-time-clock.state';

/** In milliseconds: a device that finds its place does so by then. */
const PLACE_LIMIT = 10_000;

@Injectable()
export class WfmTimeClockEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(WfmTimeClockApiService);
  private readonly changes = inject(Changes);
  private readonly guard = inject(PunchGuard);
  private readonly isPlaceEnforced = this.store.selectSignal(isWfmPlaceEnforced);
  private readonly isEnforcementLoaded = this.store.selectSignal(isWfmTimeClockGeofenceEnforcementLoaded);
  private readonly format = inject(TimeAttendanceFormat);
  private readonly logger = inject(LoggerService);
  private readonly visits = inject(WfmPageVisits);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  /** With each visit, and with each company that is chosen meanwhile. */
  readonly navigatedToTimeClockPage$ = createEffect(() =>
    combineLatest([
      this.visits.of('ta').pipe(filter(({ pageId }) => pageId === TIME_CLOCK_PAGE)),
      this.store.select(getCurrentTaPersonaId).pipe(filter(Boolean)),
    ]).pipe(
      mergeMap(([, personaId]) => [
        actions.loadGeofenceEnforcement({ payload: { personaId } }),
        actions.loadMyTimesheetConfigGroup({ payload: { personaId, date: today() } }),
        actions.refreshPunches({ payload: { personaId } }),
      ]),
    ),
  );

  readonly refreshPunches$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.refreshPunches),
      map(({ payload: { personaId } }) => actions.loadPunches({ payload: { personaId, page: 1 } })),
    ),
  );
  readonly loadMorePunches$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadMorePunches),
      concatLatestFrom(() => [this.store.select(hasMoreWfmPunches), this.store.select(getNextWfmPunchesPage)]),
      filter(([, hasMore]) => hasMore),
      map(
        ([
          {
            payload: { personaId },
          },
          ,
          page,
        ]) => actions.loadPunches({ payload: { personaId, page } }),
      ),
    ),
  );
  /** switchMap, here and below: the newest answer counts. */
  readonly loadPunches$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadPunches),
      switchMap(({ payload: { personaId, page } }) =>
        this.api.loadPunches(personaId, page, this.pageSize).pipe(
          map((punches) => {
            const hasMore = punches.length === this.pageSize;
            return actions.loadPunchesSuccess({ payload: { personaId, page, punches, hasMore } });
          }),
          failAs(this.logger, 'WfmTimeClockEffects: Unable to load or send the punches', (error) =>
            actions.loadPunchesFail({ payload: { personaId, error } }),
          ),
        ),
      ),
    ),
  );
  readonly wfmApiLoadMyTimesheetConfigGroup$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadMyTimesheetConfigGroup),
      switchMap(({ payload: { personaId, date } }) =>
        this.api.getTimesheetConfigGroup(personaId, date).pipe(
          map((configGroup) => actions.loadMyTimesheetConfigGroupSuccess({ payload: { personaId, configGroup } })),
          failAs(this.logger, 'WfmTimeClockEffects: Unable to load or send the timesheet configuration', (error) =>
            actions.loadMyTimesheetConfigGroupFail({ payload: { personaId, error } }),
          ),
        ),
      ),
    ),
  );
  readonly wfmApiLoadGeofenceEnforcement$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadGeofenceEnforcement),
      switchMap(({ payload: { personaId } }) =>
        this.api.getGeofenceEnforcement(personaId).pipe(
          map((enforcement) => actions.loadGeofenceEnforcementSuccess({ payload: { personaId, enforcement } })),
          failAs(this.logger, 'WfmTimeClockEffects: Unable to load or send the geofence enforcement', (error) =>
            actions.loadGeofenceEnforcementFail({ payload: { personaId, error } }),
          ),
        ),
      ),
    ),
  );

  /** Whoever tries again wants all of it. */
  readonly reloadGeofenceEnforcement$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.resetPunchHeader, actions.resetRecentActivity),
      concatLatestFrom(() => [
        this.store.select(getCurrentTaPersonaId),
        this.store.select(isWfmTimeClockGeofenceEnforcementLoaded),
      ]),
      mergeMap(([, personaId, isLoaded]) =>
        personaId && !isLoaded ? [actions.loadGeofenceEnforcement({ payload: { personaId } })] : [],
      ),
    ),
  );

  readonly addPunch$ = this.changes.on(actions.addPunch, ({ payload: { personaId, punch } }) => {
    // by the time its place is found, a colleague's page may have brought another company
    const company$ = asOfNow(this.store.select(getCurrentTaCoid));
    return this.guard.changeOf({
      punch$: this.withPlace(personaId, punch).pipe(
        switchMap((placed) => {
          if (placed.latitude === null && this.isPlaceEnforced()) throw new MissingPositionError();
          return this.api.addPunch(company$, placed);
        }),
        map((answer) => {
          // a punch away from work is answered like any other, and refused all the same
          if (answer.geofenceProcessingResult !== ACTIVE_OUTSIDE_FENCE) return answer;
          throw new PunchRefusal('mobile.punch.rangeError.message');
        }),
        catchError((error: unknown) => {
          const value = this.format.getErrorMessageTranslated(error, WfmProductArea.TA);
          return throwError(() => (value ? new PunchRefusal({ value }) : error));
        }),
      ),
      loadAnew: () => [actions.refreshPunches({ payload: { personaId } })],
      onSaved: (answer) => actions.addPunchSuccess({ payload: { personaId, punch: answer } }),
      onFailed: (error) => actions.addPunchFail({ payload: { personaId, error } }),
    });
  });
  /** The list shows also what was refused for its place. */
  readonly reloadAfterRefusal$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.addPunchFail),
      filter(({ payload: { error } }) => error instanceof PunchRefusal),
      map(({ payload: { personaId } }) => actions.refreshPunches({ payload: { personaId } })),
    ),
  );
  /** Another company has other punches. */
  readonly clearPunches$ = createEffect(() =>
    this.store.select(getCurrentTaPersonaId).pipe(
      filter((personaId) => personaId === null),
      map(() => actions.clearPunches()),
    ),
  );

  /**
   * Whether the place counts is asked for now where that is still unknown: without its place the punch would be refused.
   * The device begins to look for it only then.
   */
  private withPlace(personaId: string, punch: NewWfmPunch): Observable<NewWfmPunch> {
    return defer(() => {
      if (this.isEnforcementLoaded()) return of(punch);
      return this.api.getGeofenceEnforcement(personaId).pipe(
        tap((enforcement) =>
          this.store.dispatch(actions.loadGeofenceEnforcementSuccess({ payload: { personaId, enforcement } })),
        ),
        switchMap(({ geofenceEnforcement }) => (isEnforced(geofenceEnforcement) ? this.place() : EMPTY)),
        map((place) => ({ ...punch, ...place })),
        // the server knows it in any case
        catchError(() => EMPTY),
        defaultIfEmpty(punch),
      );
    });
  }

  private place(): Observable<PunchPosition> {
    return this.store.select(getGeolocationCoordinates).pipe(
      first((place): place is PunchPosition => place.latitude !== null && place.longitude !== null),
      timeout(PLACE_LIMIT),
    );
  }
}
