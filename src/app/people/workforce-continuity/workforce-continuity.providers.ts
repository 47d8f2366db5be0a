import { EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../core/app-state/feature-slices';
import { PEOPLE_FEATURE } from '../people.state';
import { WorkforceContinuityEffects } from './workforce-continuity.effects';
import { workforceContinuityReducer } from './workforce-continuity.state';

/** The home page's banner and the pages of a check-in both name it, whichever comes first. */
export const provideWorkforceContinuity = (): EnvironmentProviders =>
  makeEnvironmentProviders([
    provideSlices(PEOPLE_FEATURE, { workforceContinuity: workforceContinuityReducer }),
    provideEffects(WorkforceContinuityEffects),
  ]);
