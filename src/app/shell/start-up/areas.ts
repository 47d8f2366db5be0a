import { administrationArea } from '../../administration';
import { AppArea } from '../../core/pages/app-area';
import { embeddedArea } from '../../embedded';
import { givingArea } from '../../giving';
import { hrHelpArea } from '../../hr-help';
import { inboxArea } from '../../inbox';
import { newsArea } from '../../news';
import { payArea } from '../../pay';
import { peopleArea } from '../../people';
import { playgroundArea } from '../../playground';
import { talentArea } from '../../talent';
import { timeArea } from '../../time';
import { homeArea } from '../home';
import { settingsArea } from '../settings';

/** Every area of the app, in the order of its menu. */
export const areas: readonly AppArea[] = [
  homeArea,
  inboxArea,
  payArea,
  timeArea,
  embeddedArea,
  peopleArea,
  talentArea,
  newsArea,
  hrHelpArea,
  givingArea,
  administrationArea,
  settingsArea,
  playgroundArea,
];
