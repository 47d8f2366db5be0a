import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { FeatureFlag } from './feature-flag.model';

/** The flags of one target employee that are asked for. */
export interface EmployeeFlagsRequest {
  readonly employeeId: string;
  readonly featureFlags: readonly string[];
}

export const featureFlagsActions = createActionGroup({
  source: 'Feature Flags',
  events: {
    'Load Prelogin Feature Flags': emptyProps(),
    'Load Prelogin Feature Flags Success': props<{ payload: readonly FeatureFlag[] }>(),
    'Load Prelogin Feature Flags Failure': props<{ payload: unknown }>(),
    'Load Postlogin Feature Flags': emptyProps(),
    'Load Postlogin Feature Flags Success': props<{ payload: readonly FeatureFlag[] }>(),
    'Load Postlogin Feature Flags Failure': props<{ payload: unknown }>(),
    /** The load ended without an answer: nobody waits for it any more. */
    'Load Postlogin Feature Flags Cancelled': emptyProps(),
    'Load Employee Feature Flags': props<{ payload: EmployeeFlagsRequest }>(),
    'Load Employee Feature Flags Success': props<{
      payload: { readonly employeeId: string; readonly featureFlags: readonly FeatureFlag[] };
    }>(),
    'Load Employee Feature Flags Failure': props<{
      payload: {
        readonly employeeId: string;
        readonly featureFlags: readonly { readonly id: string; readonly employeeId: string; readonly value: false }[];
        readonly error: unknown;
      };
    }>(),
    'Set Feature Flags': props<{ payload: readonly Pick<FeatureFlag, 'id' | 'value'>[] }>(),
    'Clear Feature Flags': emptyProps(),
  },
});
