import { AppArea } from '../../core/pages/app-area';
import { payArea } from '../../pay';
import { timeArea } from '../../time';
import { homeArea } from '../home';
import { settingsArea } from '../settings';

/** Every area of the app, in the order of its menu. */
export const areas: readonly AppArea[] = [homeArea, payArea, timeArea, settingsArea];
