import { InjectionToken, Injector } from '@angular/core';
import { Observable } from 'rxjs';

interface QuicklinkTexts {
  readonly id: string;
  readonly translationKey: string;
  readonly icon: string;
  /** Shown to users who have not chosen their tiles. */
  readonly defaultOn: boolean;
}
/** Is there only while its page is enabled. */
interface PageQuicklink extends QuicklinkTexts {
  readonly pageId: string;
}
/** Leads somewhere else. */
interface OtherQuicklink extends QuicklinkTexts {
  readonly pageId?: undefined;
  readonly isAvailable$Fn: (injector: Injector) => Observable<boolean>;
  readonly action: (injector: Injector) => unknown;
}

/** A tile that a room offers on the home page. */
export type QuicklinkEntry = PageQuicklink | OtherQuicklink;

/** Every room adds its own tiles with `multi: true`. */
export const QUICKLINK_TABLES = new InjectionToken<readonly (readonly QuicklinkEntry[])[]>('QUICKLINK_TABLES');
