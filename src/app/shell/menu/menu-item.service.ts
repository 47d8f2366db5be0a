import { Injectable, Injector, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, combineLatest, map, of } from 'rxjs';
import { HOME_PAGE } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AppKind, MENU_TABLES, MenuEntry, NavType } from '../../core/pages/menu-entry';
import { MenuPagesService } from '../../core/pages/menu-pages.service';
import { MenuItemDefinition } from './menu-item';

/** A row with what follows from the rows around it. */
export interface MenuItemRecord extends MenuEntry {
  readonly isParent: boolean;
  readonly childIds: readonly string[];
}

/** All rows that the rooms offer for a menu, sorted by where they belong. */
@Injectable({ providedIn: 'root' })
export class MenuItemService {
  private readonly injector = inject(Injector);
  private readonly pages = inject(MenuPagesService);
  private readonly navigation = inject(NavigationService);
  private readonly entries: readonly MenuEntry[] = (inject(MENU_TABLES, { optional: true }) ?? []).flat();

  /** The enabled entries that carry one of the tags, by id. */
  getEnabledMenuItemsByTag(tags: readonly AppKind[]): Observable<Readonly<Record<string, MenuItemRecord>>> {
    // the host's menu offers what the side menu does
    const tagged = this.tagged(tags.includes(AppKind.Quillon) ? [...tags, AppKind.Pellix] : tags);
    if (tagged.length === 0) return of({});
    return combineLatest(tagged.map((entry) => this.isEnabled(entry))).pipe(
      map((enabled) => {
        const shown = tagged.filter((_, i) => enabled[i]);
        const childrenOf = (id: string) => shown.filter(({ parentId }) => parentId === id).map((child) => child.id);
        // a group stands and falls with what it holds
        const records = shown.map((entry) => ({ ...entry, childIds: childrenOf(entry.id) }));
        return Object.fromEntries(
          records
            .filter(({ childIds, pageId, action }) => childIds.length > 0 || pageId || action)
            .map((entry) => [
              entry.id,
              { location: NavType.NavigationBar, ...entry, isParent: entry.childIds.length > 0 },
            ]),
        );
      }),
    );
  }

  /** The same entries as a tree for the side menu. */
  definitionsOf(tag: AppKind): MenuItemDefinition[] {
    const tagged = this.tagged([tag]);
    const under = (parentId: string | undefined): MenuItemDefinition[] =>
      tagged
        .filter((entry) => entry.parentId === parentId)
        .map((entry) => ({
          id: entry.id,
          label: entry.label,
          icon: entry.icon,
          isExternal: entry.isExternal,
          pageId: entry.pageId,
          badge$: this.badgeOf(entry),
          isEnabled$: this.isEnabled(entry),
          action: this.actionOf(entry),
          children: under(entry.id),
        }));
    return under(undefined);
  }

  private tagged(tags: readonly AppKind[]): readonly MenuEntry[] {
    return this.entries.filter((entry) => entry.tags.some((tag) => tags.includes(tag)));
  }

  private isEnabled({ pageId }: MenuEntry): Observable<boolean> {
    return pageId ? this.pages.isPageEnabled(pageId) : of(true);
  }

  private badgeOf({ pageId }: MenuEntry): MenuItemDefinition['badge$'] {
    const selector = this.pages.pageMetaDataMap.get(pageId ?? '')?.iconBadgeSelector;
    return selector && this.injector.get(Store).select(selector);
  }

  private actionOf({ pageId, action }: MenuEntry): (() => void) | undefined {
    if (action) return () => action(this.injector);
    // the other pages lie on top of the home page
    if (pageId === HOME_PAGE) return () => this.navigation.home();
    return pageId ? () => this.navigation.forward(pageId) : undefined;
  }
}
