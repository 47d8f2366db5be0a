import { LocalizedString } from '../../core/text/localized-string';

/** One action offered by a page: in its app bar, a section heading or a list's placeholder. */
export interface PageAction {
  readonly label?: LocalizedString;
  readonly icon?: string;
  /** Accessible name and tooltip where only the icon shows, or where the label says too little: it begins with the label. */
  readonly description?: LocalizedString;
  readonly handler?: () => void;
  readonly disabled?: boolean;
  /** What it takes away doesn't come back: its row in a menu is red. */
  readonly isDestructive?: boolean;
  /** Primary actions are buttons; the others stand behind the more button. */
  readonly isPrimary?: boolean;
  /** The automation key of the action's button. */
  readonly daKey?: string;
}
export type AppBarAction = PageAction;
