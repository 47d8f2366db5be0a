import { InjectionToken, Injector, ProviderToken } from '@angular/core';
import { Observable } from 'rxjs';
import { PersonRight } from '../flags/person-right';
import { LocalizedString } from '../text/localized-string';

/** Whose hub it is. */
export interface PersonInView {
  /** Employee number and company. */
  readonly id: string;
  /** The number in the Tavro time product, for people who have one. */
  readonly tavroEmpId?: string | null;
}

interface Target {
  readonly params?: Readonly<Record<string, string>>;
  readonly queryParams?: Readonly<Record<string, string>>;
}

export interface SubLabelText {
  readonly translationKey: string;
  readonly params?: Readonly<Record<string, unknown>>;
}
/** Tells more of a row, as long as somebody looks at it. */
export type SubLabel = (injector: Injector, employeeId: string) => Observable<SubLabelText | null>;

/**
 * A row on a person's hub, which leads to what an area shows of that person. It is there while its page is enabled and
 * the user has the right.
 */
export interface PersonLink {
  readonly pageId: string;
  readonly icon: string;
  readonly label: LocalizedString;
  /** Without it the page's own flags decide alone. */
  readonly right?: PersonRight;
  /** Only for the people of a manager: it stands first, and may fill the detail pane by itself. */
  readonly isForManagers?: boolean;
  /** Has nothing to show of the user's own. */
  readonly isOfOthers?: boolean;
  /** For oneself and one's own people it is there anyway; for everybody else one of these flags must be on. */
  readonly flagsForOthers?: readonly string[];
  /** The product in which the person must be on the user's team, as the server names it. */
  readonly association?: string;
  /** Null: there is nothing to show of this person. */
  readonly target: (person: PersonInView) => Target | null;
  readonly subLabel?: () => Promise<SubLabel>;
}

/** A row on the manager's tab. */
export interface TeamLink {
  /** The page that it opens. */
  readonly id: string;
  readonly params?: Readonly<Record<string, string>>;
  readonly label: LocalizedString;
  readonly icon?: string;
  /** Where there is no icon. */
  readonly iconImageURL?: string;
  /** One of them must be on. */
  readonly featureFlags: readonly string[];
  /** What waits there, in words. */
  readonly smartLabel?: () => Promise<(injector: Injector) => Observable<string | null>>;
}

/** Something to do with a person, in the header of that person's pages. */
export interface PersonAction {
  readonly label: LocalizedString;
  readonly icon?: string;
  readonly handler: () => void;
}
export interface PersonActionProvider {
  /** The list changes with the user's rights. */
  getActions(employeeId: string): Observable<readonly PersonAction[]>;
}
export interface PersonActionSource {
  readonly load: () => Promise<ProviderToken<PersonActionProvider>>;
  /** Stands behind those of all other areas. */
  readonly isLast?: boolean;
}

/** Every room adds its own with `multi: true`; they stand in the order of the rooms. */
export const PERSON_LINKS = new InjectionToken<readonly (readonly PersonLink[])[]>('PERSON_LINKS');
export const TEAM_LINKS = new InjectionToken<readonly (readonly TeamLink[])[]>('TEAM_LINKS');
export const PERSON_ACTIONS = new InjectionToken<readonly (readonly PersonActionSource[])[]>('PERSON_ACTIONS');
