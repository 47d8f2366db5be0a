import { createSelector } from '@ngrx/store';
import { addDays } from '../../../../core/dates/calendar-day';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { periodStatus, periodStatusKey } from '../domain/period-status';
import { WfmDurationDisplayOption, WfmTimesheetType } from '../../shared/domain/timesheets';
import { TimesheetAction, TimesheetDay } from './timesheet.records';
import { selectEmployeeTimesheetState as selectState, selectTimesheetHistoryState } from './timesheet.state';

export const getWfmEmployeeTimesheetsCurrentFilters = createSelector(selectState, ({ filters }) => filters);
export const getWfmEmployeeTimesheetsCurrentFiltersCurrentDate = createSelector(
  getWfmEmployeeTimesheetsCurrentFilters,
  ({ currentDate }) => currentDate,
);

/** With what is known of its last load. */
export const selectRemoteTimesheet = createSelector(selectState, ({ timesheet }) => timesheet);
export const selectRemoteConfigGroup = createSelector(selectState, ({ configGroup }) => configGroup);
export const getWfmCurrentEmployeeTimesheet = createSelector(selectRemoteTimesheet, ({ value }) => value);
/** Where one couldn't be loaded, the way back leads to the one that was there before. */
export const getWfmEmployeePreviousTimesheetEndDate = createSelector(
  getWfmCurrentEmployeeTimesheet,
  selectState,
  (timesheet, { filters: { startDate, endDate }, askedDate }): CalendarDay | null => {
    if (timesheet) return timesheet.previousEndDate ?? null;
    return endDate && askedDate && askedDate > endDate ? endDate : startDate && addDays(startDate, -1);
  },
);
export const getWfmEmployeeNextTimesheetStartDate = createSelector(
  getWfmCurrentEmployeeTimesheet,
  selectState,
  (timesheet, { filters: { startDate, endDate }, askedDate }): CalendarDay | null => {
    if (timesheet) return timesheet.nextStartDate ?? null;
    return startDate && askedDate && askedDate < startDate ? startDate : endDate && addDays(endDate, 1);
  },
);
export const getWfmCurrentEmployeeTimesheetAggregateDays = createSelector(
  getWfmCurrentEmployeeTimesheet,
  (timesheet) => timesheet?.aggregateDays ?? null,
);
export const getWfmCurrentEmployeeTimesheetStatus = createSelector(getWfmCurrentEmployeeTimesheet, periodStatusKey);
export const getWfmCurrentEmployeeTimesheetStatusEnum = createSelector(getWfmCurrentEmployeeTimesheet, periodStatus);
export const getWfmCurrentEmployeeTimesheetSummaryMinutes = createSelector(
  getWfmCurrentEmployeeTimesheet,
  (timesheet) => timesheet?.minutes ?? null,
);

export const getWfmEmployeeTimesheetConfigGroup = createSelector(selectRemoteConfigGroup, ({ value }) => value);
export const getWfmEmployeeTimesheetConfigGroupPayTypeSummaries = createSelector(
  getWfmEmployeeTimesheetConfigGroup,
  (group) => (group ? (group.payTypeSummaries ?? []) : null),
);
export const getLaborMetricSettings = createSelector(
  getWfmEmployeeTimesheetConfigGroup,
  (group) => group?.laborMetricSettings ?? [],
);

/** Not while the period is only loaded anew after a change. */
export const getWfmEmployeeTimesheetLoading = createSelector(
  selectRemoteTimesheet,
  ({ loading, value }) => loading && value === null,
);
export const getWfmEmployeeTimesheetDateRangeLoading = getWfmEmployeeTimesheetLoading;
export const getWfmEmployeeTimesheetLoadingErrors = createSelector(
  selectRemoteTimesheet,
  selectRemoteConfigGroup,
  (timesheet, configGroup) => {
    const error = timesheet.error ?? configGroup.error;
    return error === null ? null : { error };
  },
);
export const getWfmEmployeeTimesheetSubmitError = createSelector(selectState, ({ submitError }) => submitError);
export const getWfmEmployeeTimesheetIssueTypes = createSelector(selectState, ({ issueTypes }) => issueTypes);
export const selectRemoteResolutionTypes = createSelector(selectState, ({ resolutionTypes }) => resolutionTypes);
/** Null until a manager has opened a day. */
export const getWfmTimesheetIssueResolutionTypes = createSelector(selectRemoteResolutionTypes, ({ value }) => value);
export const getWfmTimesheetShifts = createSelector(selectState, ({ shifts }) => shifts);
export const getWfmEmployeeTimesheetHasUnprocessedPunch = createSelector(
  selectState,
  ({ hasUnprocessedPunch }) => hasUnprocessedPunch,
);
export const getWfmEmployeeStatus = createSelector(selectState, ({ employeeStatus }) => employeeStatus);

