import { EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { NavigationEffects } from './navigation.effects';
import { navigationFeature } from './navigation.state';

export function provideNavigation(): EnvironmentProviders {
  return makeEnvironmentProviders([provideState(navigationFeature), provideEffects(NavigationEffects)]);
}
