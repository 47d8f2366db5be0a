/*
 * Keeps the menu that the workforce application reports and derives rows, search entries, names
 * and addresses from it. A report comes in through initializeMenuItems, which fills a flat map and
 * the features' own subjects before qarnMenuItems$ emits; readers wait for that stream, where null
 * means that nothing is reported yet. forgetMenuItems returns all three to that state. For opening
 * there are three ways: the embedded page, the native app and the system browser, and openAppLink
 * chooses by what detectMeridaneApp has found out.
 */
import { DOCUMENT, Injectable, inject } from '@angular/core';
import {
  BehaviorSubject,
  Observable,
  catchError,
  combineLatest,
  defer,
  distinctUntilChanged,
  filter,
  first,
  map,
  of,
  shareReplay,
  switchMap,
  take,
} from 'rxjs';
import { UrlOpenerService } from '../../core/browser/url-opener.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { LoggerService } from '../../core/logging/logger.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PageMetadata } from '../../core/pages/page-metadata';
import { ReportedMenuItem } from '../../core/pages/reported-pages';
import { QuillonPersistService } from '../../core/quillon/quillon-persist.service';
import { LocalizedString } from '../../core/text/localized-string';
import { AppLifecycle, DeviceInformation, InstalledApps } from '../../platform';
import { HALVO_SENDER, HostWindow, QuillonCommon, QuillonProductId } from '../../platform/quillon';
import { runsInNativeShell } from '../../platform/provide-platform';
import { EMBEDDED_SETTINGS } from '../embedded-settings';
import { QARN_APP_CONTAINER_PAGE, WEB_SIGN_ON_FLAGS } from '../embedded.pages';
import { EmbeddedFeature, LegacyMenuItem, QarnMenuNode, embeddedFeaturesTable } from './embedded-features';
import { menuLeaves, menuRows } from './qarn-menu';
import { QarnUrlProvider } from './qarn-url-provider';

const NAME = 'QARN Navigation Service';
const PRODUCT_NAME = 'Orvo Meridane';
const TIME_DASHBOARD = 'dashboard';
/** How the host marks the entries of the workforce application in its menu. */
const HOST_PREFIX = 'mrdn.';

interface HostMenuEntry {
  readonly id: string;
  readonly label?: string;
  readonly url?: string;
  readonly type?: string;
}

/** Knows what the workforce application offers, and opens it: in a frame, in its native app or in the browser. */
@Injectable({ providedIn: 'root' })
export class QarnNavigationService {
  /**
   * Optional, since not every app that uses this service provides it: the methods that need an
   * address then log and return.
   */
  private readonly urls = inject(QarnUrlProvider, { optional: true });
  private readonly flags = inject(FeatureFlagsService);
  private readonly opener = inject(UrlOpenerService);
  private readonly logger = inject(LoggerService);
  private readonly navigation = inject(NavigationService);
  private readonly lifecycle = inject(AppLifecycle);
  private readonly device = inject(DeviceInformation);
  private readonly installed = inject(InstalledApps);
  private readonly persist = inject(QuillonPersistService);
  private readonly window = inject(DOCUMENT).defaultView as HostWindow;

