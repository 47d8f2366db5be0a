import { createSelector } from '@ngrx/store';
import { noteTargetsOfDay, notesOfDay } from '../domain/day-items';
import { WfmTimeEditType } from '../../shared/domain/timesheets';
import {
  getWfmCurrentTimesheetDay as getDay,
  getWfmCurrentTimesheetDayPart as getDayPart,
  isWfmTimeClockTimesheet,
} from './timesheet.selectors';

// What the day page shows. All of it is about the day of the filters.

const ofKinds = (...kinds: readonly string[]) =>
  createSelector(getDayPart, (part) => part?.edits.filter(({ timeEditType }) => kinds.includes(timeEditType)) ?? null);
export const getWfmCurrentDayDurationHourlyEdits = ofKinds(
  WfmTimeEditType.DURATION_EDIT,
  WfmTimeEditType.HOURLY_TIME_EDIT,
);
export const getWfmCurrentDayCurrencyEdits = ofKinds(WfmTimeEditType.CURRENCY_EDIT);
export const getWfmCurrentDayNumericEdits = ofKinds(WfmTimeEditType.NUMERIC_EDIT);

/** What public holidays have brought to the day. */
export const getWfmCurrentDayHolidayEdits = createSelector(
  getDayPart,
  (part) => part?.edits.filter(({ holidayEligible }) => typeof holidayEligible === 'boolean') ?? [],
);
export const canViewHolidayEligibilityModal = createSelector(
  getDay,
  getWfmCurrentDayHolidayEdits,
  (day, edits) => !!day?.canEdit && edits.length > 0,
);

export const getWfmCurrentDayNotes = createSelector(getDay, notesOfDay);
export const getWfmCurrentDayItemsToAddNoteFor = createSelector(getDay, noteTargetsOfDay);

/** On a time clock's day the hours come from punches; only other time codes are entered. */
export const displayAddTimeOnCurrentDay = createSelector(
  getDay,
  isWfmTimeClockTimesheet,
  (day, isTimeClock) => !!day?.canEdit && !isTimeClock,
);
export const displayAddNoteOnCurrentDay = createSelector(getDay, (day) => !!day?.canAddNotes);
export const displayAddOrDeletePunchOnCurrentDay = createSelector(
  getDay,
  isWfmTimeClockTimesheet,
  (day, isTimeClock) => !!day?.canEditPunches && !!isTimeClock,
);
export const displayAddShiftButtonOnCurrentDay = createSelector(getDay, (day) => !!day?.canChangeSchedule);
