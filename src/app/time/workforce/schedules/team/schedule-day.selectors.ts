/*
 * Turns the schedule days in the store into what a manager sees of one day: its shifts, idle
 * people, minutes, coverage and rule violations. Days are flattened into shifts that keep their
 * person and person's day, then filtered by team where the figure is about the team. The plain
 * functions do the work on a given day, and the createGet functions wrap them in selectors for an
 * id. Each call of those builds a new selector with its own memory, so a caller has to hold on to
 * it to profit from memoization.
 */
import { createSelector } from '@ngrx/store';
import { addDays, weekdayOf } from '../../../../core/dates/calendar-day';
import { clockTimeAt, dayAt, minutesBetween } from '../../../../core/dates/instant';
import { CalendarDay, ClockTime, Instant } from '../../../../core/dates/time-kinds';
import {
  ComplianceRule,
  PersonaSchedule,
  PersonaScheduleDay,
  ScheduleCoverage,
  ScheduleDay,
  ScheduleDayPart,
  SchedulePerson,
} from '../schedule.records';
import {
  getCurrentTeamScheduleDays,
  getScheduleTeamComplianceRules,
  getScheduleTeamCoverageInfo,
  getSelectedScheduleTeam,
  getTimezone,
} from '../team-schedule.state';
import { WfmDayStatus } from './day-status';

interface OfDay {
  readonly id: string;
}
interface OfErrorType {
  readonly errorType: string;
}
/**
 * Without a team or its id, no shift counts as the team's, so lists come out empty and sums 0.
 */
type Team = { readonly id?: string | null } | null;

/** A shift as a manager reads it. */
export interface ShiftItem {
  readonly id: string;
  /** Of the employee, or "Unassigned". */
  readonly name: string;
  /** What the clocks of the team show. */
  readonly startTime: ClockTime;
  readonly endTime: ClockTime;
  /** Which day that is, seen from the day of the schedule. */
  readonly startDay: WfmDayStatus;
  readonly endDay: WfmDayStatus;
  readonly inCharge: boolean;
  readonly lmMap: ScheduleDayPart['lmMap'];
  readonly lastPersonaScheduleDay: string | null;
  /** None while nobody has the shift. */
  readonly eeid?: string;
  readonly note?: string;
}
export interface UnscheduledEmployee {
  readonly eeid: string;
  readonly preferredName: string;
}

export const UNASSIGNED = 'Unassigned';

/**
 * The person's day travels with the shift because the link from a violation to its rule is kept on
 * that day, not on the shift.
 */
interface PlacedShift {
  readonly persona: PersonaSchedule['persona'];
  readonly personaDay: PersonaScheduleDay;
  readonly part: ScheduleDayPart;
}
const allShifts = ({ personaSchedules }: ScheduleDay): readonly PlacedShift[] =>
  personaSchedules.flatMap(({ persona, days }) =>
    days.flatMap((personaDay) => (personaDay.parts ?? []).map((part) => ({ persona, personaDay, part }))),
  );
/** People are lent to other teams: their shifts there don't count here. */
export const shiftsOfTeam = (day: ScheduleDay, team: Team): readonly PlacedShift[] =>
  team?.id ? allShifts(day).filter(({ part }) => part.scheduleTeam.id === team.id) : [];

/**
 * Compares calendar days in the given zone, not in UTC. For a schedule day of 4 May,
 * 2026-05-05T05:00Z is 22:00 on 4 May in Los Angeles and gives CURRENT, while 13:00Z is 06:00 on 5
 * May and gives NEXT.
 */
const dayStatus = (moment: Instant, date: CalendarDay, zone?: string): WfmDayStatus => {
  const day = dayAt(moment, zone);
  return day === addDays(date, -1) ? 'PREVIOUS' : day === addDays(date, 1) ? 'NEXT' : 'CURRENT';
};

export const toShiftItems = (day: ScheduleDay, team: Team, timezone: string | null): readonly ShiftItem[] =>
  shiftsOfTeam(day, team).map(({ persona, part }) => {
    const [employee, zone] = [persona?.employee, timezone ?? undefined];
    // The properties eeid and note are left out altogether when there is nothing to tell, so a
    // test for presence works. An empty note is still a string and is kept.
    return {
      id: part.id,
      name: employee?.preferredName ?? UNASSIGNED,
      startTime: clockTimeAt(part.startTime, zone),
      endTime: clockTimeAt(part.endTime, zone),
      startDay: dayStatus(part.startTime, day.date, zone),
      endDay: dayStatus(part.endTime, day.date, zone),
      inCharge: part.inCharge,
      lmMap: part.lmMap,
      lastPersonaScheduleDay: part.lastPersonaScheduleDay?.id ?? null,
      ...(employee && { eeid: employee.eeId }),
      ...(typeof part.note === 'string' && { note: part.note }),
    };
  });

/**
 * Each shift is cut to whole minutes before adding: two shifts of 30.5 minutes make 60, not 61.
 */
export const minutesOfShifts = (day: ScheduleDay, team: Team): number =>
  shiftsOfTeam(day, team).reduce((sum, { part }) => sum + Math.trunc(minutesBetween(part.startTime, part.endTime)), 0);

