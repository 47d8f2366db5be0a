/*
 * Holds the workforce application's menu and builds the part of it that a user may see. `menuOf`
 * nests the features in groups, while `features` is the flat list of both groups, from which a
 * page finds its title by uri.
 */
import type { DemoUser } from '../../demo-users';
import { leads } from '../../workforce';

export interface Feature {
  readonly symbolicId: string;
  readonly text: string;
  readonly uri: string;
}
/**
 * Paths come without a leading slash; the "/app/" added here has to match the routes that serve
 * the pages.
 */
const feature = (symbolicId: string, text: string, path: string): Feature => ({
  symbolicId,
  text,
  uri: `/app/${path}`,
});

const own = [
  feature('MYTIMECARD', 'Workforce timecard', 'timecard'),
  feature('timestamp', 'Quick punch', 'punch'),
  feature('one-click-time-off', 'One-click absence', 'absence'),
  feature('MY CALENDAR', 'Work calendar', 'calendar'),
];
const ofTeam = [
  feature('EMPLOYEE_TIMECARDS', 'Timecards of all', 'timecards'),
  feature('CURRENT SCHEDULE', 'Current schedule', 'schedule'),
  feature('TIME_AND_ATTENDANCE', 'Attendance', 'attendance'),
  feature('CONTROL_CENTER', 'Control center', 'control'),
];
export const features = [...own, ...ofTeam];

/** Managers see what concerns a team as well. */
export const menuOf = (user: DemoUser) => [
  { symbolicId: 'TILES', text: 'Tiles', menu: own },
  ...(leads(user.eeid, '100318') ? [{ symbolicId: 'MY_TEAM', text: 'Workforce team', menu: ofTeam }] : []),
];
