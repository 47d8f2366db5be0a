/*
 * Turns visits and choices on an employee's own schedule into a chain of loading actions. A visit
 * waits for the personas, then asks for the teams of a week; once these have come, the team on
 * show is kept or replaced and the week is set. Setting the week, or finding that it is unchanged,
 * leads to `employeeScheduleFilterChanged`, the step that loads the schedule itself. Moving by a
 * week enters the same chain at the teams. The steps hand over through actions and read the
 * filters, personas and team from the store.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { Observable, filter, first, map, mergeMap, switchMap, withLatestFrom } from 'rxjs';
import { getCurrentSchedPersonaId } from '../shared/component-companies.state';
import { getCurrentSchedPersona, getWfmPersonaEntities } from '../shared/personas.state';
import { wfmCompanyActions, wfmPersonaActions } from '../shared/wfm-company.actions';
import { WfmPageVisits } from '../shared/wfm-page-visits';
import {
  getCurrentScheduleTeam,
  getEmployeeScheduleStartDayOfTheWeek,
  getScheduleTeamsList,
  getWfmEmployeeScheduleFilters,
  ownWeekOf,
  reloadOwnSchedule,
  getFailedScheduleWeek,
} from './employee-schedule.state';
import { WfmScheduleDateHelper, daysOf, moveWeeks, dayWithin } from './schedule-dates';
import { scheduleValueActions } from './schedule-values';
import { employeeScheduleActions as actions } from './schedule.actions';
import { ALL_TEAMS } from './schedule.records';
import { WfmScheduleEmployeeService } from './schedule.services';
import { shiftRequestActions } from './shift-request.actions';
import { OWN_SCHEDULE_PAGES, TEAM_SCHEDULE_PAGES, chooseCompanyOf } from './team-company';
import { Changes } from '../../../core/changes/changes.service';

/**
 * An employee's own schedule: the teams come first, since they may differ from week to week, then the team on show, its
 * week, and what is in it.
 */
