import type { SignedInRequest } from '../frame/area';
import type { World } from '../frame/world';
import { findEmployee } from '../workforce';

export type InboxStatus = 'Todo' | 'Waiting' | 'Done';

export interface InboxAction {
  readonly code: string;
  readonly name: string;
  readonly source?: string;
  readonly commentRequired?: boolean;
  readonly custom?: boolean;
}

/** What one of the products has for somebody's inbox. */
export interface InboxEntry {
  /** The end of its address below "/api/v1/inbox/items/". */
  readonly id: string;
  readonly source: string;
  /** Null for what stands in no tab, and can be looked at all the same. */
  readonly status: InboxStatus | null;
  readonly modified: string;
  readonly eeid?: string;
  readonly employeeName?: string;
  readonly description?: string;
  readonly additionalProperties?: object;
  readonly payload?: object;
  /** What its own page shows; absent where another product's page does. */
  readonly details?: () => object;
  /** Carries out a decision, or says why it can't. */
  readonly act?: (code: string, comments: string, request: SignedInRequest) => void;
}

type Source = (eeid: string) => readonly InboxEntry[];
const sources = new WeakMap<World, Map<string, Source>>();

/** For the routes of a product whose requests somebody has to decide. */
export function addToInbox(world: World, product: string, source: Source): void {
  sources.set(world, new Map(sources.get(world)).set(product, source));
}

export const inboxOf = (world: World, eeid: string): readonly InboxEntry[] =>
  [...(sources.get(world)?.values() ?? [])]
    .flatMap((source) => source(eeid))
    .sort((one, other) => other.modified.localeCompare(one.modified));

export const nameOf = (eeid: string): string => {
  const { firstName = '', lastName = '' } = findEmployee(eeid) ?? {};
  return `${firstName} ${lastName}`;
};
export const completeId = (eeid: string): string => `${eeid}|${findEmployee(eeid)?.coids[0] ?? ''}`;

/** A day as the products write it for people. */
export const dayText = (day: string): string =>
  new Intl.DateTimeFormat('en-US', { dateStyle: 'medium', timeZone: 'UTC' }).format(new Date(day));
