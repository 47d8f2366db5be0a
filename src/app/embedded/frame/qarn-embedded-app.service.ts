/*
 * Asks the workforce application for its menu, hands that to the navigation service and turns off
 * the flags of features the menu lacks. The capabilities of the frame choose between the whole
 * menu tree and the older flat list; both end as legacy items and go through the same flag step.
 * One map remembers what the flags were before, so that a later menu can restore them, and
 * `forget` empties it at logout.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, combineLatest, map, switchMap, take, tap } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { LoggerService } from '../../core/logging/logger.service';
import { LegacyMenuItem, QarnMenuNode } from '../navigation/embedded-features';
import { QarnNavigationService } from '../navigation/qarn-navigation.service';
import { QarnCapability } from './protocol';
import { QarnIframeMessagingService } from './qarn-iframe-messaging.service';

/** Entries of the older menu that a company can leave to the app's own pages. */
const LEFT_OUT_BY: Readonly<Record<string, string>> = {
  timestamp: flag.QARN_LEGACY_KOVR_DISABLE_PUNCH,
  'one-click-time-off': flag.QARN_LEGACY_KOVR_DISABLE_TIME_OFF,
  MYTIMECARD: flag.QARN_LEGACY_KOVR_DISABLE_TIMECARD,
  'MY CALENDAR': flag.QARN_LEGACY_KOVR_DISABLE_CALENDAR,
};

/**
 * Anything but an array counts as an empty menu, which then switches off each known feature that
 * has a flag. The elements themselves are not checked.
 */
const listIn = <T>(result: unknown): readonly T[] => (Array.isArray(result) ? (result as T[]) : []);

/** Learns from the workforce application what it offers this user, and offers no more than that. */
@Injectable({ providedIn: 'root' })
export class QarnEmbeddedAppService {
  private readonly messaging = inject(QarnIframeMessagingService);
  private readonly navigation = inject(QarnNavigationService);
  private readonly flags = inject(FeatureFlagsService);
  private readonly logger = inject(LoggerService);
  /** What was on before a menu without it came. */
  private readonly switchedOff = new Map<string, boolean>();

  /**
   * The request goes out with the call itself, but navigation and flags change only if the result
   * is subscribed to.
   */
  initializeMenuItems(
    frame: Window | null,
    origin: string,
    capabilities: ReadonlySet<string>,
  ): Observable<readonly LegacyMenuItem[]> {
    const items$ = capabilities.has(QarnCapability.GetAllMenuItems)
      ? this.allMenuItems(frame, origin)
      : this.legacyMenuItems(frame, origin);
    return items$.pipe(tap((items) => this.disableUnavailableFeatures(items)));
  }

  /** A group gives only what is in it. */
  convertToLegacyMenuItems(nodes: readonly QarnMenuNode[]): LegacyMenuItem[] {
    // Goes depth first, so an entry with an address stands before what is below it. A group
    // without `uri` that holds one entry with uri '/b' gives that entry alone, with url '/b'.
    return nodes.flatMap(({ symbolicId: id, text: name, uri, menu }) => [
      ...(uri ? [{ id, name, embeddable: true, url: uri }] : []),
      ...this.convertToLegacyMenuItems(menu ?? []),
    ]);
  }

  disableUnavailableFeatures(entries: readonly LegacyMenuItem[]): void {
    // Flag keys of the known features that are, or are not, among the entries. Features without a
    // flag drop out.
    const flagsOf = (isListed: boolean): readonly string[] =>
      this.navigation
        .getAllFeatureIds()
        .filter((id) => entries.some((entry) => entry.id === id) === isListed)
        .map((id) => this.navigation.getFeatureFlagKeyForFeature(id))
        .filter((key) => key !== undefined);
    const missing = flagsOf(false);
    // a later menu gives back what an earlier one took
    const back = flagsOf(true).filter((id) => this.switchedOff.has(id));
    // Has to be read before the loop below deletes the entries. A flag that was off before stays
    // off: with A noted as true and B as false, a menu that lists both again turns on A alone.
    const restored = back.map((id) => ({ id, value: this.switchedOff.get(id) === true }));
    for (const id of back) this.switchedOff.delete(id);
    // The present values must be noted before setFeatureFlags below turns them off.
    this.flags
      .getEnabledFlags(missing)
      .pipe(take(1))
      .subscribe((enabled) => {
        // The first note wins. A second menu without the same feature finds the flag already off,
        // and would otherwise replace true with false, so that it could never be restored.
        for (const id of missing) if (!this.switchedOff.has(id)) this.switchedOff.set(id, enabled.includes(id));
      });
    const changes = [...missing.map((id) => ({ id, value: false })), ...restored];
    if (changes.length > 0) this.flags.setFeatureFlags(changes);
  }

  /** The flags of the next user are their own. */
  forget(): void {
    this.switchedOff.clear();
    this.navigation.forgetMenuItems();
  }

  private allMenuItems(frame: Window | null, origin: string): Observable<readonly LegacyMenuItem[]> {
    return this.messaging.getAllMenuItems(frame, origin).pipe(
      map(({ result }) => {
        const tree = listIn<QarnMenuNode>(result);
        this.logger.info('[kovr] QarnEmbeddedAppService.initializeMenuItems: Received all menu items', {
          context: { result },
        });
        // Navigation gets the tree with its groups, the caller the flattened list.
        this.navigation.initializeMenuItems(tree);
        return this.convertToLegacyMenuItems(tree);
      }),
    );
  }

  private legacyMenuItems(frame: Window | null, origin: string): Observable<readonly LegacyMenuItem[]> {
    // One place for each entry of LEFT_OUT_BY: its id where the flag is on, else null. With only
    // the first flag on, this gives ['timestamp', null, null, null].
    const leftOut$ = combineLatest(
      Object.entries(LEFT_OUT_BY).map(([id, key]) => this.flags.isOn(key).pipe(map((isOn) => (isOn ? id : null)))),
    );
    // The flags are read once, when the menu has come; a change after that leaves this menu as it
    // is.
    return this.messaging.getMenuItems(frame, origin).pipe(
      tap(({ result }) =>
        this.logger.info('QarnEmbeddedAppService.initializeMenuItems: Received menu items', { context: { result } }),
      ),
      switchMap(({ result }) =>
        leftOut$.pipe(
          take(1),
          map((leftOut) => {
            const items = listIn<LegacyMenuItem>(result);
            // What is removed here also counts as missing in disableUnavailableFeatures.
            const kept = items.filter(({ id }) => !leftOut.includes(id));
            if (kept.length < items.length) {
              this.logger.info(
                'QarnEmbeddedAppService.initializeMenuItems: redacted menu items based on feature flag overrides',
                { context: { kept } },
              );
            }
            this.navigation.initializeLegacyMenuItems(kept);
            return kept;
          }),
        ),
      ),
    );
  }
}
