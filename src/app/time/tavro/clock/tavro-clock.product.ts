import { provideEffects } from '@ngrx/effects';
import { ClockViews } from '../../shared/clock/clock-views';
import { provideTavro } from '../tavro.providers';
import { TavroClockComponent } from './tavro-clock.component';
import { TavroTimeClockEffects } from './tavro-time-clock.effects';
import { tavroTimeClockReducer } from './tavro-time-clock.state';

export const TAVRO_CLOCK_PROVIDERS = [
  provideTavro({ timeClock: tavroTimeClockReducer }),
  provideEffects(TavroTimeClockEffects),
];

export const tavroClock: ClockViews = {
  providers: TAVRO_CLOCK_PROVIDERS,
  clock: TavroClockComponent,
  tellsPlace: () => true,
  needsPlace: () => true,
};
