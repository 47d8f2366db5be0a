export * from './app-reviews.reducer';
export * from './app-shell.reducer';
export * from './app.actions';
export * from './app.reducer';
export * from './quicklinks.actions';
export * from './quicklinks.reducer';
export * from './restore.actions';
export * from './root-reducers';
