import { Injectable, computed, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { distinctUntilChanged, filter, firstValueFrom, skipWhile } from 'rxjs';
import { getAppIsReady } from '../../core/app-state';
import { LoggerService } from '../../core/logging/logger.service';
import { PagesService } from '../../core/pages/pages.service';
import { QuillonDataService } from '../../core/quillon/quillon-data.service';
import { QuillonPersistService } from '../../core/quillon/quillon-persist.service';
import { AuthDataService } from '../../core/session/session';
import { ShownTexts } from '../../core/text/shown-texts';
import { ADD_TILE, Quicklink } from '../home/quicklink';
import { QuicklinksListService } from '../home/quicklinks-list.service';
import { START_PAGE } from './quillon-menu.service';

const SHORTCUTS_KEY = 'halvo.shortcuts';

const textOf = (error: unknown): string =>
  error instanceof Error ? error.message : ((error as { readonly msg?: string } | null)?.msg ?? String(error));

/** Offers the tiles of the home page to the host application, which shows them as shortcuts of its own. */
@Injectable({ providedIn: 'root' })
export class HostShortcutsSync {
  private readonly list = inject(QuicklinksListService);
  private readonly data = inject(QuillonDataService);
  private readonly persist = inject(QuillonPersistService);
  private readonly pages = inject(PagesService);
  private readonly texts = inject(ShownTexts);
  private readonly logger = inject(LoggerService);

  private readonly isLoggedIn = toSignal(inject(AuthDataService).getIsLoggedIn(), { initialValue: false });
  private readonly availableQuicklinks = toSignal(this.list.getAvailableQuicklinks(), { initialValue: [] });
  private readonly isReady = inject(Store).selectSignal(getAppIsReady);
  private readonly shortcuts$ = toObservable(
    computed(() =>
      this.availableQuicklinks()
        // some pages need no flag
        .filter(({ id }) => this.isReady() && this.isLoggedIn() && this.isQuillonShortcut(id))
        .map(({ id, translationKey, pageId = '' }) => ({
          id,
          label: this.texts.translate(translationKey),
          // the host can load it, or send it back as a request to go there
          url: `${START_PAGE}?pageRedirect=true&inPageRedirect=${encodeURIComponent(this.pages.getRoute(pageId) ?? '')}`,
        })),
    ),
  );

  start(): void {
    this.shortcuts$
      .pipe(
        // Before the user is known there are none. Once nobody is signed in, also where the host itself has ended the
        // session, it must not offer the last user's any more.
        skipWhile((shortcuts) => shortcuts.length === 0 && (!this.isReady() || this.isLoggedIn())),
        filter((shortcuts) => shortcuts.every(({ label }) => label)),
        distinctUntilChanged((before, now) => JSON.stringify(before) === JSON.stringify(now)),
      )
      .subscribe((shortcuts) => this.upsertUserData(shortcuts));
  }

  isQuillonShortcut(id: string): boolean {
    return id !== ADD_TILE.id;
  }

  async getHalvoShorcuts(): Promise<readonly Quicklink[]> {
    const links = await firstValueFrom(this.list.getAvailableQuicklinks());
    return links.filter(({ id }) => this.isQuillonShortcut(id));
  }

  async getHalvoShortcutById(id: string): Promise<Quicklink | undefined> {
    return (await this.getHalvoShorcuts()).find((link) => link.id === id);
  }

  upsertUserData(values: unknown): void {
    this.data.setUserData(SHORTCUTS_KEY, { loadedOn: Date.now(), values }).catch((error: unknown) => {
      this.logger.error(`error in setUserData ${textOf(error)}`);
      this.persist.handleFatalError(`fatal error set halvo shortcuts ${textOf(error)}`);
    });
  }
}
