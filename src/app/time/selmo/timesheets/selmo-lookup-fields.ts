import { SelmoLaborField, SelmoLookupEntryField } from './selmo-timesheet.model';

/** One field of an entry that is chosen from a list: as the form, the lists and the records call it. */
export interface SelmoLookupField {
  readonly control: string;
  readonly record: SelmoLaborField;
  readonly list: SelmoLookupEntryField;
  readonly title: string;
}
export const SELMO_LOOKUP_FIELDS: readonly SelmoLookupField[] = [
  { control: 'timeCode', record: 'timecode', list: 'TimeCode', title: 'selmo.mob_select_timecode' },
  { control: 'hourType', record: 'hourType', list: 'HourType', title: 'selmo.mob_select_hourtype' },
  { control: 'job', record: 'job', list: 'Job', title: 'selmo.mob_select_job' },
  { control: 'project', record: 'project', list: 'Project', title: 'selmo.mob_select_project' },
  { control: 'team', record: 'team', list: 'Team', title: 'selmo.mob_select_team' },
  { control: 'department', record: 'department', list: 'Department', title: 'selmo.mob_select_department' },
  { control: 'docket', record: 'docket', list: 'Docket', title: 'selmo.mob_select_docket' },
];
