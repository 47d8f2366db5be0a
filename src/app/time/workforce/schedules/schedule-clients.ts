import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { now, toOffsetText } from '../../../core/dates/instant';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { recordIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { getCurrentSchedCoid } from '../shared/component-companies.state';
import { CompanyRequest } from '../shared/gateway-and-headers.service';
import { LaborMetricChoice } from '../shared/domain/labor-metrics';
import { Availability, AvailabilityConfiguration, AvailabilityRequest } from './availability.records';
import * as records from './schedule.records';

@Injectable({ providedIn: 'root' })
export class ScheduleRequest extends CompanyRequest {
  protected readonly company = getCurrentSchedCoid;
}

@Injectable({ providedIn: 'root' })
export class WfmScheduleTemplateService {
  private readonly request = inject(ScheduleRequest);

  getScheduleTemplatesForTeam(scheduleTeamId: string): Observable<readonly records.ScheduleTemplate[]> {
    return this.request.getList(gatewayPath`/api/v1/sched/templates`, { scheduleTeamId });
  }
}

@Injectable({ providedIn: 'root' })
export class WfmComplianceRuleService {
  private readonly request = inject(ScheduleRequest);

  getTeamComplianceRules(
    scheduleTeamId: string,
    startDate: CalendarDay,
    endDate: CalendarDay,
  ): Observable<readonly records.ComplianceRule[]> {
    return this.request.getList(gatewayPath`/api/v1/sched/compliance-rules`, { scheduleTeamId, startDate, endDate });
  }
  getTeamComplianceRuleTypes(): Observable<readonly records.ComplianceRuleType[]> {
    return this.request.getList(gatewayPath`/api/v1/sched/compliance-rules/types`);
  }
}

/** The signed-in employee's own. */
@Injectable({ providedIn: 'root' })
export class WfmAvailabilityService {
  private readonly request = inject(ScheduleRequest);

  getAvailabilities(): Observable<readonly Availability[]> {
    return this.request.getList(gatewayPath`/api/v1/sched/availabilities`);
  }
  getAvailabilityDetails(id: string): Observable<Availability> {
    return this.request.get(gatewayPath`/api/v1/sched/availabilities/${id}`);
  }
  createAvailability(body: AvailabilityRequest): Observable<unknown> {
    return this.request.post(gatewayPath`/api/v1/sched/availabilities`, body);
  }
  updateAvailability(id: string, body: AvailabilityRequest): Observable<unknown> {
    return this.request.put(gatewayPath`/api/v1/sched/availabilities/${id}`, body);
  }
  getAvailabilityConfiguration(): Observable<AvailabilityConfiguration> {
    return this.request.get(gatewayPath`/api/v1/sched/availabilities/configuration`);
  }
}

type Choices = Readonly<Record<string, readonly LaborMetricChoice[]>>;

/** Numbers first, by value; then texts, character by character. */
function byKey({ sortBy: a }: records.ScheduleLaborMetricChoice, { sortBy: b }: records.ScheduleLaborMetricChoice) {
  if (typeof a === 'number' && typeof b === 'number') return a - b;
  if (typeof a !== typeof b) return typeof a === 'number' ? -1 : 1;
  return a === b ? 0 : a < b ? -1 : 1;
}

@Injectable({ providedIn: 'root' })
export class WfmScheduleTeamService {
  private readonly request = inject(ScheduleRequest);

  getTeamConfiguration(scheduleTeamId: string): Observable<records.ScheduleTeamConfiguration> {
    return this.request
      .get<records.ScheduleTeamConfiguration>(gatewayPath`/api/v1/sched/schedule-teams/${scheduleTeamId}`)
      .pipe(map((configuration) => recordIn(configuration, 'id')));
  }
  getTeamMembers(scheduleTeamId: string, asOfDate: CalendarDay): Observable<readonly records.ScheduleTeamMember[]> {
    return this.request.getList(gatewayPath`/api/v1/sched/schedule-teams/${scheduleTeamId}/members`, { asOfDate });
  }
  getTeamLaborMetricSettings(scheduleTeamId: string): Observable<readonly records.ScheduleLaborMetricSetting[]> {
    return this.request.getList(gatewayPath`/api/v1/sched/schedule-teams/${scheduleTeamId}/labor-metric-settings`);
  }
  getTeamLaborMetricChoices(
    scheduleTeamId: string,
  ): Observable<Readonly<Record<string, readonly records.ScheduleLaborMetricChoice[]>>> {
    const path = gatewayPath`/api/v1/sched/schedule-teams/${scheduleTeamId}/labor-metric-choices`;
    const ofTeam = (choice: LaborMetricChoice): records.ScheduleLaborMetricChoice => ({
      ...choice,
      id: `${choice.id}|${scheduleTeamId}`,
      sortBy: this.parseCodeToInt(choice),
    });
    return this.request
      .get<Choices>(path)
      .pipe(
        map((choices) =>
          Object.fromEntries(Object.entries(choices).map(([code, list]) => [code, list.map(ofTeam).sort(byKey)])),
        ),
      );
  }
  /** "12A" is 12: codes are counted by hand, and sorted as people count. */
  parseCodeToInt({ code }: Partial<Pick<LaborMetricChoice, 'code'>>): number | string {
    const number = Number.parseInt(code ?? '', 10);
    return Number.isNaN(number) ? (code ?? '') : number;
  }
  getScheduleTeamsForCurrentPersona(
    startDate: CalendarDay,
    endDate: CalendarDay,
    coids: readonly string[],
  ): Observable<readonly records.ScheduleTeam[]> {
    return this.request.getList(gatewayPath`/api/v1/sched/schedule-teams/myself/companies`, {
      startDate,
      endDate,
      coids,
    });
  }
}

const SKILLS_PER_PAGE = 30;

@Injectable({ providedIn: 'root' })
export class WfmSkillService {
  private readonly request = inject(ScheduleRequest);

  getSkills(page = 0, perPage = SKILLS_PER_PAGE): Observable<readonly records.Skill[]> {
    return this.request.getList(gatewayPath`/api/v1/sched/skill`, {
      page: String(page),
      per_page: String(perPage || SKILLS_PER_PAGE),
      asOf: toOffsetText(now()),
    });
  }
}
