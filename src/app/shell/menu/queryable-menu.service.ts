import { inject } from '@angular/core';
import { Observable, combineLatest, distinctUntilChanged, map, of, shareReplay, take } from 'rxjs';
import { LoggerService } from '../../core/logging/logger.service';
import { MenuItem, MenuItemDefinition } from './menu-item';

const latest = <T>(source: Observable<T>): Observable<T> =>
  source.pipe(distinctUntilChanged(), shareReplay({ bufferSize: 1, refCount: true }));

/** What a stream gives at once; the streams of the menu follow the store, which always has a value. */
export function currentValue<T>(source: Observable<T>): T | undefined {
  let current: T | undefined;
  source
    .pipe(take(1))
    .subscribe((value) => (current = value))
    .unsubscribe();
  return current;
}

/** Turns definitions into menu items that come and go with what the user may do. */
export abstract class QueryableMenuService {
  protected readonly logger = inject(LoggerService);
  protected readonly menuDefs = new Map<string, MenuItemDefinition>();

  /** Registers the definitions; a group is enabled while any of its children is. */
  preprocess(definitions: readonly MenuItemDefinition[]): void {
    for (const item of definitions) {
      if (this.menuDefs.has(item.id)) {
        this.logger.error('Duplicate ID detected in MenuItemDefinitions', { context: { item: item.id } });
      }
      this.menuDefs.set(item.id, item);
      if (item.children && item.children$) {
        throw new Error(
          'Invalid menu item definition, both children definitions and children items are provided. Must only provide either one, but not both.',
        );
      }
      if (!item.children?.length) continue;
      this.preprocess(item.children);
      const enabled = item.children.map((child) => child.isEnabled$);
      item.isEnabled$ = latest(combineLatest(enabled).pipe(map((all) => all.some(Boolean))));
    }
  }

  /** Null when nothing is enabled, and below the second level also when a group would hold a single item. */
  makeMenuItems(definitions?: readonly MenuItemDefinition[], depth = 0): Observable<readonly MenuItem[] | null> {
    if (!definitions?.length) return of(null);
    const items = definitions.map((definition) => this.toMenuItem(definition, depth));
    return latest(
      combineLatest(definitions.map(({ isEnabled$ }) => isEnabled$)).pipe(
        distinctUntilChanged((before, now) => before.join() === now.join()),
        map((enabled) => items.filter((_, index) => enabled[index])),
        map((shown) => (shown.length === 0 || (depth > 1 && shown.length === 1) ? null : shown)),
      ),
    );
  }

  dynamicItemAction(definition: MenuItemDefinition): () => unknown {
    const { children } = definition;
    if (!children?.length) return () => this.run(definition.action, definition);
    return () => {
      const enabled = currentValue(combineLatest(children.map(({ isEnabled$ }) => isEnabled$))) ?? [];
      const [first, ...others] = children.filter((_, index) => enabled[index]);
      this.run((others.length === 0 ? first?.action : undefined) ?? definition.action, definition);
      return true;
    };
  }

  /** Depth first; null when no item has the id. */
  protected findIn(id: string, items: readonly MenuItem[]): MenuItem | null {
    for (const item of items) {
      const children = item.children$ && currentValue(item.children$);
      const found = item.id === id ? item : children && this.findIn(id, children);
      if (found) return found;
    }
    return null;
  }

  private toMenuItem(definition: MenuItemDefinition, level: number): MenuItem {
    const { id, label, icon, isExternal, pageId, badge$, children, children$ } = definition;
    return {
      id,
      label,
      icon,
      isExternal,
      pageId,
      badge$,
      level,
      children$: children ? this.makeMenuItems(children, level + 1) : children$,
      action: this.dynamicItemAction(definition),
    };
  }

  private run(action: (() => unknown) | undefined, { id }: MenuItemDefinition): unknown {
    if (action) return action();
    this.logger.debug('Item action triggered nothing!', { context: { item: id } });
    return true;
  }
}
