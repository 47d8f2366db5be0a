import { Injector } from '@angular/core';
import { map, of, switchMap } from 'rxjs';
import { ReportedPages } from '../core/pages/reported-pages';
import { runningInQuillon } from '../core/session/session';
import { QarnIframeService } from './frame/qarn-iframe.service';
import { QarnNavigationService } from './navigation/qarn-navigation.service';

/** Signs the user in there, and brings what that application reports into the menu and the search. */
export function startEmbeddedApp(injector: Injector): void {
  const navigation = injector.get(QarnNavigationService);
  const reported = injector.get(ReportedPages);
  if (injector.get(runningInQuillon)) {
    // there it is a neighbour, which the host signs in
    navigation.setMeridaneMenuList().subscribe({
      next: (pages) => reported.pages$.next(pages),
      error: () => undefined,
    });
    return;
  }
  navigation.getSharedPages().subscribe((pages) => reported.pages$.next(pages));
  navigation.qarnMenuItems$
    .pipe(
      switchMap((tree) => {
        if (!tree) return of([]);
        // a group that opens nothing would be a dead row
        const groups = tree.filter(({ menu }) => menu?.some(({ uri }) => !!uri));
        const ids = new Set(groups.map(({ symbolicId }) => `qarn-${symbolicId}`));
        return navigation
          .getAllQarnMenuItems()
          .pipe(map((rows) => rows.filter(({ id, uri }) => uri !== undefined || ids.has(id))));
      }),
    )
    .subscribe((rows) => reported.menuItems$.next(rows));
  injector.get(QarnIframeService).initialize();
}
