import { Observable } from 'rxjs';

/** A tile of the home page. */
export interface Quicklink {
  readonly id: string;
  readonly translationKey: string;
  readonly imageUrl?: string;
  readonly pageId?: string;
  readonly isAvailable$?: Observable<boolean>;
  readonly action?: () => void;
  /** Shown when the user has no preference for it. */
  readonly defaultOn: boolean;
}

/** Leads to the shortcuts that the user doesn't show yet. */
export const ADD_TILE: Quicklink = { id: 'add', translationKey: 'pellix.Add', defaultOn: false };
