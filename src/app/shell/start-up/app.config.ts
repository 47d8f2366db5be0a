import {
  ApplicationConfig,
  EnvironmentProviders,
  Provider,
  inject,
  provideBrowserGlobalErrorListeners,
} from '@angular/core';
import { RouteReuseStrategy, provideRouter, withPreloading, withRouterConfig } from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { provideEffects } from '@ngrx/effects';
import { provideStore } from '@ngrx/store';
import { map } from 'rxjs';
import { AUTH_PAGES } from '../../auth/auth.pages';
import { AUTH_STORAGE, provideAuth } from '../../auth/provide-auth';
import { rootReducers } from '../../core/app-state';
import { RuntimeAppConfigModule } from '../../core/configuration/runtime-app-config.service';
import { provideEmployeeData } from '../../core/employee-data/employee-data.providers';
import { provideErrorReporting } from '../../core/errors/app-error-handler';
import { provideFeatureFlags } from '../../core/flags/feature-flags.providers';
import { featureFlagsStorage } from '../../core/flags/feature-flags.state';
import { provideGatewayHttp } from '../../core/http/gateway-http.providers';
import { provideRemoteLogger } from '../../core/logging/log-writer';
import { HAS_ROOM_FOR_DETAIL } from '../../core/navigation/detail-pane';
import { provideNavigation } from '../../core/navigation/navigation.providers';
import { pageGroups } from '../../core/pages/app-area';
import { HOME_BANNERS } from '../../core/pages/home-banner';
import { MENU_TABLES } from '../../core/pages/menu-entry';
import { NOTIFIED_PAGES } from '../../core/pages/notified-page';
import { PAGE_TABLES } from '../../core/pages/page-metadata';
import { DYNAMIC_PAGES, SEARCH_KEYWORD_PROVIDERS } from '../../core/pages/pages.service';
import { PERSON_ACTIONS, PERSON_LINKS, TEAM_LINKS } from '../../core/pages/person-links';
import { QUICKLINK_TABLES } from '../../core/pages/quick-link';
import { ReportedPages } from '../../core/pages/reported-pages';
import { runningInQuillon } from '../../core/session/session';
import { StorageSyncEffects } from '../../core/storage-sync/storage-sync.effects';
import { provideStorageSync, provideStoredPaths } from '../../core/storage-sync/storage-sync.meta-reducer';
import { provideTexts } from '../../core/text/text.providers';
import { MeridaneEmbeddedAppModule } from '../../embedded/meridane-embedded-app.module';
import { runsInHost } from '../../platform/host-mark';
import { provideOverlayFocus } from '../../ui-kit/overlay-focus/overlay-focus.service';
import { ResponsiveService } from '../../ui-kit/responsive/responsive.service';
import { CustomBrandingFacade } from '../branding/custom-branding.service';
import { provideCustomBranding } from '../branding/provide-custom-branding';
import { pageSlide } from '../frame/page-slide';
import { sheetSlide } from '../frame/sheet-slide';
import { provideHostMode } from '../host/provide-host-mode';
import { HAND_OVER_MENU, HAND_OVER_PAGES } from '../menu/hand-over';
import { SYSTEM_LINKS } from '../menu/system-links';
import { provideSupportModal } from '../settings/support-modal';
import { ToastEffects } from '../toasts/toast.effects';
import { AnalyticsAgentEffects } from './analytics-agent.effects';
import { AppEffects } from './app.effects';
import { routes } from './app.routes';
import { areas } from './areas';
import { DeviceLifeEffects } from './device/device-life.effects';
import { DiagnosticsEffects } from './diagnostics.effects';
import { FirstPage } from './first-page.service';
import { provideForgottenUser } from './forgotten-user';
import { LanguageEffects } from './language.effects';
import { LaterScriptsEffects } from './later-scripts.effects';
import { provideIonic } from './provide-ionic';
import { provideReportTargets } from './report-targets';
import { RootPagesPreloading } from './root-pages.preloading';
import { provideStandingTasks } from './standing-tasks';
import {
  onAppEmmAppConfigSettingsDetected,
  onAppIsReady,
  onAppLoadStorageFinished,
  onAppPlatformResume,
} from './start-up.streams';
import { START_UP_PAGES } from './start-up.pages';
import { provideSteadyState } from './steady-state';

