import { Observable } from 'rxjs';
import { LocalizedString } from '../../core/text/localized-string';

interface MenuItemBase {
  /** Unique among all items. */
  readonly id: string;
  readonly label: LocalizedString;
  readonly icon?: string;
  readonly isExternal?: boolean;
  /** The page that the item opens. */
  readonly pageId?: string;
  /** What it opens in another application. */
  readonly uri?: string;
  /** What waits on its page, as a short text. */
  readonly badge$?: Observable<string | number | null | undefined>;
}

/** How a room describes an item; it holds either definitions of children or ready ones. */
export interface MenuItemDefinition extends MenuItemBase {
  isEnabled$: Observable<boolean>;
  readonly action?: () => unknown;
  readonly children?: readonly MenuItemDefinition[];
  readonly children$?: Observable<readonly MenuItem[] | null>;
}

/** An item as the menu shows it. */
export interface MenuItem extends MenuItemBase {
  /** 0 for the first level. */
  readonly level: number;
  /** A stream that gives a non-empty list makes the item a group. */
  readonly children$?: Observable<readonly MenuItem[] | null>;
  readonly action: () => unknown;
}

/** The ids of other applications may hold blanks, by which an attribute would take them for several. */
export const menuElementId = ({ id }: Pick<MenuItem, 'id'>): string => id.replace(/\s/g, '_');
