import { Injector } from '@angular/core';
import { Observable, from, map, switchMap } from 'rxjs';
import { ShownTexts } from '../../../core/text/shown-texts';
import { TextFiles } from '../../../core/text/text-files';
import { TavroTeamTimeOffService } from './tavro-team-api.service';

/** How many requests wait for the manager, for the row that leads to them. */
export const tavroTeamSmartLabel = (injector: Injector): Observable<string | null> =>
  // it stands on a page of another area
  from(injector.get(TextFiles).open('time')).pipe(
    switchMap(() => injector.get(TavroTeamTimeOffService).getPendingCounts()),
    map((counts) => counts.new + counts.modifiedPending + counts.cancelPending),
    map((count) => (count ? injector.get(ShownTexts).translate('mobile.time.teamTimeOff.waiting', { count }) : null)),
  );
