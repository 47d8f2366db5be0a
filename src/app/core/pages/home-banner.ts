import { InjectionToken, Type } from '@angular/core';

/**
 * What an area may have to say on the home page, above the tiles: something to answer, something that went wrong. Its
 * component comes when the page stands, and shows nothing while there is nothing to say.
 */
export interface HomeBanner {
  /** One of them must be on. */
  readonly featureFlags: readonly string[];
  readonly load: () => Promise<Type<unknown>>;
  /** The area whose texts it shows. */
  readonly texts?: string;
}

export const HOME_BANNERS = new InjectionToken<readonly (readonly HomeBanner[])[]>('HOME_BANNERS');
