/** What a clock does. The server's transaction types have the same names. */
export const CLOCK_TYPES = {
  ON: 'ON',
  OFF: 'OFF',
  JOB: 'JOB',
  DEPARTMENT: 'DEPARTMENT',
  DOCKET: 'DOCKET',
  PROJECT: 'PROJECT',
  TIMECODE: 'TIMECODE',
  TRANSFER: 'TRANSFER',
} as const;
export type SelmoClockType = keyof typeof CLOCK_TYPES;

export const lblClockedIn = 'selmo.mob_clock_on';
export const lblClockedOut = 'selmo.mob_clock_off';
export const lblJob = 'selmo.form.mob_timesheet.field_timesheet_details_workdetails_job';
export const lblChangeJob = 'selmo.form.mob_home_clocks.action_clockstatus_change_job';
export const lblDocket = 'selmo.form.mob_timesheet.field_timesheet_details_workdetails_docket';
export const lblChangeDocket = 'selmo.form.mob_home_clocks.action_clockstatus_change_docket';
export const lblProject = 'selmo.form.mob_timesheet.field_timesheet_details_workdetails_project';
export const lblChangeProject = 'selmo.form.mob_home_clocks.action_clockstatus_change_project';
export const lblDepartment = 'selmo.form.mob_timesheet.field_timesheet_details_workdetails_department';
export const lblChangeDepartment = 'selmo.form.mob_home_clocks.action_clockstatus_change_department';
export const lblTimeCode = 'selmo.form.mob_timesheet.field_timesheet_details_workdetails_timecode';
export const lblChangeTimeCode = 'selmo.form.mob_home_clocks.action_clockstatus_change_timecode';
export const lblTransfer = 'selmo.time_clock.transfer';
export const lblChoose = 'selmo.time_clock.choose';
export const lblSearchDefault = 'selmo.mob_search';
export const lblSave = 'selmo.mob_save';

export interface SelmoClockStatusAction {
  /** The element of the form "MOB_HOME_CLOCKS" that unlocks it. */
  readonly permission: string;
  readonly label: string;
  readonly changeLabel?: string;
  readonly type: SelmoClockType;
}

export const ALLOW_CLOCK_ON_OFF = 'ACTION_CLOCKSTATUS_ALLOW_CLOCKONOFF';

/** What somebody may do at the clock, in the order in which it is offered. */
export const clockStatuses: readonly SelmoClockStatusAction[] = [
  { permission: 'ACTION_CLOCKSTATUS_CHANGE_JOB', label: lblJob, changeLabel: lblChangeJob, type: 'JOB' },
  { permission: 'ACTION_CLOCKSTATUS_CHANGE_DOCKET', label: lblDocket, changeLabel: lblChangeDocket, type: 'DOCKET' },
  {
    permission: 'ACTION_CLOCKSTATUS_CHANGE_PROJECT',
    label: lblProject,
    changeLabel: lblChangeProject,
    type: 'PROJECT',
  },
  {
    permission: 'ACTION_CLOCKSTATUS_CHANGE_DEPARTMENT',
    label: lblDepartment,
    changeLabel: lblChangeDepartment,
    type: 'DEPARTMENT',
  },
  {
    permission: 'ACTION_CLOCKSTATUS_CHANGE_TIMECODE',
    label: lblTimeCode,
    changeLabel: lblChangeTimeCode,
    type: 'TIMECODE',
  },
  { permission: ALLOW_CLOCK_ON_OFF, label: lblClockedIn, type: 'ON' },
  { permission: ALLOW_CLOCK_ON_OFF, label: lblClockedOut, type: 'OFF' },
];