/** "HOURS_AND_MINUTES": durations are told on the clock, else as a decimal number. */
export const getDurationDisplayOption = createSelector(selectState, ({ companyPreferences }) =>
  companyPreferences?.displayPreferences?.durationDisplayOption === WfmDurationDisplayOption.HOURS
    ? WfmDurationDisplayOption.HOURS
    : WfmDurationDisplayOption.HOURS_AND_MINUTES,
);

const offers = (action: string) =>
  createSelector(getWfmCurrentEmployeeTimesheet, (timesheet) => !!timesheet?.actions.includes(action));
/** The rules for the period may ask for more than a tap: nobody submits before they are there. */
export const displaySubmitButtonOnCurrentTimesheet = createSelector(
  offers(TimesheetAction.SUBMIT),
  selectState,
  (isOffered, { configGroup }) => isOffered && !!configGroup.value && !configGroup.loading,
);
export const displayCopyFromButtonOnCurrentTimesheet = offers(TimesheetAction.COPY_FROM);
export const displayApproveButtonOnTimesheetAsManager = offers(TimesheetAction.APPROVE);
export const displayUnapproveButtonOnTimesheetAsManager = offers(TimesheetAction.UNAPPROVE);
export const displayRejectButtonOnTimesheetAsManager = offers(TimesheetAction.REJECT);

/** The day on the day page. */
export const getWfmCurrentTimesheetDay = createSelector(
  getWfmCurrentEmployeeTimesheet,
  getWfmEmployeeTimesheetsCurrentFiltersCurrentDate,
  (timesheet, currentDate): TimesheetDay | null => timesheet?.days.find(({ date }) => date === currentDate) ?? null,
);
export const isWfmTimeClockTimesheet = createSelector(
  getWfmCurrentTimesheetDay,
  (day) => day && day.type === WfmTimesheetType.TIME_CLOCK,
);
export const getWfmCurrentTimesheetDayPart = createSelector(getWfmCurrentTimesheetDay, (day) => day?.parts[0] ?? null);
export const getWfmCurrentTimesheetDayPartIssues = createSelector(
  getWfmCurrentTimesheetDayPart,
  (part) => part?.issues ?? null,
);
export const getWfmTimesheetIssueFilters = createSelector(selectState, ({ issueFilters }) => issueFilters);

/** The changes of one period; nothing until they are there. */
export const getCurrentTimesheetHistoryItemsById = ({ id }: { readonly id: string }) =>
  createSelector(selectTimesheetHistoryState, ({ byId }) => byId[id]);
export const getTimesheetHistoryError = createSelector(selectTimesheetHistoryState, ({ error }) => error);
export const getTimesheetViewChangesFilters = createSelector(selectTimesheetHistoryState, ({ filters }) => filters);
export const showFilterBarOnViewChangesPage = createSelector(getTimesheetViewChangesFilters, (filters) =>
  Object.values(filters).some(Boolean),
);
const selectShownHistory = createSelector(selectTimesheetHistoryState, ({ byId }) => Object.values(byId).flat());
const unique = (values: readonly string[]): readonly string[] => [...new Set(values)];
export const getTimesheetHistoryChangedFields = createSelector(selectShownHistory, (entries) =>
  unique(entries.flatMap(({ changes }) => changes.map(({ fieldName }) => fieldName))),
);
export const getTimesheetHistoryUpdatedByNames = createSelector(selectShownHistory, (entries) =>
  unique(entries.map(({ currentEdit }) => currentEdit.createdBy).filter(Boolean)),
);
/** Whose period is there or on its way: an employee id, null for one's own, undefined for nobody's. */
export const getWfmTimesheetSubject = createSelector(selectState, ({ subject }) => subject);
export const hasWfmCompanyPreferences = createSelector(selectState, ({ companyPreferences }) => !!companyPreferences);
export const getWfmTimesheetAskedDate = createSelector(selectState, ({ askedDate }) => askedDate);
/** The day on which the period came; what came on another one may have changed since. */
export const getWfmTimesheetLoadedOn = createSelector(selectRemoteTimesheet, ({ day }) => day);
