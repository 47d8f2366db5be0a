import { Injectable, inject } from '@angular/core';
import { Actions } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import { Observable, OperatorFunction, catchError, groupBy, mergeMap, of, switchMap } from 'rxjs';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { LoggerService } from '../../../core/logging/logger.service';

/** What the effects of the workforce's time off share. */
@Injectable()
export abstract class WfmToaEffects {
  protected readonly actions$ = inject(Actions);
  protected readonly store = inject(Store);
  protected readonly pageSize = inject(ENVIRONMENT).defaultPageSize;
  private readonly logger = inject(LoggerService);

  /** Nobody's list waits for that of somebody else; of the same person only the newest answer counts. */
  protected newestOfEach<A extends { readonly payload: { readonly personaId: string } }, R>(
    load: (action: A) => Observable<R>,
  ): OperatorFunction<A, R> {
    return (actions) =>
      actions.pipe(
        groupBy(({ payload }) => payload.personaId),
        mergeMap((ofOne) => ofOne.pipe(switchMap(load))),
      );
  }
  protected failed<T>(text: string, toAction: (error: unknown) => Action): OperatorFunction<T, T | Action> {
    return catchError((error: unknown): Observable<Action> => {
      this.logger.info(text, { error });
      return of(toAction(error));
    });
  }
}
