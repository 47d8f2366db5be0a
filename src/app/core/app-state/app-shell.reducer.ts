import { createFeature, createReducer, on } from '@ngrx/store';
import { appShellActions } from './app.actions';

/** What covers the top of the screen. */
export interface AppShellState {
  readonly menuOpen: boolean;
  readonly modalOpen: boolean;
  readonly lightColorModalOpen: boolean;
  readonly currentPageHasToolbar: boolean;
}

const initialState: AppShellState = {
  menuOpen: false,
  modalOpen: false,
  lightColorModalOpen: false,
  currentPageHasToolbar: false,
};

export const appShellFeature = createFeature({
  name: 'appShell',
  reducer: createReducer(
    initialState,
    on(appShellActions.menuOpened, (state): AppShellState => ({ ...state, menuOpen: true })),
    on(appShellActions.menuClosed, (state): AppShellState => ({ ...state, menuOpen: false })),
    on(appShellActions.modalDetected, (state, { isLightColored }): AppShellState => ({
      ...state,
      modalOpen: true,
      lightColorModalOpen: isLightColored,
    })),
    on(appShellActions.modalsClosed, (state): AppShellState => ({
      ...state,
      modalOpen: false,
      lightColorModalOpen: false,
    })),
    on(appShellActions.pageWithToolbarEntered, (state): AppShellState => ({ ...state, currentPageHasToolbar: true })),
    on(appShellActions.pageWithoutToolbarEntered, (state): AppShellState => ({
      ...state,
      currentPageHasToolbar: false,
    })),
  ),
});
