import { EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { FeatureFlagsEffects } from './feature-flags.effects';
import { featureFlagsFeature } from './feature-flags.state';

export function provideFeatureFlags(): EnvironmentProviders {
  return makeEnvironmentProviders([provideState(featureFlagsFeature), provideEffects(FeatureFlagsEffects)]);
}
