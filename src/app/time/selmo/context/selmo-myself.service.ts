import { Injectable, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { Observable, filter, map, merge, switchMap, take, throwError } from 'rxjs';
import { SelmoEmployeeLookup } from '../foundation/selmo-records';
import { SelmoApiActions, selectSelmoUser } from './selmo-context.state';

/** Who the signed-in user is for the time product. */
@Injectable({ providedIn: 'root' })
export class SelmoMyselfService {
  private readonly store = inject(Store);
  private readonly actions$ = inject<Actions>(Actions);

  /** Asks for the user if nobody has yet, and fails when that fails. */
  getEmployee(): Observable<SelmoEmployeeLookup> {
    return new Observable<SelmoEmployeeLookup>((subscriber) => {
      const failed$ = this.actions$.pipe(
        ofType(SelmoApiActions.loadUserFail),
        switchMap(({ payload }) => throwError(() => payload.err)),
      );
      const known$ = this.store.select(selectSelmoUser).pipe(
        filter((user) => user !== null),
        map(({ employee }) => employee),
      );
      const waiting = merge(known$, failed$).pipe(take(1)).subscribe(subscriber);
      if (!subscriber.closed) this.store.dispatch(SelmoApiActions.loadUser());
      return waiting;
    });
  }
}
