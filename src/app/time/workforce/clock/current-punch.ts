import { createSelector } from '@ngrx/store';
import { WfmPunch } from '../shared/domain/punch';
import { ACTIVE_OUTSIDE_FENCE } from '../shared/domain/punches';
import { getWfmSortedFilteredPunches } from './wfm-time-clock.state';

/** The punch that runs now. One that was refused for its place has begun nothing. */
export const currentWfmPunch = createSelector(
  getWfmSortedFilteredPunches,
  (punches): WfmPunch | null =>
    punches.find(({ geofenceProcessingResult }) => geofenceProcessingResult !== ACTIVE_OUTSIDE_FENCE) ?? null,
);
