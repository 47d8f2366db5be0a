import { Observable } from 'rxjs';

export interface TappedNotification {
  /** Which part of the suite has sent it. */
  readonly source?: string;
  /** Where its subject can be loaded from. */
  readonly selfHref?: string;
  /** The number of its subject, where that has a page of its own. */
  readonly subjectId?: string;
  /** The first of the days that it is about: "2024-05-01". */
  readonly firstDate?: string;
}

export type PushEvent = { readonly token: string } | { readonly tapped: TappedNotification };

/** Notifications that reach the device while the app doesn't run. */
export abstract class PushFacility {
  /** Makes the device known to the service that delivers them; the system may ask the user first. */
  abstract register(): Observable<PushEvent>;
  /** Nothing reaches the device until it is registered again. Where the notifications aren't the app's own, they stay. */
  unregister(): Promise<void> {
    return Promise.resolve();
  }
  /** Null where nobody can tell. */
  abstract hasPermission(): Promise<boolean | null>;
}
