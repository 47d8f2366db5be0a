import { MemberOf, named } from './named';

/** How a day or a period of a timesheet stands. */
export const WfmTimesheetStatus = named(
  'NOT_SUBMITTED',
  'SUBMITTED',
  'APPROVED',
  'REJECTED',
  'EXPORTED',
  'PARTIALLY_APPROVED',
  'RETRO_NOT_SUBMITTED',
  'RETRO_SUBMITTED',
  'RETRO_APPROVED',
  'RETRO_REJECTED',
);
/** Only a time clock's timesheet carries punches; elsewhere hours are typed. */
export const WfmTimesheetType = named('TIME_CLOCK', 'TIME_ENTRY');
export const WfmTimeEditType = named('HOURLY_TIME_EDIT', 'DURATION_EDIT', 'CURRENCY_EDIT', 'NUMERIC_EDIT');
export const WfmTimeCodeEntryType = named('HOURLY', 'DURATION');
export const WfmTimeCodeValueType = named('TIME', 'CURRENCY', 'NUMERIC');
export const WfmDurationDisplayOption = named('HOURS_AND_MINUTES', 'HOURS');
export type WfmDurationDisplayOption = MemberOf<typeof WfmDurationDisplayOption>;
export const WfmHistoryChangeType = named('ADDED', 'UPDATED', 'DELETED');
export const WfmHistoryTimeField = named('START_TIME', 'END_TIME', 'DURATION');
export const WfmTimesheetIssueKind = named('ERROR', 'EXCEPTION');
export const WfmEmploymentStatusFilter = named('ACTIVE', 'INACTIVE');
export const WfmEmploymentStatus = named(
  'ACTIVE',
  'LEAVE_OF_ABSENCE',
  'SUSPENDED',
  'ON_STRIKE',
  'TERMINATED',
  'RELEASED',
);
export const WfmPayRuleType = named('PUBLIC_HOLIDAY');
/** Decides under which prefix the texts of an error stand. */
export const WfmProductArea = named('TA', 'TOA', 'SCHED');
export type WfmProductArea = MemberOf<typeof WfmProductArea>;
export const WfmCurrencyFormat = named('US', 'CAEN', 'CAFR', 'JP');
export type WfmCurrencyFormat = MemberOf<typeof WfmCurrencyFormat>;

export const WfmGeofenceEnforcement = named('NONE', 'ACTIVE', 'PASSIVE');
export type WfmGeofenceEnforcement = MemberOf<typeof WfmGeofenceEnforcement>;

/** Of a duration in hours. */
export const WFM_HOURS_DECIMALS = 2;
/** In which searches for labor metrics are answered, whatever the user speaks. */
export const EN_US = 'en_US';
