import { TimesheetTeam } from './timesheet.records';

export const leadsAny = (teams: readonly TimesheetTeam[]): boolean => teams.some(({ adminTeam }) => !adminTeam);

/** Stands for all teams of the user; those that somebody only administers are chosen one by one, from the first on. */
export const allTeamIds = (teams: readonly TimesheetTeam[]): string =>
  (leadsAny(teams) ? teams.filter(({ adminTeam }) => !adminTeam) : teams.slice(0, 1)).map(({ id }) => id).join(',');
