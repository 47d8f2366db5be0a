import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { AvailabilityRequest } from './availability.records';

/** When the employee can work. */
export const availabilityActions = createActionGroup({
  source: 'WFM Availability',
  events: {
    LoadAvailabilities: emptyProps(),
    LoadAvailabilityConfiguration: emptyProps(),
    SetAvailabilityFilters: props<{ payload: { readonly showExpired?: boolean } }>(),
    WfmCreateAvailability: props<{ payload: { readonly availabilityRequest: AvailabilityRequest } }>(),
    WfmUpdateAvailability: props<{
      payload: { readonly id: string; readonly availabilityRequest: AvailabilityRequest };
    }>(),
    /** Saved, whichever of the two it was. */
    WfmSaveAvailabilitySuccess: emptyProps(),
    WfmSaveAvailabilityFail: props<{ payload: { readonly error: unknown } }>(),
  },
});
