import { createSelector } from '@ngrx/store';
import { weekdayOf } from '../../../../core/dates/calendar-day';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { numberFormatter } from '../../../../core/numbers/number-formatter';
import { ScheduleTeamConfiguration } from '../schedule.records';
import {
  getCurrentTeamScheduleDays,
  getCurrentTeamSchedules,
  getPersonaRates,
  getScheduleTeamConfiguration,
  getSelectedScheduleTeam,
} from '../team-schedule.state';
import { computeScheduleCostEntriesByDay } from './schedule-cost';
import { coverageOfDay, minutesOfShifts } from './schedule-day.selectors';

// A figure is a text of two sides: what is planned, "/", what it is measured by.

export interface DayFigure {
  readonly value: string;
  readonly date: CalendarDay;
}
interface WeekFigure {
  readonly week: string;
  readonly days: readonly DayFigure[];
}

/** Thousands are parted: "$1,200" is more than one. */
const numberIn = (text: string): number => parseInt(text.replace(/[$,]/g, ''), 10);
/** Of "35h 30m" and "40h". */
const minutesIn = (text: string): number => {
  const [, hours, minutes = 0] = /(\d+)h(?: (\d+)m)?/.exec(text) ?? [];
  return Number(hours) * 60 + Number(minutes);
};

/** Whether the plan misses what it is measured by. */
export function isMissed(value: string | null | undefined, warningActualLessThanRequired: boolean): boolean {
  if (!value?.includes('/')) return false;
  const [actual = NaN, required = NaN] = value.split('/').map(/[hm]/.test(value) ? minutesIn : numberIn);
  return warningActualLessThanRequired ? actual < required : actual > required;
}

const sum = (numbers: readonly number[]): number => numbers.reduce((total, one) => total + one, 0);
const dollars = (amount: number): string => `$${Math.round(amount).toLocaleString('en-US')}`;
/** As people write amounts where they live. */
export const figureIn = (language: string, figure: string): string =>
  figure.replace(/\$[\d,]+/g, (amount) =>
    numberFormatter(language, {
      style: 'currency',
      currency: 'USD',
      currencyDisplay: 'narrowSymbol',
      maximumFractionDigits: 0,
    }).format(Number(amount.replace(/\D/g, ''))),
  );
const perDay = (total: number, days: number): number => (days > 0 ? total / days : 0);

const getCostFigure = createSelector(
  getPersonaRates,
  getScheduleTeamConfiguration,
  getCurrentTeamSchedules,
  getSelectedScheduleTeam,
  (rates, settings, schedules, team): WeekFigure | null => {
    const entries = computeScheduleCostEntriesByDay(rates, settings, schedules, team);
    const budget = settings?.scheduleBudget ?? null;
    if (!entries || !settings || budget === null) return null;
    const days = (schedules.entities?.[0]?.scheduleDays ?? [])
      .filter(({ date }) => settings.scheduleCostDays.includes(weekdayOf(date)))
      .map(({ date }) => ({
        date,
        cost: sum((entries[date] ?? []).map(({ tempTD, tempPayRate }) => tempTD * tempPayRate)),
      }));
    const ofDay = dollars(perDay(budget, days.length));
    return {
      week: `${dollars(sum(days.map(({ cost }) => cost)))} / ${dollars(budget)}`,
      days: days.map(({ date, cost }) => ({ date, value: `${dollars(cost)} / ${ofDay}` })),
    };
  },
);

const getCoverageFigure = createSelector(
  getCurrentTeamScheduleDays,
  getSelectedScheduleTeam,
  getScheduleTeamConfiguration,
  (days, team, settings): WeekFigure | null => {
    if (!days?.length || !settings?.coverageEnabled || settings.coverage.length === 0) return null;
    const counts = days.map((day) => ({ date: day.date, ...coverageOfDay(day, team, settings.coverage) }));
    return {
      week: `${sum(counts.map(({ scheduled }) => scheduled))} / ${sum(counts.map(({ required }) => required))}`,
      days: counts.map(({ date, scheduled, required }) => ({ date, value: `${scheduled} / ${required}` })),
    };
  },
);

const timeOf = (minutes: number): string => `${Math.floor(minutes / 60)}h ${minutes % 60}m`;
/** "35h 30m / 40h". A day's part of the target is seldom a whole hour: rounded, it would call enough too little. */
const hoursLabel = (minutes: number, hours: number): string => {
  const target = Math.round(hours * 60);
  return `${timeOf(minutes)} / ${target % 60 ? timeOf(target) : `${target / 60}h`}`;
};
export const getTargetHoursLabel = (
  minutes: number | null,
  settings: Pick<ScheduleTeamConfiguration, 'targetHours'> | null,
): string | null =>
  minutes === null || typeof settings?.targetHours !== 'number' ? null : hoursLabel(minutes, settings.targetHours);
export const canShowTargetWarningIcon = (...of: Parameters<typeof getTargetHoursLabel>): boolean =>
  isMissed(getTargetHoursLabel(...of), true);

const getMinutesByDay = createSelector(
  getCurrentTeamScheduleDays,
  getSelectedScheduleTeam,
  getScheduleTeamConfiguration,
  (days, team, settings) =>
    days?.length && settings?.targetHoursEnabled
      ? days.map((day) => ({ date: day.date, minutes: minutesOfShifts(day, team) }))
      : null,
);

export const getScheduleCostForWeek = createSelector(getCostFigure, (figure) => figure?.week ?? null);
export const getScheduleCostForDay = createSelector(getCostFigure, (figure) => figure?.days ?? []);
export const getCoverageForWeek = createSelector(getCoverageFigure, (figure) => figure?.week ?? null);
export const getCoverageForDay = createSelector(getCoverageFigure, (figure) => figure?.days ?? []);
/** What is planned, in minutes. */
export const getTargetHoursForWeek = createSelector(getMinutesByDay, (days) =>
  days ? sum(days.map(({ minutes }) => minutes)) : null,
);
/** A day is measured by its part of the people whom the week needs. */
export const getTargetHoursForDay = createSelector(
  getMinutesByDay,
  getScheduleTeamConfiguration,
  (days, settings): readonly DayFigure[] => {
    const { targetHours, coverage = [] } = settings ?? {};
    if (!days || typeof targetHours !== 'number') return [];
    const needed = (date: CalendarDay) =>
      coverage.find(({ dayOfTheWeek }) => dayOfTheWeek === weekdayOf(date))?.required ?? 0;
    const all = sum(days.map(({ date }) => needed(date)));
    return days.map(({ date, minutes }) => ({
      date,
      value: hoursLabel(minutes, all > 0 ? (targetHours * needed(date)) / all : targetHours / days.length),
    }));
  },
);
