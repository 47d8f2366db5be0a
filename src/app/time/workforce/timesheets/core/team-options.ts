import { TimesheetTeam } from './timesheet.records';

/** Stands for all teams of the user; those that somebody only administers are chosen one by one. */
export const allTeamIds = (teams: readonly TimesheetTeam[]): string =>
  (teams.length === 1 ? teams : teams.filter(({ adminTeam }) => !adminTeam)).map(({ id }) => id).join(',');
