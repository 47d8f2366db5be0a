import { createAction } from '@ngrx/store';

export const AppLoadStorageSuccess = createAction('[App] Load Storage Success');
/** The restored session has its flags, fresh or as they were stored. */
export const AppSessionPrepared = createAction('[App] Session Prepared');
export const AppRefreshNetworkStatus = createAction('[App] Refresh Network Status');