@Injectable()
export class WfmScheduleEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject<Store>(Store);
  private readonly wfmScheduleEmployeeService = inject(WfmScheduleEmployeeService);
  private readonly wfmScheduleDateHelper = inject(WfmScheduleDateHelper);
  private readonly changes = inject(Changes);
  private readonly visits = inject(WfmPageVisits);

  private readonly filters$ = this.store.select(getWfmEmployeeScheduleFilters);
  private readonly personas$ = this.store.select(getWfmPersonaEntities);
  /**
   * A signal, so effects can read the team of the moment without waiting for one.
   */
  private readonly team = this.store.selectSignal(getCurrentScheduleTeam);

  /** Meanwhile the user may have planned for a team of another company. */
  readonly employeeSchedulePageInit$ = createEffect(() =>
    this.visits.of('sched').pipe(
      filter(({ pageId }) => OWN_SCHEDULE_PAGES.some((id) => id === pageId)),
      mergeMap(() => [...chooseCompanyOf(this.store, this.team()), actions.initEmployeeSchedule()]),
    ),
  );
  /**
   * Actions aren't replayed, so it takes a persona load that succeeds after the visit began.
   * `switchMap` gives up the wait of an earlier visit. The store is read after that success, so
   * the ids sent are those of the personas known by then.
   */
  readonly initialLoadScheduleTeams$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.initEmployeeSchedule),
      switchMap(() =>
        this.actions$.pipe(
          ofType(wfmPersonaActions.loadForCompaniesSuccess),
          filter(({ payload }) => payload.sourceProduct === 'sched'),
        ),
      ),
      concatLatestFrom(() => [this.personas$, this.filters$, this.store.select(getFailedScheduleWeek)]),
      map(([, personas, filters, failed]) => {
        const now = Date.now();
        // A week that failed to load is tried again first, then comes the week on show. Without
        // either, the range is the present moment, with the same start and end.
        const range = failed ?? ownWeekOf(filters) ?? { from: now, to: now };
        return actions.loadEmployeeScheduleTeams({ payload: { personaIds: Object.keys(personas), ...range } });
      }),
    ),
  );

  /** What is on show already is asked for anew with each visit. */
  readonly teamsHaveCome$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadEmployeeScheduleTeams),
      switchMap(({ payload: { from, to } }) =>
        this.actions$.pipe(
          ofType(scheduleValueActions.loadSuccess),
          first(({ payload }) => payload.topic === 'employeeTeams'),
          filter(() => !this.visits.isAnyOnShow(TEAM_SCHEDULE_PAGES)),
          withLatestFrom(this.filters$, this.store.select(getCurrentScheduleTeam)),
          mergeMap(([, { startDate, endDate }, team]): readonly Action[] => [
            actions.initEmployeeScheduleSelectedTeam({ payload: { from, to } }),
            ...(team && startDate === from && endDate === to ? [actions.employeeScheduleFilterChanged()] : []),
          ]),
        ),
      ),
    ),
  );

  /** In a week without the team on show, another of the persona's takes its place. One without any is shown, too. */
  readonly initSelectedScheduleTeamId$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.initEmployeeScheduleSelectedTeam),
      switchMap(({ payload }) =>
        this.store.select(getScheduleTeamsList).pipe(
          first((teams) => teams !== null),
          withLatestFrom(
            this.store.select(getCurrentScheduleTeam),
            this.filters$,
            this.store.select(getCurrentSchedPersonaId),
          ),
          mergeMap(([teams, current, filters, personaId]): readonly Action[] => {
            const isSameWeek = filters.startDate === payload.from && filters.endDate === payload.to;
            const setRange = actions.setEmployeeScheduleDateRange({ payload });
            // With the same team and the same week there is nothing to set: `teamsHaveCome$` has
            // already asked for the content in that case. Another week is set, which loads it.
            if (current) return isSameWeek ? [actions.scheduleNoChange()] : [setRange];
            // A team of the current persona goes first, then the first in the list. An empty list
            // leaves it undefined, and no team is chosen.
            const team = teams?.find((one) => one.personaId === personaId) ?? teams?.[0];
            // The company is chosen before the team that belongs to it.
            const choose = team
              ? [
                  ...chooseCompanyOf(this.store, team),
                  actions.setEmployeeScheduleCurrentTeam({ payload: { teamId: team.id } }),
                ]
              : [];
            // Without a week on show, the range in the payload may be a mere moment and is not
            // set; choosing the team works out the real week. Otherwise the new week goes before
            // the team, because `setEmployeeScheduleDateRangeFilter$` starts from the week it
            // finds in the filters.
            return ownWeekOf(filters) && !isSameWeek ? [setRange, ...choose] : choose;
          }),
        ),
      ),
    ),
  );

  readonly chooseCompany$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.selectEmployeeScheduleCompanyTeam),
      map(({ payload: { companyId } }) =>
        wfmCompanyActions.chooseCompany({ payload: { product: 'sched', companyId } }),
      ),
    ),
  );
  /**
   * Both ways of choosing a team meet here, and each needs the team's settings and its week.
   */
  readonly teamIsChosen$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.setEmployeeScheduleCurrentTeam, actions.selectEmployeeScheduleCompanyTeam),
      mergeMap(() => [actions.employeeScheduleCurrentTeamChanged(), actions.initEmployeeScheduleDateRange()]),
    ),
  );
  /**
   * Waits until the store holds a current team, and a newer change ends an older wait. `ALL_TEAMS`
   * is passed over, so no settings are requested under that id.
   */
  readonly employeeCurrentSelectedTeamChanged$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.employeeScheduleCurrentTeamChanged),
      switchMap(() => this.store.select(getCurrentScheduleTeam).pipe(first((team) => !!team))),
      filter((team) => !!team && team.id !== ALL_TEAMS),
      mergeMap((team) => {
        const payload = { scheduleTeamId: team.id };
        return [
          actions.loadEmployeeScheduleTeamConfiguration({ payload }),
          actions.loadEmployeeLaborMetricSettings({ payload }),
        ];
      }),
    ),
  );

  readonly setEmployeeScheduleDateRangeFilter$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.initEmployeeScheduleDateRange),
      concatLatestFrom(() => [this.filters$, this.store.select(getEmployeeScheduleStartDayOfTheWeek)]),
      mergeMap(([, filters, firstDay]) => {
        // Without a first day of the week no bounds can be worked out, and the range stays as it
        // is.
        if (!firstDay) return [];
        // Starts from a day within the week on show, so changing the team doesn't throw the user
        // back to another week.
        const { start, end } = this.wfmScheduleDateHelper.getWeekRange(firstDay, dayWithin(ownWeekOf(filters)));
        return [actions.setEmployeeScheduleDateRange({ payload: { from: start, to: end } })];
      }),
    ),
  );
  /**
   * Whoever sets the range need not ask for the content; it follows from here.
   */
  readonly weekIsSet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.setEmployeeScheduleDateRange),
      map(() => actions.employeeScheduleFilterChanged()),
    ),
  );
  readonly employeeScheduleFilterChanged$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.employeeScheduleFilterChanged),
      concatLatestFrom(() => [this.filters$, this.store.select(getCurrentSchedPersona)]),
      mergeMap(([, filters, persona]) => {
        const range = ownWeekOf(filters);
        // Week, persona and team must all be there. A week set before its team is chosen loads
        // nothing at this point; choosing the team sets the range again and leads back here.
        if (!range || !persona || !this.team()) return [];
        const { id: personaId } = persona;
        const payload = { personaId, ...daysOf(range) };
        return [
          actions.loadPersonaSchedule({ payload }),
          actions.loadEmployeeScheduleRangeData({ payload }),
          actions.loadEmployeeSchedulePersonaData({ payload: { personaId } }),
        ];
      }),
    ),
  );
  /**
   * Hangs on the persona's data, so the requests are renewed each time the content of the week is
   * asked for, and not just the pending ones.
   */
  readonly loadRequests$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadEmployeeSchedulePersonaData),
      map(() => shiftRequestActions.loadShiftRequests({ payload: { pendingOnly: false } })),
    ),
  );

  /**
   * `createEffect` calls its function at once, while the fields are being set up. `actions$`,
   * `filters$` and `personas$` must therefore be declared above these two.
   */
  readonly handleEmployeeSchedulePrevWeek$ = this.moveWeek(actions.employeeSchedulePrevWeek, -1);
  readonly handleEmployeeScheduleNextWeek$ = this.moveWeek(actions.employeeScheduleNextWeek, 1);

  /**
   * The days come from the action and not from the filters, so going to another week meanwhile
   * doesn't alter what is acknowledged. Success and failure are each reported with an action of
   * their own.
   */
  readonly acknowledgeSchedule$ = this.changes.on(actions.acknowledgeSchedule, ({ payload }) => ({
    send: () => this.wfmScheduleEmployeeService.acknowledgeSchedule(payload.startDate, payload.endDate),
    saved: 'wfm.sched.page.acknowledgement.acknowledged',
    refused: 'wfm.sched.mobile.page.request.notification.submit.failure',
    lookAt: 'wfm.sched.page.schedule.title',
    loadAnew: () => reloadOwnSchedule(this.store),
    onSaved: () => actions.acknowledgeScheduleSuccess(),
    onFailed: (error) => actions.acknowledgeScheduleFail({ payload: { error } }),
    logged: 'Unable to change the status of the schedule',
  }));

  /**
   * The new week isn't set here. It travels in the payload, through `teamsHaveCome$` to
   * `initSelectedScheduleTeamId$`, which sets it once the teams of that week are known. `weeks` is
   * signed: -1 goes back, 1 goes forward.
   */
  private moveWeek(
    trigger: typeof actions.employeeSchedulePrevWeek | typeof actions.employeeScheduleNextWeek,
    weeks: number,
  ): Observable<Action> {
    return createEffect(() =>
      this.actions$.pipe(
        ofType(trigger),
        concatLatestFrom(() => [this.filters$, this.personas$]),
        mergeMap(([, filters, personas]) => {
          const range = ownWeekOf(filters);
          // With no week on show there is nothing to count from, so the tap has no effect.
          if (!range) return [];
          const payload = { personaIds: Object.keys(personas), ...moveWeeks(range, weeks) };
          // The old week is cleared before the teams are asked for, so that its content doesn't
          // stand in for the new week during the wait.
          return [actions.clearEmployeeScheduleWeek(), actions.loadEmployeeScheduleTeams({ payload })];
        }),
      ),
    );
  }
}
