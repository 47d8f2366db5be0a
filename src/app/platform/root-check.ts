import { InjectionToken } from '@angular/core';

/** What the device says of its own protection: 1 or 0 on Android, true or false on an iPhone. Null where nobody can tell. */
export const ROOT_CHECK = new InjectionToken<(() => Promise<unknown>) | null>('ROOT_CHECK', {
  providedIn: 'root',
  factory: () => null,
});
