import { BehaviorSubject } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';

/** A node of the menu that the workforce application reports. */
export interface QarnMenuNode {
  readonly symbolicId: string;
  readonly text: string;
  /** Missing where a node only holds others. */
  readonly uri?: string | null;
  readonly menu?: readonly QarnMenuNode[] | null;
}

/** An entry of its older menu, which is a plain list. */
export interface LegacyMenuItem {
  readonly id: string;
  readonly name: string;
  readonly embeddable: boolean;
  readonly url: string;
}

export interface EmbeddedFeature {
  /** By which the workforce application knows it. */
  readonly id: string;
  /** Null until that application has reported it. */
  readonly menuItem$: BehaviorSubject<LegacyMenuItem | null>;
  /** Until its name is known. */
  readonly defaultLabel: { readonly translationKey: string };
  readonly featureFlagKey?: string;
}

const feature = (id: string, translationKey: string, featureFlagKey?: string): EmbeddedFeature => ({
  id,
  menuItem$: new BehaviorSubject<LegacyMenuItem | null>(null),
  defaultLabel: { translationKey },
  featureFlagKey,
});

/** What of the workforce application has a name in this app, too. */
export const embeddedFeaturesTable = () => ({
  timeOff: feature('one-click-time-off', 'mobile.home.timeOff', flag.QARN_MYSELF_TIME_OFF_VIEW),
  calendar: feature('MY CALENDAR', 'pellix.calendar', flag.QARN_MYSELF_CALENDAR_VIEW),
  timecard: feature('MYTIMECARD', 'mobile.menu.myTimecard', flag.QARN_MYSELF_TIMECARD_VIEW),
  punch: feature('timestamp', 'mobile.punch.keyword.punch', flag.QARN_MYSELF_PUNCH_VIEW),
  timeAndAttendance: feature('TIME_AND_ATTENDANCE', 'pellix.TimeAndAttendance'),
  controlCenter: feature('CONTROL_CENTER', 'mobile.qarn.controlCenter'),
  teamTimecards: feature('EMPLOYEE_TIMECARDS', 'mobile.menu.teamTimecards', flag.QARN_TEAM_TIMECARDS_VIEW),
  teamSchedule: feature('CURRENT SCHEDULE', 'mobile.menu.teamSchedule', flag.QARN_TEAM_SCHEDULE_VIEW),
});
