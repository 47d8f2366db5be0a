import { Injectable } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { EMPTY, Observable } from 'rxjs';

/** Marks the routes of a page that the start leads to. */
export const ROOT_PAGE = { isRootPage: true };

/**
 * Which root page comes first is known only after the restore; by then both are on their way. After a sign-in, which
 * leaves the page and starts the app anew, the home page is there already.
 */
@Injectable({ providedIn: 'root' })
export class RootPagesPreloading implements PreloadingStrategy {
  preload(route: Route, load: () => Observable<unknown>): Observable<unknown> {
    return route.data?.['isRootPage'] === true ? load() : EMPTY;
  }
}
