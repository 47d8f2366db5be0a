import { Injectable } from '@angular/core';
import { NEVER, Observable } from 'rxjs';
import { NavigationOptions, RedirectTarget } from './navigation.model';

/** Features open pages by page id and never build addresses themselves. */
@Injectable({ providedIn: 'root' })
export class NavigationService {
  /** Set by the host-navigation handler: the next in-page navigation sends no report of its own. */
  shouldBlockSendNavComplete = false;

  forward(_pageId: string, _options?: NavigationOptions): void {}
  back(): void {}
  home(): void {}
  setRootPage(_pageId: string, _options?: NavigationOptions): void {}
  replaceQueryParams(_queryParams: NavigationOptions['queryParams'], _routed = true): void {}
  popToRoot(): void {}
  popToLogin(): void {}
  popToLoginRedirect(_target: RedirectTarget): void {}
  onPagePushed(): Observable<string> {
    return NEVER;
  }
}
