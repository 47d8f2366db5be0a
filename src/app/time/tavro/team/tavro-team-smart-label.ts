import { Injector } from '@angular/core';
import { Observable, map } from 'rxjs';
import { ShownTexts } from '../../../core/text/shown-texts';
import { TavroTeamTimeOffService } from './tavro-team-api.service';

/** How many requests wait for the manager, for the row that leads to them. */
export const tavroTeamSmartLabel = (injector: Injector): Observable<string | null> =>
  injector
    .get(TavroTeamTimeOffService)
    .getPendingCounts()
    .pipe(
      map((counts) => counts.new + counts.modifiedPending + counts.cancelPending),
      map((count) => (count ? injector.get(ShownTexts).translate('mobile.time.teamTimeOff.waiting', { count }) : null)),
    );
