import { createFeatureSelector, createReducer, createSelector, on } from '@ngrx/store';
import { runsInHost } from '../../platform/host-mark';
import { WebViewPackageInfo } from '../../platform';
import {
  AppIsReady,
  AppNetworkStatusChange,
  AppPlatformReady,
  appShellActions,
  AppSetWebViewVersion,
  AppToggleDiagnosticMode,
  AppVersion,
} from './app.actions';
import { storageSyncActions } from './restore.actions';
import { createSupportCode } from './support-code';

/** Where the application stands in its start-up and in its life on the device. */
export interface AppState {
  readonly isReady: boolean;
  readonly isPlatformReady: boolean;
  readonly isNativeShell: boolean;
  readonly isDiagnosticMode: boolean;
  readonly isOffline: boolean;
  /** The storage sync writes only after this. */
  readonly stateRestored: boolean;
  readonly webViewVersion: WebViewPackageInfo | null;
  readonly version: AppVersion | null;
  readonly supportCode: string | null;
}

const initialState: AppState = {
  isReady: false,
  isPlatformReady: false,
  isNativeShell: false,
  isDiagnosticMode: false,
  isOffline: false,
  stateRestored: false,
  webViewVersion: null,
  version: null,
  // the host has one for all its web applications
  supportCode: runsInHost() ? null : createSupportCode(),
};

export const appReducer = createReducer(
  initialState,
  on(AppPlatformReady, (state, { payload }): AppState => ({
    ...state,
    isPlatformReady: true,
    isNativeShell: payload === 'native',
  })),
  on(storageSyncActions.restore, (state): AppState => ({ ...state, stateRestored: true })),
  on(AppIsReady, (state): AppState => ({ ...state, isReady: true })),
  on(AppSetWebViewVersion, (state, { payload }): AppState => ({ ...state, webViewVersion: payload })),
  on(appShellActions.versionRead, (state, { payload }): AppState => ({ ...state, version: payload })),
  on(AppToggleDiagnosticMode, (state): AppState => ({ ...state, isDiagnosticMode: !state.isDiagnosticMode })),
  on(AppNetworkStatusChange, (state, { online }): AppState => ({ ...state, isOffline: !online })),
);

const selectApp = createFeatureSelector<AppState>('app');
const field = <K extends keyof AppState>(name: K) => createSelector(selectApp, (app) => app[name]);

export const getAppIsReady = field('isReady');
export const getAppIsPlatformReady = field('isPlatformReady');
export const getAppIsNativeShell = field('isNativeShell');
export const getAppIsDiagnosticMode = field('isDiagnosticMode');
export const getAppIsOffline = field('isOffline');
export const getAppStateRestored = field('stateRestored');
export const getWebViewVersion = field('webViewVersion');
export const getVersion = field('version');
export const getSupportCode = field('supportCode');
