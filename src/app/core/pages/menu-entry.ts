import { InjectionToken, Injector } from '@angular/core';
import { LocalizedString } from '../text/localized-string';

/** Where an entry belongs. */
export enum AppKind {
  Pellix = 'Pellix',
  Quillon = 'Quillon',
  SystemLink = 'SystemLink',
}

/** Where the host application shows an entry. */
export enum NavType {
  NavigationBar = 'NavigationBar',
  BottomToolbar = 'BottomToolbar',
}

/** A row of the menu that a room offers. Rows of other rooms may stand under it. */
export interface MenuEntry {
  readonly id: string;
  readonly parentId?: string;
  readonly tags: readonly AppKind[];
  readonly label: LocalizedString;
  readonly icon?: string;
  /** Opens this page, and is there only while the page is enabled. */
  readonly pageId?: string;
  readonly action?: (injector: Injector) => void;
  /** Leaves the application. */
  readonly isExternal?: boolean;
  readonly location?: NavType;
}

/** Every room adds its own rows with `multi: true`; they stand in the order of the rooms. */
export const MENU_TABLES = new InjectionToken<readonly (readonly MenuEntry[])[]>('MENU_TABLES');
