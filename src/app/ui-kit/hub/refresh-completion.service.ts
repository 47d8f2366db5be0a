/*
 * Dispatches a load and completes the refresher at the first listed action that repeats the values
 * of the load's payload, or at logout.
 */
import { Injectable, inject } from '@angular/core';
import { Actions } from '@ngrx/effects';
import { Action, ActionCreator, Store } from '@ngrx/store';
import { filter, take, takeUntil } from 'rxjs';
import { showFailure } from '../../core/errors/toast.actions';
import { AuthDataService } from '../../core/session/session';
import { RefresherEvent } from './hub.component';

/**
 * A load without a payload names nothing, so the first action of a listed type answers it. Values
 * are compared by identity: an equal but newly built object doesn't match.
 */
const payloadOf = (action: Action) => (action as { payload?: Readonly<Record<string, unknown>> }).payload ?? {};
/** Others of its kind may be on their way as well: an answer names what the refresh has named. */
const answers = (refresh: Action, answer: Action): boolean =>
  Object.entries(payloadOf(refresh)).every(([name, value]) => payloadOf(answer)[name] === value);

/** Ends a pull-to-refresh with the action that ends the load, whichever way that goes. */
@Injectable({ providedIn: 'root' })
export class RefreshCompletion {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly session = inject(AuthDataService);

  run(
    event: RefresherEvent,
    refresh: Action,
    { success, failure }: { success: readonly ActionCreator[]; failure: readonly ActionCreator[] },
  ): void {
    const refresher = event.target;
    const isOneOf = (creators: readonly ActionCreator[], { type }: Action) => creators.some((own) => own.type === type);
    const end$ = this.actions$.pipe(
      filter((action: Action) => isOneOf([...success, ...failure], action) && answers(refresh, action)),
    );
    // Logout completes the stream without a value, so the refresher ends and no failure is shown.
    end$.pipe(take(1), takeUntil(this.session.onLogout())).subscribe({
      next: (action) => {
        if (isOneOf(failure, action)) this.store.dispatch(showFailure('mobile.error.landingErrorMessage'));
      },
      complete: () => void refresher.complete(),
    });
    // Comes after the subscription, so that an answer given during the dispatch isn't missed.
    this.store.dispatch(refresh);
  }
}