/** How many people of the team come, and how many are needed. Shifts that nobody has yet bring nobody. */
export function coverageOfDay(day: ScheduleDay, team: Team, requirements: readonly ScheduleCoverage[]) {
  // Requirements go by weekday, and the first entry for a weekday wins; a weekday without one
  // needs 0.
  const weekday = weekdayOf(day.date);
  return {
    scheduled: shiftsOfTeam(day, team).filter(({ persona }) => persona).length,
    required: requirements.find(({ dayOfTheWeek }) => dayOfTheWeek === weekday)?.required ?? 0,
  };
}

/**
 * Resolves violations in two steps: the id leads to the violation known on the person's day, and
 * its rule id leads to the team's rules of the wanted errorType. A violation that is unknown
 * there, or rules that are still null, add nothing.
 */
const rulesOf = (
  violations: readonly { readonly id: string }[] | undefined,
  { complianceViolations = [] }: PersonaScheduleDay,
  rules: readonly ComplianceRule[] | null,
  errorType: string,
): readonly ComplianceRule[] =>
  (violations ?? []).flatMap(({ id }) => {
    const rule = complianceViolations.find((known) => known.id === id)?.complianceRule;
    // The id alone is not enough, since the same rule id can stand in the list once for each
    // errorType.
    return rules?.filter((one) => one.id === rule?.id && one.errorType === errorType) ?? [];
  });

/** No schedule, and one without a single day, both say nothing. */
const getDays = createSelector(getCurrentTeamScheduleDays, (days) => (days?.length ? days : null));

/**
 * Null stands for no days at all, an empty list for an id that is not among them.
 */
export const createGetCurrentScheduleDayShiftsById = ({ id }: OfDay) =>
  createSelector(getDays, getSelectedScheduleTeam, getTimezone, (days, team, timezone) => {
    const day = days?.find((one) => one.id === id);
    return day ? toShiftItems(day, team, timezone) : days && [];
  });

/**
 * Lists persons with a day that has no parts, once for each such day. Parts are not filtered by
 * team, so somebody lent to another team that day does not count as idle.
 */
export const createGetCurrentScheduleDayUnscheduledEmployeesById = ({ id }: OfDay) =>
  createSelector(
    getDays,
    (days): readonly UnscheduledEmployee[] | null =>
      days &&
      (days.find((day) => day.id === id)?.personaSchedules ?? []).flatMap(({ persona, days: personaDays }) =>
        persona ? personaDays.filter(({ parts }) => !parts?.length).map(() => toUnscheduled(persona.employee)) : [],
      ),
  );
/**
 * May stand below its use, because the selector above calls it only when it runs, after the module
 * has been evaluated.
 */
const toUnscheduled = ({ eeId, preferredName }: SchedulePerson): UnscheduledEmployee => ({ eeid: eeId, preferredName });

export const createGetCurrentScheduleDayShiftsTotalMinutes = ({ id }: OfDay) =>
  createSelector(getDays, getSelectedScheduleTeam, (days, team) => {
    // As with the shifts, an unknown day gives 0 and missing days give null.
    const day = days?.find((one) => one.id === id);
    return day ? minutesOfShifts(day, team) : days && 0;
  });

/**
 * Searches the shifts of all teams on that day, so a shift lent elsewhere is found by its id too.
 */
export const createGetCurrentScheduleDayComplianceViolationsByShiftId = ({
  dayId,
  shiftId,
  errorType,
}: OfErrorType & { readonly dayId: string; readonly shiftId: string }) =>
  createSelector(getDays, getScheduleTeamComplianceRules, (days, rules): readonly ComplianceRule[] => {
    const day = days?.find((one) => one.id === dayId);
    return (day ? allShifts(day) : [])
      .filter(({ part }) => part.id === shiftId)
      .flatMap(({ part, personaDay }) => rulesOf(part.complianceViolations, personaDay, rules, errorType));
  });

/**
 * Counts over all days and teams, and reads the violations noted on the shifts themselves.
 */
export const createGetScheduleShiftViolationCountByErrorType = ({ errorType }: OfErrorType) =>
  createSelector(
    getDays,
    getScheduleTeamComplianceRules,
    (days, rules) =>
      (days ?? [])
        .flatMap(allShifts)
        .flatMap(({ part, personaDay }) => rulesOf(part.complianceViolations, personaDay, rules, errorType)).length,
  );

/**
 * Here the person's day supplies both the violations and their rules, so what is noted on single
 * shifts is not added.
 */
export const createGetScheduleDayViolationCountByErrorType = ({ errorType }: OfErrorType) =>
  createSelector(
    getDays,
    getScheduleTeamComplianceRules,
    (days, rules) =>
      (days ?? [])
        .flatMap(({ personaSchedules }) => personaSchedules.flatMap((one) => one.days))
        .flatMap((personaDay) => rulesOf(personaDay.complianceViolations, personaDay, rules, errorType)).length,
  );

/** "3 / 5" */
export const createGetCurrentScheduleDayCoverageLabelById = ({ id }: OfDay) =>
  createSelector(getDays, getSelectedScheduleTeam, getScheduleTeamCoverageInfo, (days, team, requirements) => {
    const day = days?.find((one) => one.id === id);
    // Without any requirements there is no label, rather than one that claims 0 are needed.
    if (!day || !requirements?.length) return null;
    const { scheduled, required } = coverageOfDay(day, team, requirements);
    return `${scheduled} / ${required}`;
  });
