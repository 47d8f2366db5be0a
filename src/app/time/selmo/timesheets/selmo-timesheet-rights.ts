import { SelmoLookupEntryType } from './selmo-timesheet.model';

/** The server grants rights by the elements of its form "MOB_TIMESHEET". What these begin with, by kind of entry. */
const FAMILIES: Readonly<Record<SelmoLookupEntryType, string>> = {
  WorkDetails: 'FIELD_TIMESHEET_DETAILS_WORKDETAILS_',
  Premiums: 'FIELD_TIMESHEET_DETAILS_PREMIUMS_',
  // an absence is a piece of work in all but its code
  AbsentLta: 'FIELD_TIMESHEET_DETAILS_WORKDETAILS_',
  Clocks: 'FIELD_TIMESHEET_DETAILS_CLOCKS_',
  ElapsedDetails: 'FIELD_TIMESHEET_DETAILS_ELAPSEDTS_ELAPSEDTIMES_',
};
export const elementOf = (type: SelmoLookupEntryType, field: string): string => FAMILIES[type] + field.toUpperCase();
export const labelOf = (element: string): string => `selmo.form.mob_timesheet.${element.toLowerCase()}`;

/** What can be done on the pages, by the element that allows it. */
export const TIMESHEET_ACTIONS = {
  submit: 'ACTION_TIMESHEET_SUMMARY_ALLOW_SUBMITFORAPPROVAL',
  authorize: 'ACTION_TIMESHEET_DETAILS_HEADER_ALLOW_AUTHUNAUTH',
  authorizeAll: 'ACTION_TIMESHEET_SUMMARY_ALLOW_AUTHUNAUTHALL',
  comments: 'FIELD_TIMESHEET_DETAILS_HEADER_COMMENTS',
  lta: 'FIELD_TIMESHEET_DETAILS_HEADER_LTA',
  clocksAdd: 'ACTION_TIMESHEET_DETAILS_CLOCKS_ALLOW_ADD',
  clocksEdit: 'ACTION_TIMESHEET_DETAILS_CLOCKS_ALLOW_EDIT',
  clocksDelete: 'ACTION_TIMESHEET_DETAILS_CLOCKS_ALLOW_DELETE',
  elapsedTimesAdd: 'ACTION_TIMESHEET_DETAILS_ELAPSEDTS_ALLOW_ADD',
  elapsedTimesEdit: 'ACTION_TIMESHEET_DETAILS_ELAPSEDTS_ALLOW_EDIT',
  elapsedTimesDelete: 'ACTION_TIMESHEET_DETAILS_ELAPSEDTS_ALLOW_DELETE',
  ltaDetailsAdd: 'ACTION_TIMESHEET_DETAILS_WORKDETAILS_ALLOW_ADDLTA',
  workDetailsAdd: 'ACTION_TIMESHEET_DETAILS_WORKDETAILS_ALLOW_ADD',
  workDetailsEdit: 'ACTION_TIMESHEET_DETAILS_WORKDETAILS_ALLOW_EDIT',
  workDetailsDelete: 'ACTION_TIMESHEET_DETAILS_WORKDETAILS_ALLOW_DELETE',
  workPremiumsAdd: 'ACTION_TIMESHEET_DETAILS_PREMIUMS_ALLOW_ADD',
  workPremiumsEdit: 'ACTION_TIMESHEET_DETAILS_PREMIUMS_ALLOW_EDIT',
  workPremiumsDelete: 'ACTION_TIMESHEET_DETAILS_PREMIUMS_ALLOW_DELETE',
} as const;
