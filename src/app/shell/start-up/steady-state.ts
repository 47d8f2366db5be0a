import { ErrorHandler, Injector, Provider, inject } from '@angular/core';
import { META_REDUCERS, MetaReducer } from '@ngrx/store';

/** An exception in a reducer would end the store, and with it the app. It costs only its own action instead. */
export const steadyState =
  (report: (error: unknown) => void): MetaReducer<object> =>
  (reducer) =>
  (before, action) => {
    try {
      return reducer(before, action);
    } catch (error) {
      report(error);
      return before ?? {};
    }
  };

/** Behind all others: what a sign-out has emptied must stay empty. */
export const provideSteadyState = (): Provider => ({
  provide: META_REDUCERS,
  multi: true,
  useFactory: () => {
    // the handler's logger needs the store
    const injector = inject(Injector);
    return steadyState((error) => injector.get(ErrorHandler).handleError(error));
  },
});
