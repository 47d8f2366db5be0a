import { provideEffects } from '@ngrx/effects';
import { ActionReducerMap } from '@ngrx/store';
import { provideSlices } from '../../core/app-state';
import { TIME_FEATURE } from '../shared/time.state';
import { TavroSettingsEffects } from './shared/tavro-settings.effects';
import { tavroSettingsReducer } from './shared/tavro-settings.state';

/** For every page of the product: who the user is there, and the state of the topics that the page shows. */
export const provideTavro = <S>(topics: ActionReducerMap<S>) => [
  provideSlices(`${TIME_FEATURE}.tavro`, { settings: tavroSettingsReducer, ...topics }),
  provideEffects(TavroSettingsEffects),
];
