/*
 * Carries the loading of an identity service's description from effects to reducer. A load ends in
 * success or failure, and success names its issuer so that the values can be stored together with
 * it.
 */
import { createAction, props } from '@ngrx/store';
import { OpenIdConfiguration } from './open-id-config.model';

export const LoadOpenIdConfig = createAction('[OpenID Config] Load', props<{ payload: { issuerUri: string } }>());
export const LoadOpenIdConfigSuccess = createAction(
  '[OpenID Config] Load Success',
  props<{ payload: { issuerUri: string; values: OpenIdConfiguration; timestamp: number } }>(),
);
export const LoadOpenIdConfigFailure = createAction(
  '[OpenID Config] Load Failure',
  props<{ payload: { issuerUri: string; error: unknown } }>(),
);
export const ClearOpenIdConfig = createAction('[OpenID Config] Clear');
