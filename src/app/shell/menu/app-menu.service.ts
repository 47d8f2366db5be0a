import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { AppKind } from '../../core/pages/menu-entry';
import { MenuItem } from './menu-item';
import { MenuItemService } from './menu-item.service';
import { QueryableMenuService, currentValue } from './queryable-menu.service';

/** The side menu's tree, its fixed links, and the items that the host application may ask for. */
@Injectable({ providedIn: 'root' })
export class AppMenuService extends QueryableMenuService {
  private readonly entries = inject(MenuItemService);

  readonly roots: Observable<readonly MenuItem[]> = this.itemsOf(AppKind.Pellix);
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
