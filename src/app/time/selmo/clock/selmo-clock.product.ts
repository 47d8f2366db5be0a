import { provideEffects } from '@ngrx/effects';
import { ClockViews } from '../../shared/clock/clock-views';
import { provideSelmo } from '../selmo.providers';
import { SelmoClockComponent } from './selmo-clock.component';
import { SelmoTimeClockEffects } from './selmo-time-clock.effects';
import { selectSelmoEnforceGeolocation, selmoTimeClockReducer } from './selmo-time-clock.state';

export const selmoClock: ClockViews = {
  providers: [provideSelmo({ timeClock: selmoTimeClockReducer }), provideEffects(SelmoTimeClockEffects)],
  clock: SelmoClockComponent,
  tellsPlace: () => true,
  needsPlace: (state) => selectSelmoEnforceGeolocation(state) === true,
};
