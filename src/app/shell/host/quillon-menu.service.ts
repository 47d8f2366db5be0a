/*
 * Turns the app's menu definitions into the nested, plain items that the host displays. `init`
 * waits for the host to ask, then sends the menu to the one who asked, and sends it again when the
 * enabled entries or the language change its content. `buildQuillonMenu` makes the items and nests
 * them by `parentId`; pages of the app get a link that brings the user's choice back as a
 * navigation request.
 */
import { Injectable, OnDestroy, inject } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Subject, combineLatest, distinctUntilChanged, map, startWith, switchMap, takeUntil } from 'rxjs';
import { LoggerService } from '../../core/logging/logger.service';
import { AppKind } from '../../core/pages/menu-entry';
import { QuillonEventBusService } from '../../core/quillon/quillon-event-bus.service';
import { runningInQuillon } from '../../core/session/session';
import { LocalizedString } from '../../core/text/localized-string';
import { ShownTexts } from '../../core/text/shown-texts';
import { QuillonMessageType, QuillonProductId } from '../../platform/quillon';
import { MenuItemService } from '../menu/menu-item.service';

/** How the host tells a group from a page of a web view. */
export enum HostItemType {
  MenuParent = 'MENU_PARENT',
  WebPage = 'WEB_PAGE',
}

/**
 * `type` and `url` are writable because `buildQuillonMenu` can turn a group into a page after it
 * was made.
 */
export interface HostMenuItem {
  readonly id: string;
  type: string;
  readonly label: string;
  readonly menuItems?: HostMenuItem[];
  url?: string;
  readonly showToolbar: boolean;
  readonly icon?: string;
  readonly location?: unknown;
  readonly bottomToolbarOptions?: unknown;
  readonly spa: string;
}

/** A target that the host opens by itself. */
interface HostTarget {
  readonly url: string;
  readonly type: string;
  readonly spa: string;
  readonly showToolbar: boolean;
}

export interface HostMenuDefinition {
  readonly id: string;
  readonly parentId?: string;
  readonly isParent?: boolean;
  readonly childIds?: readonly string[];
  /**
   * A function isn't sent: the host gets a link with the id instead. From a target object, the
   * url, type, `spa` and toolbar setting are taken over as they stand.
   */
  readonly action?: ((...args: never[]) => unknown) | HostTarget | null;
  readonly label: LocalizedString;
  readonly icon?: string;
  readonly location?: unknown;
  readonly bottomToolbarOptions?: unknown;
}

/** The app's own start page, where the host serves it. */
export const START_PAGE = 'https://localhost/zaveruvoz/index.html';

const isTarget = (action: HostMenuDefinition['action']): action is HostTarget =>
  typeof action === 'object' && action !== null;

/** Gives the host the app's menu, and gives it again whenever it changes. */
@Injectable({ providedIn: 'root' })
export class QuillonMenuService implements OnDestroy {
  private readonly bus = inject(QuillonEventBusService);
  private readonly logger = inject(LoggerService);
  private readonly texts = inject(ShownTexts);
  private readonly runningInQuillon = inject(runningInQuillon);
  private readonly entries = inject(MenuItemService);
  private readonly stopped = new Subject<void>();

  /**
   * Field initializers run in order, so this must stay below `entries` and `texts`. `startWith`
   * lets the first menu go out without waiting for the language's first value.
   */
  private readonly menu$ = combineLatest([
    this.entries.getEnabledMenuItemsByTag([AppKind.Quillon]),
    // the labels are in the user's language, which can change
    toObservable(this.texts.language).pipe(startWith(undefined)),
  ]).pipe(
    map(([definitions]) => this.buildQuillonMenu(definitions)),
    // the menu is plain data, made in the same order each time
    distinctUntilChanged((before, now) => JSON.stringify(before) === JSON.stringify(now)),
  );

  init(): void {
    if (!this.runningInQuillon) return;
    this.bus
      .fromMessage(QuillonMessageType.GetMenuItems)
      .pipe(
        switchMap(({ recipientID }) => {
          this.logger.info('[QuillonMenuService] Received menu item request');
          // A new request makes `switchMap` drop the previous one's stream, so later changes go to
          // the newest recipient. The new subscription compares from scratch, so this recipient
          // gets the full menu even if nothing has changed.
          return this.menu$.pipe(map((menuItems) => ({ recipientID, menuItems })));
        }),
        takeUntil(this.stopped),
      )
      .subscribe(({ recipientID, menuItems }) => {
        this.logger.info(`[QuillonMenuService] Menu items updated: ${JSON.stringify(menuItems)}`);
        const menu = { moduleID: QuillonProductId.Halvo, moduleName: 'Orvo Halvo', menuItems };
        this.bus.postMessageWithoutResponse(QuillonMessageType.GetMenuItemsResponse, recipientID, menu);
      });
  }

  ngOnDestroy(): void {
    this.stopped.next();
    this.stopped.complete();
  }

  generateQuillonLink(id: string): string {
    // `HostNavigation` takes everything after `menuItemRedirect=` as the id, so nothing may follow
    // it here.
    return id ? `${START_PAGE}?menuItemRedirect=${id}` : START_PAGE;
  }

  buildQuillonMenu(definitions: Readonly<Record<string, HostMenuDefinition>>): HostMenuItem[] {
    const all = Object.values(definitions);
    // Items are made before they are nested, so a child may come ahead of its parent in the
    // definitions. The map and the parents' lists hold the same objects: a later change to an item
    // shows in both.
    const items = new Map(all.map((definition) => [definition.id, this.createQuillonMenuItem(definition)]));
    const children = all.filter(({ parentId }) => parentId !== undefined);
    children.forEach((child, index) => {
      const parent = items.get(child.parentId!);
      const item = items.get(child.id)!;
      // Say a top group holds group `g`, which holds just page `p`: the children are `g`, `p`. `g`
      // goes into the top group; at `p`, `before` is `g`, its parent with one child, so `g` takes
      // the type and url of `p` but keeps its own id and label. This needs `p` to follow `g`
      // directly among the children. A page right under a top group is listed normally, as that
      // group isn't among them.
      const before = children[index - 1];
      if (!parent) {
        // The child is left out of the menu, and the others go on.
        this.logger.error(`[QuillonMenuService] Could not find parent '${child.parentId}' for menu item '${child.id}'`);
      } else if (before?.id === child.parentId && before?.childIds?.length === 1) {
        // a group within a group that holds one page is that page
        parent.type = HostItemType.WebPage;
        parent.url = item.url;
      } else parent.menuItems?.push(item);
    });
    return all.filter(({ parentId }) => parentId === undefined).map(({ id }) => items.get(id)!);
  }

  createQuillonMenuItem(definition: HostMenuDefinition): HostMenuItem {
    const { id, isParent, action, label, icon, location, bottomToolbarOptions } = definition;
    // A target brings its own `spa`, which also prefixes the id below. Otherwise the app's own
    // prefix applies, and a group has no url, as there is no page to load for it.
    const { url, type, spa, showToolbar } = isTarget(action)
      ? action
      : {
          url: isParent ? undefined : this.generateQuillonLink(id),
          type: isParent ? HostItemType.MenuParent : HostItemType.WebPage,
          spa: QuillonProductId.Halvo,
          showToolbar: false,
        };
    return {
      id: `${spa}.${id}`,
      type,
      label: this.texts.of(label),
      menuItems: isParent ? [] : undefined,
      url,
      showToolbar,
      icon,
      location,
      bottomToolbarOptions: bottomToolbarOptions || undefined,
      spa,
    };
  }
}
