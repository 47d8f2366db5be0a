import { Injectable, inject } from '@angular/core';
import { Observable, combineLatest, map } from 'rxjs';
import { AppKind } from '../../core/pages/menu-entry';
import { ReportedPages } from '../../core/pages/reported-pages';
import { MenuItem } from './menu-item';
import { MenuItemService } from './menu-item.service';
import { QueryableMenuService, currentValue } from './queryable-menu.service';

/** The first row that is about the app itself. */
const SEARCH_ROW = 'search';

/** The side menu's tree, its fixed links, and the items that the host application may ask for. */
@Injectable({ providedIn: 'root' })
export class AppMenuService extends QueryableMenuService {
  private readonly entries = inject(MenuItemService);

  /** What is reported stands with the other areas, before the rows that are about the app itself. */
  readonly roots: Observable<readonly MenuItem[]> = combineLatest([
    this.itemsOf(AppKind.Pellix),
    inject(ReportedPages).menuItems$,
  ]).pipe(
    map(([own, reported]) => {
      const rest = own.findIndex(({ id }) => id === SEARCH_ROW);
      return rest < 0 ? [...own, ...reported] : [...own.slice(0, rest), ...reported, ...own.slice(rest)];
    }),
  );
  readonly quillonMenuItems: Observable<readonly MenuItem[]> = this.itemsOf(AppKind.Quillon);
  readonly systemLinks: Observable<readonly MenuItem[]> = this.itemsOf(AppKind.SystemLink);

  /** Searches the given items, else the menu and its fixed links, with the host's items when asked for. */
  findMenuItemById(id: string, items?: readonly MenuItem[] | null, includeHostItems = false): MenuItem | null {
    if (items) return this.findIn(id, items);
    const groups = [this.roots, ...(includeHostItems ? [this.quillonMenuItems] : []), this.systemLinks];
    for (const group of groups) {
      const found = this.findIn(id, currentValue(group) ?? []);
      if (found) return found;
    }
    return null;
  }

  private itemsOf(kind: AppKind): Observable<readonly MenuItem[]> {
    const definitions = this.entries.definitionsOf(kind);
    this.preprocess(definitions);
    return this.makeMenuItems(definitions).pipe(map((items) => items ?? []));
  }
}