const pageTables = [
  START_UP_PAGES,
  AUTH_PAGES,
  ...areas.flatMap(pageGroups).map(({ pages }) => pages),
  HAND_OVER_PAGES,
];
const menuTables = [...areas.map(({ menu = [] }) => menu), HAND_OVER_MENU, SYSTEM_LINKS];
const quicklinkTables = areas.map(({ quicklinks = [] }) => quicklinks);

/** The application on the given device abilities. */
export const appConfig = (platform: readonly (Provider | EnvironmentProviders)[]): ApplicationConfig => ({
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideErrorReporting(),
    ...platform,
    { provide: runningInQuillon, useFactory: runsInHost },
    provideHostMode(),

    RuntimeAppConfigModule.forRoot(),
    provideRemoteLogger(),
    provideReportTargets(),
    provideGatewayHttp(),
    provideTexts(),

    provideStore(rootReducers),
    provideStorageSync('orvo-halvo-varlen'),
    provideForgottenUser(),
    provideSteadyState(),
    // a user's own choices, which outlive the run
    provideStoredPaths({ persist: ['quicklinks.userPreferencesByEmployee', 'appReviews'] }),
    provideStoredPaths(featureFlagsStorage),
    provideStoredPaths(AUTH_STORAGE),
    provideFeatureFlags(),
    provideNavigation(),
    provideAuth({
      onAppLoadStorageFinished,
      onAppIsReady,
      onAppPlatformResume,
      onAppEmmAppConfigSettingsDetected,
      customBrandingDataAvailable: {
        useFactory: (branding: CustomBrandingFacade) => branding.getCustomBrandingLogo().pipe(map(Boolean)),
        deps: [CustomBrandingFacade],
      },
      customBrandingLogoData: {
        useFactory: (branding: CustomBrandingFacade) => branding.getCustomBrandingLogo(),
        deps: [CustomBrandingFacade],
      },
    }),
    provideCustomBranding(),
    provideSupportModal(),
    provideOverlayFocus(),
    provideEmployeeData(),
    provideEffects(
      AppEffects,
      AnalyticsAgentEffects,
      DeviceLifeEffects,
      DiagnosticsEffects,
      LanguageEffects,
      LaterScriptsEffects,
      StorageSyncEffects,
      ToastEffects,
    ),

    MeridaneEmbeddedAppModule.forRoot(() => inject(FirstPage).stands),
    provideStandingTasks(areas.flatMap(({ standingTasks = [] }) => standingTasks)),
    {
      provide: NOTIFIED_PAGES,
      useValue: Object.fromEntries(areas.flatMap(({ notifications = {} }) => Object.entries(notifications))),
    },

    // modals and popovers hand their data to inputs, as templates do
    provideIonic({
      mode: 'ios',
      useSetInputAPI: true,
      animated: !matchMedia('(prefers-reduced-motion: reduce)').matches,
      navAnimation: pageSlide,
      ...sheetSlide,
    }),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideRouter(
      routes,
      withPreloading(RootPagesPreloading),
      // where a page keeps the user, the browser's history stands again where it was
      withRouterConfig({ canceledNavigationResolution: 'computed' }),
    ),
    { provide: HAS_ROOM_FOR_DETAIL, useFactory: () => inject(ResponsiveService).hasRoomForDetail },
    pageTables.map((table) => ({ provide: PAGE_TABLES, useValue: table, multi: true })),
    menuTables.map((table) => ({ provide: MENU_TABLES, useValue: table, multi: true })),
    quicklinkTables.map((table) => ({ provide: QUICKLINK_TABLES, useValue: table, multi: true })),
    { provide: DYNAMIC_PAGES, useFactory: () => inject(ReportedPages).pages$ },
    {
      provide: SEARCH_KEYWORD_PROVIDERS,
      useValue: Object.assign({}, ...areas.map(({ keywordProviders }) => keywordProviders)) as object,
    },
    areas.map(({ texts, homeBanners = [], personLinks = [], personActions = [], teamLinks = [] }) => [
      { provide: HOME_BANNERS, useValue: homeBanners.map((banner) => ({ texts, ...banner })), multi: true },
      { provide: PERSON_LINKS, useValue: personLinks, multi: true },
      { provide: PERSON_ACTIONS, useValue: personActions, multi: true },
      { provide: TEAM_LINKS, useValue: teamLinks, multi: true },
    ]),
  ],
});
