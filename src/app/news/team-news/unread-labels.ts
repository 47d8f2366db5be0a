import { Injector } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, combineLatest, from, map, switchMap } from 'rxjs';
import { selectUnreadNewsCount, selectUnreadNewsCountLoading } from '../../core/news/team-news-unread';
import { SubLabel } from '../../core/pages/person-links';
import { ShownTexts } from '../../core/text/shown-texts';
import { TextFiles } from '../../core/text/text-files';

const NEW_ITEMS = 'mobile.talent.newItems';

/** Both rows stand on pages of another area, which has no texts of this one. */
function unread(injector: Injector, employeeId?: string): Observable<number | null> {
  const store = injector.get(Store);
  return from(injector.get(TextFiles).open('news')).pipe(
    switchMap(() =>
      combineLatest([
        store.select(selectUnreadNewsCountLoading(employeeId)),
        store.select(selectUnreadNewsCount(employeeId)),
      ]),
    ),
    map(([isLoading, count]) => (isLoading ? null : count)),
  );
}

/** On a person's hub: how much the manager hasn't read. */
export const resolveTeamNewsSubLabel: SubLabel = (injector, employeeId) =>
  unread(injector, employeeId).pipe(
    map((count) => (count === null ? null : { translationKey: NEW_ITEMS, params: { count } })),
  );

export const teamNewsSmartLabel = (injector: Injector): Observable<string | null> =>
  unread(injector).pipe(map((count) => (count ? injector.get(ShownTexts).translate(NEW_ITEMS, { count }) : null)));
