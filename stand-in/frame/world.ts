/*
 * Describes the one object through which the areas reach shared state; its members are fixed,
 * while their contents change on a reset.
 */
import type { Sessions } from '../identity/sessions';
import type { Addresses } from './addresses';
import type { Area } from './area';
import type { Clock } from './clock';
import type { Settings } from './settings';

/** What every area can build on. */
export interface World {
  readonly addresses: Addresses;
  readonly clock: Clock;
  readonly settings: Settings;
  readonly sessions: Sessions;
  readonly areas: readonly Area[];
}
