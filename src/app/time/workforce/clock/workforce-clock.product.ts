import { provideEffects } from '@ngrx/effects';
import { ClockViews } from '../../shared/clock/clock-views';
import { provideWorkforce } from '../shared/wfm.providers';
import { WfmTimeClockEffects } from './wfm-time-clock.effects';
import { isWfmPlaceEnforced, wfmTimeClockReducer } from './wfm-time-clock.state';
import { WorkforceClockComponent } from './workforce-clock.component';

export const workforceClock: ClockViews = {
  providers: [provideWorkforce({ timeClock: wfmTimeClockReducer }), provideEffects(WfmTimeClockEffects)],
  clock: WorkforceClockComponent,
  tellsPlace: isWfmPlaceEnforced,
  needsPlace: isWfmPlaceEnforced,
};
