import { Injector } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Observable, catchError, from, map, of, startWith, switchMap } from 'rxjs';
import { InboxPageItemActionComplete } from '../../../core/changes/inbox-item.actions';
import { ShownTexts } from '../../../core/text/shown-texts';
import { TextFiles } from '../../../core/text/text-files';
import { TavroTeamTimeOffService } from './tavro-team-api.service';

/** How many requests wait for the manager, for the row that leads to them. */
export const tavroTeamSmartLabel = (injector: Injector): Observable<string | null> =>
  // it stands on a page of another area
  from(injector.get(TextFiles).open('time')).pipe(
    // the page stays open beneath those on which they are decided
    switchMap(() => injector.get(Actions).pipe(ofType(InboxPageItemActionComplete), startWith(null))),
    switchMap(() =>
      injector
        .get(TavroTeamTimeOffService)
        .getPendingCounts()
        .pipe(
          map((counts) => counts.new + counts.modifiedPending + counts.cancelPending),
          // the next decision asks again
          catchError(() => of(0)),
        ),
    ),
    map((count) => (count ? injector.get(ShownTexts).translate('mobile.time.teamTimeOff.waiting', { count }) : null)),
  );
