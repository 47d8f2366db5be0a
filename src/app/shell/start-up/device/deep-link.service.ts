import { Injectable, Injector, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import { switchMap, take } from 'rxjs';
import { AUTHN_CALLBACK_ROUTE, OAUTH_CALLBACK_ROUTE } from '../../../auth/auth.pages';
import { oidcCallbackOf } from '../../../auth/sign-in/authn-callback.effects';
import { AuthNCallback, AuthNDeepLinkCallback, OidcCodeReceived } from '../../../auth/sign-in/browser-sign-in.actions';
import { KnownSignIns } from '../../../auth/sign-in/known-sign-ins.service';
import { AppIsReady } from '../../../core/app-state';
import { LoggerService } from '../../../core/logging/logger.service';
import { DeepLinkHandler } from '../../../core/pages/app-area';
import { DeepLinks } from '../../../platform';
import { areas } from '../areas';
import { parseDeepLink } from './deep-link-address';

/** An area's links cost nothing until one comes. */
const loadedLater = ([path, load]: [string, () => Promise<DeepLinkHandler>]): [string, DeepLinkHandler] => [
  path,
  async (queryParams, injector) => (await load())(queryParams, injector),
];

/** Opens the place in the app that an address of the app names. */
@Injectable({ providedIn: 'root' })
export class DeepLinkService {
  private readonly actions$ = inject(Actions);
  private readonly injector = inject(Injector);
  private readonly links = inject(DeepLinks);
  private readonly logger = inject(LoggerService);
  private readonly signIns = inject(KnownSignIns);
  private readonly store = inject(Store);

  /** By path. */
  readonly deeplinkRoutes: Readonly<Record<string, DeepLinkHandler>> = {
    [OAUTH_CALLBACK_ROUTE]: (query) => this.answerSignIn(OidcCodeReceived({ payload: oidcCallbackOf(query) })),
    [AUTHN_CALLBACK_ROUTE]: (query) => this.answerSignIn(AuthNDeepLinkCallback({ payload: oidcCallbackOf(query) })),
    ...Object.fromEntries(areas.flatMap(({ deepLinks = {} }) => Object.entries(deepLinks).map(loadedLater))),
  };

  /** The link that started the app waits until the first root page is chosen; later ones are followed at once. */
  follow(): void {
    this.actions$
      .pipe(
        ofType(AppIsReady),
        take(1),
        switchMap(() => this.links.opened),
      )
      .subscribe((url) => this.open(url));
  }

  /** Any website can open such a link: one that answers no sign-in of this device changes nothing. */
  private async answerSignIn(answer: Action & { readonly payload: AuthNCallback }): Promise<void> {
    if (await this.signIns.isOwn(answer.payload.state)) this.store.dispatch(answer);
    else this.logger.warn('DeepLinkService: nobody here waits for this answer to a sign-in.');
  }

  private open(url: string): void {
    const { path, queryParams } = parseDeepLink(url);
    const handler = Object.hasOwn(this.deeplinkRoutes, path) ? this.deeplinkRoutes[path] : undefined;
    if (!handler) {
      this.logger.warn(`Got a deeplink that didn't match ${url}`);
      return;
    }
    this.logger.info(`Successfully matched deeplink ${url}`);
    handler(queryParams, this.injector);
  }
}
