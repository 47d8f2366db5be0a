import { provideEffects } from '@ngrx/effects';
import { ActionReducerMap } from '@ngrx/store';
import { provideSlices } from '../../core/app-state';
import { TIME_FEATURE } from '../shared/time.state';
import { SelmoEmployeesEffects, SelmoUserContextEffects } from './context/selmo-context.effects';
import { selmoContextReducers } from './context/selmo-context.state';

/** For every page of the product: who the user is there, and the state of the topics that the page shows. */
export const provideSelmo = <S>(topics: ActionReducerMap<S>) => [
  provideSlices(`${TIME_FEATURE}.selmo`, { ...selmoContextReducers, ...topics }),
  provideEffects(SelmoUserContextEffects, SelmoEmployeesEffects),
];
