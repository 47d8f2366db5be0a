import { Action } from '@ngrx/store';
import { Observable } from 'rxjs';
import { LocalizedString } from '../../core/text/localized-string';
import { FilterValue, OptionsSource } from '../filters/filter-group';

export enum OptionSelectorMode {
  SINGLE_SELECT = 'SINGLE_SELECT',
  MULTI_SELECT = 'MULTI_SELECT',
}

/** Where the title stands and what confirms: the header's own, or a plain header over a titled list. */
export enum OptionSelectorTheme {
  Default = 1,
  Simple = 2,
}
export { OptionSelectorTheme as TavroDisplayStyle };

export interface SelectorOption extends FilterValue {
  readonly subLabel?: LocalizedString;
  readonly helpText?: LocalizedString;
  readonly noteText?: LocalizedString;
  /** Shown, but neither chosen nor given up. */
  readonly readonly?: boolean;
  /** The page's own record, carried through untouched. */
  readonly raw?: unknown;
}

export interface SelectorSource extends Omit<OptionsSource, 'items'> {
  items(): Observable<readonly SelectorOption[]>;
}

export interface SelectorAction {
  readonly label?: LocalizedString | null;
  readonly isPrimary?: boolean;
  readonly role?: 'cancel';
  readonly handler?: (options: readonly SelectorOption[]) => unknown;
  /** The choice itself changes something: the list stays open with it until that is through. Null: there is nothing to send. */
  readonly change?: (options: readonly SelectorOption[]) => Action | null;
}

/** What pages ask for; the three services of the kit take the same record under their own names for some fields. */
export interface SelectorConfig {
  readonly mode: OptionSelectorMode;
  readonly title?: LocalizedString | string;
  readonly enableSearch?: boolean;
  readonly searchPlaceholder?: LocalizedString;
  readonly search?: string;
  /** The search filters what was delivered instead of asking the page. */
  readonly forceClientSearch?: boolean;
  readonly useClientSearchLogic?: boolean;
  readonly selectedValues?: readonly unknown[] | null;
  readonly selected?: readonly unknown[] | null;
  /** Maps a value to what tells it from others; strict equality without it. */
  readonly valueComparator?: (value: never) => unknown;
  readonly theme?: OptionSelectorTheme;
  readonly optionsSource: SelectorSource;
  readonly actions?: readonly SelectorAction[];
  readonly onApply?: (options: readonly SelectorOption[]) => unknown;
  readonly onDismiss?: () => unknown;
  readonly onSearchInput?: (text: string) => unknown;
}
