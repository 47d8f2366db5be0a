import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { Schedule, ScheduleRange, ShiftRequest } from './schedule.records';

interface OfTeam {
  readonly scheduleTeamId: string;
}
interface OfPersona {
  readonly personaId: string;
}
interface Days {
  readonly startDate: CalendarDay;
  readonly endDate: CalendarDay;
}
interface Failure {
  readonly error: unknown;
}
interface ChosenTeam {
  readonly companyId: string;
  /** "ALL": those of the company together. */
  readonly teamId: string;
}
type CopyType = string;
type Result = { readonly id: string };

/** An employee's own schedule. */
export const employeeScheduleActions = createActionGroup({
  source: 'WFM Employee Schedule',
  events: {
    InitEmployeeSchedule: emptyProps(),
    LoadEmployeeScheduleTeams: props<{ payload: ScheduleRange & { readonly personaIds: readonly string[] } }>(),
    InitEmployeeScheduleSelectedTeam: props<{ payload: ScheduleRange }>(),
    SetEmployeeScheduleCurrentTeam: props<{ payload: { readonly teamId: string } }>(),
    SelectEmployeeScheduleCompanyTeam: props<{ payload: ChosenTeam }>(),
    EmployeeScheduleCurrentTeamChanged: emptyProps(),
    LoadEmployeeScheduleTeamConfiguration: props<{ payload: OfTeam }>(),
    LoadEmployeeLaborMetricSettings: props<{ payload: OfTeam }>(),
    InitEmployeeScheduleDateRange: emptyProps(),
    SetEmployeeScheduleDateRange: props<{ payload: ScheduleRange }>(),
    EmployeeScheduleFilterChanged: emptyProps(),
    LoadPersonaSchedule: props<{ payload: OfPersona & Days }>(),
    /** What the employee has acknowledged. */
    LoadEmployeeScheduleRangeData: props<{ payload: OfPersona & Days }>(),
    /** What the employee has asked for, on whatever day. */
    LoadEmployeeSchedulePersonaData: props<{ payload: OfPersona }>(),
    EmployeeSchedulePrevWeek: emptyProps(),
    EmployeeScheduleNextWeek: emptyProps(),
    ClearEmployeeScheduleWeek: emptyProps(),
    AcknowledgeSchedule: props<{ payload: Days }>(),
    AcknowledgeScheduleSuccess: emptyProps(),
    AcknowledgeScheduleFail: props<{ payload: Failure }>(),
    /** Everything is as it should be. */
    ScheduleNoChange: emptyProps(),
  },
});

/**
 * A manager's schedule of a team. What has "WithoutPXS" in its name calls a schedule by its id, the others by its team
 * and range: pages choose by the flag WFM_SCHEDULING_PXS_ENABLED.
 */
export const teamScheduleActions = createActionGroup({
  source: 'WFM Team Schedule',
  events: {
    InitTeamSchedule: props<{ payload: { readonly params: Readonly<Record<string, string>> | null } }>(),
    LoadScheduleTeamsForCompanies: props<{ payload: ScheduleRange & { readonly coids: readonly string[] } }>(),
    InitTeamScheduleSelectedTeam: props<{ payload: ScheduleRange }>(),
    SetTeamScheduleSelectedTeam: props<{ payload: { readonly teamId: string } }>(),
    SelectTeamScheduleCompanyTeam: props<{ payload: ChosenTeam }>(),
    TeamScheduleSelectedTeamChanged: emptyProps(),
    LoadScheduleTeamConfiguration: props<{ payload: OfTeam }>(),
    LoadSchedulesAvailableForCopy: props<{ payload: OfTeam }>(),
    LoadScheduleTemplates: props<{ payload: OfTeam }>(),
    LoadScheduleTeamMembers: props<{ payload: OfTeam & { readonly asOfDate: CalendarDay } }>(),
    LoadScheduleTeamLaborMetricSettings: props<{ payload: OfTeam }>(),
    LoadScheduleTeamLaborMetricChoices: props<{ payload: { readonly teamId: string } }>(),
    LoadComplianceRuleTypes: emptyProps(),
    LoadSkills: props<{ payload: { readonly page: number; readonly pageSize: number } }>(),
    TeamScheduleFilterChanged: emptyProps(),
    LoadTeamSchedules: props<{ payload: OfTeam & ScheduleRange }>(),
    LoadTeamComplianceRules: props<{ payload: OfTeam & Days }>(),
    /** The date bar begins anew. */
    TeamScheduleWeekChanged: emptyProps(),
    /** What the week costs. */
    LoadTeamScheduleRangeData: props<{ payload: OfTeam & ScheduleRange }>(),
    TeamSchedulePrevWeek: emptyProps(),
    TeamScheduleNextWeek: emptyProps(),
    ClearTeamScheduleWeek: emptyProps(),
    InitTeamScheduleDateRange: emptyProps(),
    SetTeamScheduleDateRange: props<{ payload: ScheduleRange }>(),
    CopySchedule: props<{
      payload: {
        readonly schedule: Pick<Schedule, 'id' | 'scheduleTeam' | 'startDate' | 'endDate'>;
        readonly copyType: CopyType;
      };
    }>(),
    CopyScheduleWithoutPXS: props<{ payload: { readonly scheduleId: string; readonly copyType: CopyType } }>(),
    CopyScheduleSuccess: props<{ payload: { readonly scheduleId: unknown } }>(),
    CopyScheduleFail: props<{ payload: Failure }>(),
    CreateSchedule: props<{ payload: { readonly templateId?: string } }>(),
    CreateScheduleSuccess: props<{ payload: { readonly scheduleId: Result } }>(),
    CreateScheduleFail: props<{ payload: Failure }>(),
    UpsertShifts: props<{ payload: { readonly shiftRequest: ShiftRequest; readonly isNewShift: boolean } }>(),
    UpsertShiftsWithoutPXS: props<{ payload: { readonly shiftRequest: ShiftRequest; readonly isNewShift: boolean } }>(),
    UpsertShiftsSuccess: emptyProps(),
    UpsertShiftsFail: props<{ payload: Failure }>(),
    DeleteShift: props<{ payload: { readonly shiftId: string } }>(),
    DeleteShiftSuccess: emptyProps(),
    DeleteShiftFail: props<{ payload: Failure }>(),
    AddNoteToScheduleDay: props<{
      payload: { readonly scheduleTeam: Result; readonly dayId: string; readonly comment: string };
    }>(),
    AddNoteToScheduleDayWithoutPXS: props<{
      payload: { readonly scheduleId: string; readonly dayId: string; readonly comment: string };
    }>(),
    AddNoteToScheduleDaySuccess: emptyProps(),
    AddNoteToScheduleDayFail: props<{ payload: Failure }>(),
    ChangeScheduleStatus: props<{ payload: { readonly postStatus: string } }>(),
    ChangeScheduleStatusWithoutPXS: props<{ payload: { readonly postStatus: string } }>(),
    ChangeScheduleStatusSuccess: props<{ payload: { readonly statusUpdated: unknown } }>(),
    ChangeScheduleStatusFail: props<{ payload: Failure }>(),
  },
});
