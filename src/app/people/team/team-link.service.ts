import { Injectable, Injector, inject } from '@angular/core';
import { Observable, catchError, combineLatest, from, map, of, switchMap } from 'rxjs';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { LoggerService } from '../../core/logging/logger.service';
import { NavigationOptions } from '../../core/navigation/navigation.model';
import { PagesService } from '../../core/pages/pages.service';
import { TEAM_LINKS, TeamLink } from '../../core/pages/person-links';

/** What the areas offer to a manager for the whole team. */
@Injectable({ providedIn: 'root' })
export class TeamLinkService {
  private readonly pages = inject(PagesService);
  private readonly flags = inject(FeatureFlagsService);
  private readonly logger = inject(LoggerService);
  private readonly injector = inject(Injector);
  private readonly links = (inject(TEAM_LINKS, { optional: true }) ?? []).flat();

  getAvailableTeamLinks(): Observable<readonly TeamLink[]> {
    if (this.links.length === 0) return of([]);
    const areAvailable = this.links.map(({ id, featureFlags }) =>
      combineLatest([this.pages.isPageEnabled(id), this.flags.hasAny(featureFlags)]),
    );
    return combineLatest(areAvailable).pipe(
      map((available) => this.links.filter((_, at) => available[at]?.every(Boolean))),
    );
  }

  /** What waits there, in words; empty while nothing does. */
  getSmartLabel({ id, smartLabel }: TeamLink): Observable<string | null> {
    if (!smartLabel) return of(null);
    return from(smartLabel()).pipe(
      switchMap((resolve) => resolve(this.injector)),
      catchError((error: unknown) => {
        this.logger.warn(`TeamLinkService: no smart label for ${id}`, { error });
        return of(null);
      }),
    );
  }

  getTeamLinkOptions({ params }: TeamLink): Observable<NavigationOptions> {
    return of({ params });
  }
}
