import { Injector } from '@angular/core';
import { Observable, of, switchMap } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { tavroTeamSmartLabel } from '../../tavro/team/tavro-team-smart-label';

/** What waits in the product that counts it. */
export const teamSmartLabel = (injector: Injector): Observable<string | null> =>
  injector
    .get(FeatureFlagsService)
    .isOn(flag.TAVRO_TEAM_VIEW)
    .pipe(switchMap((hasTavro) => (hasTavro ? tavroTeamSmartLabel(injector) : of(null))));
