import { InjectionToken } from '@angular/core';
import { TappedNotification } from '../../platform/push-facility';

interface NotifiedPage {
  readonly pageId: string;
  readonly params?: Readonly<Record<string, string>>;
  readonly queryParams?: Readonly<Record<string, string | null>>;
}
/** By their source: what tapped notifications open that are about no item of the inbox. Null: they say too little. */
export type NotifiedPages = Readonly<Record<string, (tapped: TappedNotification) => NotifiedPage | null>>;

export const NOTIFIED_PAGES = new InjectionToken<NotifiedPages>('notifiedPages', { factory: () => ({}) });
