/*
 * Registers the navigation state and its effects for an environment injector, and puts
 * `HistoryNavController` in the place of Ionic's `NavController`, so that code which injects the
 * latter gets the former.
 */
import { EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { NavController } from '@ionic/angular/nav-controller';
import { HistoryNavController } from './history-nav-controller';
import { NavigationEffects } from './navigation.effects';
import { navigationFeature } from './navigation.state';

export function provideNavigation(): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: NavController, useClass: HistoryNavController },
    provideState(navigationFeature),
    provideEffects(NavigationEffects),
  ]);
}
