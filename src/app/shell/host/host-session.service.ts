import { Injectable, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store, createSelector } from '@ngrx/store';
import { Observable, concatMap, distinctUntilChanged, filter, firstValueFrom, map, merge } from 'rxjs';
import { authActions } from '../../auth/session/auth.actions';
import { selectTokens } from '../../auth/session/auth.selectors';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { featureFlagsFeature } from '../../core/flags/feature-flags.state';
import { LoggerService } from '../../core/logging/logger.service';
import { QuillonDataService } from '../../core/quillon/quillon-data.service';
import { DataKeys, QuillonProductId } from '../../platform/quillon';
import { FirstPage } from '../start-up/first-page.service';

type Write = () => Promise<void>;

/** Before the user's own flags there is nothing to keep. */
const selectFlagsOfUser = createSelector(
  featureFlagsFeature.selectPostloginLoaded,
  featureFlagsFeature.selectValues,
  (areLoaded, values) => (areLoaded ? values : null),
);

/**
 * Tells the host application what becomes of the user's rights and language: the next start, and its other parts, go by
 * that. The tokens reach it with what is stored (`StateStorage`).
 */
@Injectable({ providedIn: 'root' })
export class HostSession {
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);
  private readonly data = inject(QuillonDataService);
  private readonly logger = inject(LoggerService);
  private readonly flags = inject(FeatureFlagsService);
  private readonly firstPage = inject(FirstPage);

  start(): void {
    merge(this.rights(), this.language())
      .pipe(
        // concatMap: the newest must be the last one written
        concatMap((write) =>
          write().catch((error: unknown) => this.logger.error('HostSession: the host kept nothing.', { error })),
        ),
      )
      .subscribe();
    void this.refreshRights();
  }

  private rights(): Observable<Write> {
    return this.store.select(selectFlagsOfUser).pipe(
      filter((values) => values !== null),
      distinctUntilChanged((before, now) => JSON.stringify(before) === JSON.stringify(now)),
      map((values) => () => this.data.setUserData(DataKeys.HALVO.featureFlags, values)),
    );
  }

  /** The host's other parts speak it, too, and keep more in the same record. */
  private language(): Observable<Write> {
    return this.actions$.pipe(
      ofType(authActions.languageChosen),
      map(({ payload: { isoCultureCode, legacyPellixLanguageCode } }) => async () => {
        const known = (await this.data.getUserData<Record<string, object>>(DataKeys.COMMON.i18n)) ?? {};
        const halvo = { ...known[QuillonProductId.Halvo], legacyPellixLanguageCode };
        await this.data.setUserData(DataKeys.COMMON.i18n, { ...known, isoCultureCode, halvo });
      }),
    );
  }

  /** The host's are those of the last run: they hold for the first page only. */
  private async refreshRights(): Promise<void> {
    await this.firstPage.stands;
    if (await firstValueFrom(this.store.select(selectTokens))) {
      this.flags.loadPostLoginFeatureFlags().subscribe({ error: () => undefined });
    }
  }
}