  readonly embeddedFeatures: Readonly<Record<string, EmbeddedFeature>> = embeddedFeaturesTable();
  /**
   * The way back from the other application's id to the name used here, such as from timestamp to
   * punch.
   */
  private readonly featureNameMap = new Map(Object.entries(this.embeddedFeatures).map(([name, { id }]) => [id, name]));
  /**
   * Groups and their children side by side, by symbolic id. Where an id occurs twice, the node
   * registered last stays.
   */
  private readonly qarnMenuItemsMap = new Map<string, QarnMenuNode>();
  /**
   * Null and an empty list differ: the empty list is a report, too, and releases those who wait
   * for one.
   */
  readonly qarnMenuItems$ = new BehaviorSubject<readonly QarnMenuNode[] | null>(null);
  readonly qarnMenuItemsInitialized$ = this.qarnMenuItems$.pipe(
    map((items) => items !== null),
    distinctUntilChanged(),
  );
  /**
   * False until the detection has an answer, and for good outside the native shell.
   */
  private readonly hasMeridaneApp$ = new BehaviorSubject(false);
  /**
   * Either is enough: the flag of the company or the installed app.
   */
  private readonly canDeeplink$ = combineLatest([
    this.flags.isOn(flag.QARN_TENANT_HAS_EMBEDDED_APP),
    this.hasMeridaneApp$,
  ]).pipe(
    map((ways) => ways.some(Boolean)),
    distinctUntilChanged(),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  constructor() {
    // The plug-ins are asked only once the platform says that it is ready.
    void this.lifecycle.ready().then(() => this.detectMeridaneApp());
  }

  async detectMeridaneApp(): Promise<void> {
    if (!runsInNativeShell()) return;
    const { platform } = await this.device.details();
    // The installed app is looked up by its URL scheme on iOS and by its package name on Android.
    // On another platform there is no id, and the value stays as it is.
    const id = { ios: EMBEDDED_SETTINGS.meridaneScheme, android: EMBEDDED_SETTINGS.meridanePackage }[platform ?? ''];
    if (id) this.hasMeridaneApp$.next(await this.installed.has(id));
  }
  hasMeridaneApp(): Observable<boolean> {
    return this.hasMeridaneApp$;
  }
  canDeeplink(): Observable<boolean> {
    return this.canDeeplink$;
  }

  openWebUrl(): void {
    if (!this.urls) {
      this.logger.debug(
        `${NAME}: openWebUrl() Called without a QarnUrlProvider, most likely executed on the wrong app.`,
      );
      return;
    }
    // signOnUrls emits once and completes, so the subscription ends by itself and a later change
    // of address opens no second page.
    this.signOnUrls(this.urls).subscribe(([url, isDemo]) => {
      // An empty address counts as none. The demo server steps in only where the flag for hidden
      // features is on.
      const target = url || (isDemo ? EMBEDDED_SETTINGS.demoServerUrl : undefined);
      if (target) this.opener.openInSystemBrowser(target);
      else this.logger.error(`${NAME}: Could not open Workforce Meridane, no QARN SSO Inititaion Url found.`);
    });
  }

  openAppLink(destination: string): void {
    if (!this.urls) {
      this.logger.error(
        `${NAME}: openAppLink('${destination}') Called without a QarnUrlProvider, most likely executed on the wrong app.`,
      );
      return;
    }
    this.signOnUrls(this.urls).subscribe(([url, isDemo]) => {
      // Reads what the detection has found so far: a call before it has finished goes to the web.
      if (!this.hasMeridaneApp$.value) {
        this.logger.info(`${NAME}: openAppLink detected no meridane app, falling back to web destination.`);
        this.openWebUrl();
      } else if (url) {
        this.logger.info(`${NAME}: openAppLink launching meridane app.`);
        this.opener.openInSystemBrowser(constructAppLink(url, destination));
      } else if (isDemo) {
        this.logger.info(`${NAME}: openAppLink found no QARN SSO URL, falling back to DEMO mode.`);
        this.opener.openInSystemBrowser(constructAppLink(EMBEDDED_SETTINGS.demoServerUrl, destination));
      }
    });
  }
  openTimeDashboard(): void {
    this.openAppLink(TIME_DASHBOARD);
  }

  /** The whole menu, as the workforce application has just told it. */
  initializeMenuItems(tree: readonly QarnMenuNode[]): void {
    // The map has to be filled before the stream emits, because subscribers look into it as soon
    // as they are told.
    for (const item of tree) this.registerMenuItem(item);
    this.qarnMenuItems$.next(tree);
  }
  /** The older one is a list without groups. */
  initializeLegacyMenuItems(items: readonly LegacyMenuItem[]): void {
    const menu = items.map(({ id, name, url }) => ({ symbolicId: id, text: name, uri: url }));
    // TILES is the group that menuRows dissolves, so the items of the plain list stand on the
    // first level without a heading.
    this.initializeMenuItems([{ symbolicId: 'TILES', text: '', menu }]);
  }
  /** Whoever signs in next may have another one. */
  forgetMenuItems(): void {
    // Null goes out last, when the map and the features are already empty. From then on new
    // readers wait for the next report.
    this.qarnMenuItemsMap.clear();
    for (const { menuItem$ } of Object.values(this.embeddedFeatures)) menuItem$.next(null);
    this.qarnMenuItems$.next(null);
  }

  registerMenuItem(item: QarnMenuNode): void {
    const { symbolicId: id, text: name, uri, menu } = item;
    this.qarnMenuItemsMap.set(id, item);
    // Only ids from the table of features have a subject to tell. A node without an address gets
    // an empty one, which getEmbeddedUrl passes over.
    this.featureOf(id)?.menuItem$.next({ id, name, embeddable: true, url: uri ?? '' });
    // Goes down through all levels, so that a page deep in the menu can be found by its id,
    // although menuRows shows only two levels.
    for (const child of menu ?? []) this.registerMenuItem(child);
  }

  /**
   * Emits nothing before the first report. With level 0 a group stands on 0 and its children on 1,
   * while those of TILES stand on 0 themselves.
   */
  getAllQarnMenuItems(level = 0): Observable<readonly ReportedMenuItem[]> {
    return this.qarnMenuItems$.pipe(
      filter((tree) => tree !== null),
      map((tree) => menuRows(tree, level, (id) => this.openEmbeddedFeature(id))),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
  }
  convertQarnMenuItemsToHalvoMenuItems(
    items: readonly QarnMenuNode[] | null | undefined,
    level = 0,
  ): Observable<readonly ReportedMenuItem[]> {
    return of(menuLeaves(items, level, (id) => this.openEmbeddedFeature(id)));
  }

  /** By its name in this app, or by its id in the other. */
  getEmbeddedFeatureName(name: string): Observable<string> {
    // A name of this app, such as punch, waits until its own node is reported. Any other waits for
    // the first report only and falls back to the product's name when the map doesn't have it.
    const feature = this.ownFeature(name);
    if (feature)
      return feature.menuItem$.pipe(
        first(Boolean),
        map((item) => item.name),
      );
    return this.whenReported().pipe(map(() => this.qarnMenuItemsMap.get(name)?.text ?? PRODUCT_NAME));
  }
  /** What to call it as long as nobody has told. */
  getDefaultLabel(name: string): LocalizedString {
    // Accepts both kinds of name: punch and timestamp lead to the same label.
    return (this.ownFeature(name) ?? this.featureOf(name))?.defaultLabel ?? { value: PRODUCT_NAME };
  }

  /**
   * Starts with false and follows each report. Without its node punch depends on its flag once a
   * menu is there, while controlCenter, which has no flag, stays false.
   */
  isSupportedEmbeddedFeature(name: string): Observable<boolean> {
    const feature = this.ownFeature(name);
    return this.qarnMenuItemsInitialized$.pipe(
      switchMap((isReported) => {
        // Here the map alone decides, and no flag is asked.
        if (!feature) return of(isReported && this.qarnMenuItemsMap.has(name));
        return feature.menuItem$.pipe(
          switchMap((item) => {
            if (item) return of(true);
            // a feature without a flag is there only when it is reported
            return isReported && feature.featureFlagKey ? this.flags.isOn(feature.featureFlagKey) : of(false);
          }),
        );
      }),
      distinctUntilChanged(),
    );
  }
  /**
   * Called with ids of the other application: timestamp is no name of this app, so it counts only
   * when it has been reported.
   */
  isKOVRFeatureEnabled(symbolicId: string): Observable<boolean> {
    return this.isSupportedEmbeddedFeature(symbolicId);
  }

  /** Where the workforce application shows the feature; one that it doesn't know leads to its start page. */
  getEmbeddedUrl(name: string): Observable<string> {
    // Uses || and not ??, so that an empty address also falls through to the next choice and in
    // the end to the start page.
    return this.whenReported().pipe(
      map(() => this.ownFeature(name)?.menuItem$.value?.url || this.qarnMenuItemsMap.get(name)?.uri || '/'),
    );
  }

  /**
   * The menu rows and the search entries both end here; the page receives the id as featureName.
   */
  openEmbeddedFeature(symbolicId: string): void {
    this.navigation.forward(QARN_APP_CONTAINER_PAGE, { params: { featureName: symbolicId } });
  }

  shouldShowWebQuicklink(): Observable<boolean> {
    // The link to the web is for users with a sign-on flag who have neither the embedded
    // application nor the native one.
    return combineLatest([this.flags.hasAny(WEB_SIGN_ON_FLAGS), this.canDeeplink$]).pipe(
      map(([isUser, canDeeplink]) => isUser && !canDeeplink),
      distinctUntilChanged(),
    );
  }

  /**
   * Comes from the fixed table, whether or not the features have been reported.
   */
  getAllFeatureIds(): readonly string[] {
    return Object.values(this.embeddedFeatures).map(({ id }) => id);
  }
  /**
   * Takes the other application's id: MYTIMECARD has a flag, CONTROL_CENTER gives undefined.
   */
  getFeatureFlagKeyForFeature(symbolicId: string): string | undefined {
    return this.featureOf(symbolicId)?.featureFlagKey;
  }

  /** Entries for the search. */
  generateSharedQARNMenuList(items: readonly QarnMenuNode[]): PageMetadata[] {
    // Groups without an address are left out. CURRENT SCHEDULE becomes the id QarnCURRENTSCHEDULE,
    // but its route keeps the symbolic id unchanged.
    return items
      .filter(({ uri }) => !!uri)
      .map(({ symbolicId, text }) => ({
        id: `Qarn${symbolicId.replace(/[_ ]/g, '')}`,
        route: `qarn/${symbolicId}`,
        label: { value: text },
        searchKeywords: [{ value: text }],
        isEnabled$Fn: () => this.isKOVRFeatureEnabled(symbolicId),
        navAction: () => this.openEmbeddedFeature(symbolicId),
        featureFlags: {},
        icon: undefined,
        searchable: true,
      }));
  }
  /** Every entry that has been reported, whatever group it stands in. */
  getSharedPages(): Observable<readonly PageMetadata[] | null> {
    // Stays null until there is a report, so a caller can tell that from a menu without pages.
    return this.qarnMenuItems$.pipe(
      map((tree) => tree && this.generateSharedQARNMenuList([...this.qarnMenuItemsMap.values()])),
    );
  }

  /** Inside the host the workforce application is a neighbour, whose entries the host keeps. */
  setMeridaneMenuList(): Observable<readonly PageMetadata[]> {
    // Only the first tenant counts. If it doesn't have the product, the stream completes without a
    // value, which is not the same as an empty list.
    return this.persist.getCurrentTenant().pipe(
      take(1),
      filter(({ products }) => products.includes(QuillonProductId.Meridane)),
      switchMap(() =>
        defer(() => QuillonCommon.DATA.getUserData(this.window, HALVO_SENDER, { key: 'MENU_ITEMS' })).pipe(
          map(({ data }) => {
            // Without stored data the list is empty. If the request or the decoding fails,
            // catchError yields an empty list as well.
            const items = data?.value ? QuillonCommon.UTIL.b64DecodeJSON<HostMenuEntry[]>(data.value) : [];
            // The host's menu may hold entries of other products; the prefix picks out the ones
            // wanted here.
            return this.generateMeridaneMenuList(items.filter(({ id }) => id.startsWith(HOST_PREFIX)));
          }),
          catchError(() => of([])),
        ),
      ),
    );
  }
  private generateMeridaneMenuList(items: readonly HostMenuEntry[]): PageMetadata[] {
    // The ids keep the host's prefix, and a missing label becomes an empty text.
    return items.map((item) => ({
      id: item.id,
      route: `qarn/${item.id}`,
      label: { value: item.label ?? '' },
      searchKeywords: [{ value: item.label ?? '' }],
      featureFlags: {},
      isEnabled$Fn: () => of(true),
      searchable: true,
      navAction: () => {
        // The host gets its own entry back unchanged. A refusal is only logged, as navAction
        // doesn't hand the promise on.
        QuillonCommon.NAV.forward(this.window, HALVO_SENDER, item).catch((error: unknown) =>
          this.logger.warn(`${NAME}: the host opened no page.`, { context: { id: item.id, error } }),
        );
      },
    }));
  }

  /**
   * Waits until both answers are there and gives them once: the address, and whether the demo
   * server may stand in for it.
   */
  private signOnUrls(urls: QarnUrlProvider): Observable<[string | undefined, boolean]> {
    return combineLatest([urls.getQarnSsoInitiationUrl(), this.flags.isOn(flag.HIDDEN_FEATURES)]).pipe(take(1));
  }
  private ownFeature(name: string): EmbeddedFeature | undefined {
    // Checks for an own property, since a name like toString would otherwise find a method that
    // every object inherits.
    return Object.hasOwn(this.embeddedFeatures, name) ? this.embeddedFeatures[name] : undefined;
  }
  private featureOf(symbolicId: string): EmbeddedFeature | undefined {
    // An unknown id becomes the empty key, which the table doesn't have, so the result is
    // undefined.
    return this.embeddedFeatures[this.featureNameMap.get(symbolicId) ?? ''];
  }
  /**
   * Answers at once when a menu is already there, otherwise with the first report, and then
   * completes.
   */
  private whenReported(): Observable<boolean> {
    return this.qarnMenuItemsInitialized$.pipe(first(Boolean));
  }
}

/** Reaches the native application through the system browser. */
const constructAppLink = (server: string, destination: string): string =>
  `${EMBEDDED_SETTINGS.meridaneScheme}open?server=${encodeURIComponent(server)}&destination=${encodeURIComponent(destination)}`;
