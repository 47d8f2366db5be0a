import { InjectionToken } from '@angular/core';

/** A tile that a room offers on the home page. It is there only while its page is enabled. */
export interface QuicklinkEntry {
  readonly id: string;
  readonly translationKey: string;
  readonly icon: string;
  readonly pageId: string;
  /** Shown to users who have not chosen their tiles. */
  readonly defaultOn: boolean;
}

/** Every room adds its own tiles with `multi: true`. */
export const QUICKLINK_TABLES = new InjectionToken<readonly (readonly QuicklinkEntry[])[]>('QUICKLINK_TABLES');
