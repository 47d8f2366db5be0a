import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action, ActionCreator, Store } from '@ngrx/store';
import { Observable, filter, identity, map, skip, switchMap, takeUntil } from 'rxjs';
import { failAs } from '../../../core/logging/fail-as';
import { LoggerService } from '../../../core/logging/logger.service';
import { getCurrentSchedCoid } from '../shared/component-companies.state';
import {
  WfmAvailabilityService,
  WfmComplianceRuleService,
  WfmScheduleTeamService,
  WfmScheduleTemplateService,
  WfmSkillService,
} from './schedule-clients';
import { daysOf } from './schedule-dates';
import {
  OF_COMPANY,
  SCHEDULE_LOADS,
  ScheduleTopic,
  ScheduleValues,
  scheduleOwner,
  scheduleValueActions,
} from './schedule-values';
import { ShiftRequestService, WfmScheduleEmployeeService, WfmScheduleService } from './schedule.services';

type Payload<T extends ScheduleTopic> =
  ReturnType<(typeof SCHEDULE_LOADS)[T]> extends { readonly payload: infer P } ? P : undefined;

/** Asks for what the pages have named. */
@Injectable()
export class WfmScheduleLoadsEffects {
  private readonly actions$ = inject(Actions);
  private readonly logger = inject(LoggerService);
  private readonly teams = inject(WfmScheduleTeamService);
  private readonly rules = inject(WfmComplianceRuleService);
  private readonly templates = inject(WfmScheduleTemplateService);
  private readonly skills = inject(WfmSkillService);
  private readonly availability = inject(WfmAvailabilityService);
  private readonly schedules = inject(WfmScheduleService);
  private readonly own = inject(WfmScheduleEmployeeService);
  private readonly requests = inject(ShiftRequestService);
  /** Not the first one: requests may be waiting for that. */
  private readonly otherCompany$ = inject(Store).select(getCurrentSchedCoid).pipe(filter(Boolean), skip(1));

  readonly employeeTeams$ = this.load('employeeTeams', ({ personaIds, ...range }) =>
    this.own.getScheduleTeams(personaIds, daysOf(range)),
  );
  readonly employeeConfiguration$ = this.load('employeeConfiguration', ({ scheduleTeamId }) =>
    this.teams.getTeamConfiguration(scheduleTeamId),
  );
  readonly employeeLaborMetrics$ = this.load('employeeLaborMetrics', ({ scheduleTeamId }) =>
    this.teams.getTeamLaborMetricSettings(scheduleTeamId),
  );
  readonly employeeSchedule$ = this.load('employeeSchedule', ({ personaId, ...days }) =>
    this.own.getScheduleForPersona(personaId, days),
  );
  readonly acknowledgements$ = this.load('acknowledgements', ({ personaId, ...days }) =>
    this.own.getAcknowledgements(personaId, days),
  );
  readonly shiftRequests$ = this.load('shiftRequests', ({ pendingOnly }) =>
    this.requests.getShiftRequests(pendingOnly),
  );

  readonly teams$ = this.load('teams', ({ coids, ...range }) => {
    const { startDate, endDate } = daysOf(range);
    return this.teams.getScheduleTeamsForCurrentPersona(startDate, endDate, coids);
  });
  readonly configuration$ = this.load('configuration', ({ scheduleTeamId }) =>
    this.teams.getTeamConfiguration(scheduleTeamId),
  );
  readonly availableForCopy$ = this.load('availableForCopy', ({ scheduleTeamId }) =>
    this.schedules.getSchedulesAvailableForCopy(scheduleTeamId),
  );
  readonly templates$ = this.load('templates', ({ scheduleTeamId }) =>
    this.templates.getScheduleTemplatesForTeam(scheduleTeamId),
  );
  readonly members$ = this.load('members', ({ scheduleTeamId, asOfDate }) =>
    this.teams.getTeamMembers(scheduleTeamId, asOfDate),
  );
  readonly laborMetricSettings$ = this.load('laborMetricSettings', ({ scheduleTeamId }) =>
    this.teams.getTeamLaborMetricSettings(scheduleTeamId),
  );
  readonly laborMetricChoices$ = this.load('laborMetricChoices', ({ teamId }) =>
    this.teams.getTeamLaborMetricChoices(teamId),
  );
  readonly complianceRuleTypes$ = this.load('complianceRuleTypes', () => this.rules.getTeamComplianceRuleTypes());
  readonly skills$ = this.load('skills', ({ page, pageSize }) => this.skills.getSkills(page, pageSize));
  readonly teamSchedules$ = this.load('teamSchedules', ({ scheduleTeamId, ...range }) =>
    this.schedules.getTeamSchedules(scheduleTeamId, daysOf(range)),
  );
  readonly complianceRules$ = this.load('complianceRules', ({ scheduleTeamId, startDate, endDate }) =>
    this.rules.getTeamComplianceRules(scheduleTeamId, startDate, endDate),
  );
  readonly personaRates$ = this.load('personaRates', ({ scheduleTeamId, ...range }) =>
    this.schedules.getPersonaRates(scheduleTeamId, daysOf(range)),
  );

  readonly availabilities$ = this.load('availabilities', () => this.availability.getAvailabilities());
  readonly availabilityConfiguration$ = this.load('availabilityConfiguration', () =>
    this.availability.getAvailabilityConfiguration(),
  );

  /** switchMap: of each kind, what was asked for last is shown. */
  private load<T extends ScheduleTopic>(topic: T, ask: (payload: Payload<T>) => Observable<ScheduleValues[T]>) {
    return createEffect((): Observable<Action> =>
      this.actions$.pipe(
        ofType(SCHEDULE_LOADS[topic] as ActionCreator),
        switchMap((action) => {
          const { payload } = action as unknown as { payload: Payload<T> };
          const owner = scheduleOwner(topic, payload as object | undefined);
          return ask(payload).pipe(
            OF_COMPANY.includes(topic) ? takeUntil(this.otherCompany$) : identity,
            map((value) => scheduleValueActions.loadSuccess({ payload: { topic, owner, value } })),
            failAs(this.logger, `Unable to load ${topic} of the schedules`, (error) =>
              scheduleValueActions.loadFail({ payload: { topic, owner, error } }),
            ),
          );
        }),
      ),
    );
  }
}
