import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { Observable, OperatorFunction, catchError, filter, groupBy, map, mergeMap, of, switchMap } from 'rxjs';
import { TenantDataService } from '../../../auth/tenant/tenant-data.service';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { addMonths } from '../../../core/dates/calendar-day';
import { today } from '../../../core/dates/instant';
import { LoggerService } from '../../../core/logging/logger.service';
import { WfmTeamsService } from '../shared/labor-metric-api.service';
import { getSelectedPersonaId } from '../shared/personas.state';
import { TimeAttendanceFormat } from '../shared/time-attendance-format';
import { WfmPageVisits } from '../shared/wfm-page-visits';
import { WfmProductArea } from '../timesheets/domain/timesheets';
import {
  WfmBalanceTransactionsActions as transactions,
  selectTransactionsFilterOf,
  selectTransactionsOf,
} from './balance-transactions.state';
import { WfmBalancesActions as balances } from './balances.state';
import {
  WfmEmployeeTeamTimeOffActions as coworkers,
  WfmPlannedTimeOffActions as planned,
  selectCoworkersOf,
  selectPlannedOf,
  wfmPlannedTimeOff,
} from './planned-time-off.state';
import {
  WfmBalanceService,
  WfmBalanceTransactionService,
  WfmEmployeeTeamTimeOffService,
  WfmTimeOffApiService,
  WfmToaDisplayPreferencesService,
} from './toa-api.services';
import { WfmDisplayPreferencesActions as preferences, WfmTeamsActions as teams } from './toa-company.state';
import { Changes } from '../../../core/changes/changes.service';
import { Words } from '../../../core/changes/change';

/** Every team in one page. */
const ALL = 2_147_483_647;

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

@Injectable()
export class WfmBalancesEffects extends WfmToaEffects {
  private readonly api = inject(WfmBalanceService);

  /** mergeMap: each persona has balances of its own. */
  readonly loadBalances$ = createEffect(() =>
    this.actions$.pipe(
      ofType(balances.load),
      mergeMap(({ payload: { personaId, date } }) =>
        this.api.getPersonaBalance(personaId, null, date).pipe(
          map((found) => balances.loadSuccess({ payload: { personaId, date, balances: found } })),
          this.failed('Unable to load wfm time off balances for persona:', (error) =>
            balances.loadFail({ payload: { personaId, date, error } }),
          ),
        ),
      ),
    ),
  );
  readonly refreshBalances$ = createEffect(() =>
    this.actions$.pipe(
      ofType(balances.refresh),
      map(({ payload: { personaId } }) => balances.load({ payload: { personaId, date: today() } })),
    ),
  );
}

@Injectable()
export class WfmBalanceTransactionsEffects extends WfmToaEffects {
  private readonly changes = inject(Changes);
  private readonly api = inject(WfmBalanceTransactionService);
  private readonly format = inject(TimeAttendanceFormat);

  readonly loadBalanceTransactions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(transactions.load),
      this.newestOfEach(({ payload }) =>
        this.api.getBalanceTransactions(payload.personaId, payload.page, this.pageSize, payload.filter).pipe(
          map((balanceTransactions) =>
            transactions.loadSuccess({ payload: { ...payload, pageSize: this.pageSize, balanceTransactions } }),
          ),
          this.failed('Unable to load the balance transactions for the requested persona', (error) =>
            transactions.loadFail({ payload: { ...payload, error } }),
          ),
        ),
      ),
    ),
  );
  readonly refreshBalanceTransactions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(transactions.refresh, transactions.updateFilter),
      concatLatestFrom(({ payload }) => this.store.select(selectTransactionsFilterOf(payload.personaId))),
      map(
        ([
          {
            payload: { personaId },
          },
          filter,
        ]) => transactions.load({ payload: { personaId, page: 1, filter } }),
      ),
    ),
  );
  readonly loadMoreBalanceTransactions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(transactions.loadMore),
      concatLatestFrom(({ payload }) => [
        this.store.select(selectTransactionsOf(payload.personaId)),
        this.store.select(selectTransactionsFilterOf(payload.personaId)),
      ]),
      map(
        ([
          {
            payload: { personaId },
          },
          { page },
          filter,
        ]) => transactions.load({ payload: { personaId, page: page + 1, filter } }),
      ),
    ),
  );

  readonly createManualTransaction$ = this.changes.on(
    transactions.createManualTransaction,
    ({ payload: { body } }) => ({
      ...this.adjustmentOf(body.personaId),
      send: () => this.api.createManualBalanceTransaction(body),
      onSaved: () => transactions.createManualTransactionSuccess({ payload: { personaId: body.personaId } }),
    }),
  );
  readonly updateManualTransaction$ = this.changes.on(
    transactions.updateManualTransaction,
    ({ payload: { personaId, id, body } }) => ({
      ...this.adjustmentOf(personaId),
      send: () => this.api.updateManualBalanceTransaction(body, id),
      onSaved: () => transactions.updateManualTransactionSuccess({ payload: { personaId } }),
    }),
  );
  readonly deleteManualTransaction$ = this.changes.on(
    transactions.deleteManualTransaction,
    ({ payload: { personaId, id } }) => ({
      ...this.adjustmentOf(personaId),
      send: () => this.api.deleteManualBalanceTransaction(id),
      onSaved: () => transactions.deleteManualTransactionSuccess({ payload: { personaId } }),
    }),
  );

  private adjustmentOf(personaId: string) {
    return {
      inTurnWith: `balances of ${personaId}`,
      saved: 'wfm.toa.page.timeOff.history.manualRecord.success',
      refused: (error: unknown): Words => {
        const value = this.format.getErrorMessageTranslated(error, WfmProductArea.TOA);
        return value ? { value } : 'mobile.common.error.somethingWentWrong';
      },
      lookAt: 'wfm.toa.page.timeOff.history.title',
      loadAnew: () => [transactions.refresh({ payload: { personaId } }), balances.refresh({ payload: { personaId } })],
      onFailed: (error: unknown) => transactions.manualTransactionFail({ payload: { personaId, error } }),
    };
  }
}

@Injectable()
export class WfmPlannedTimeOffEffects extends WfmToaEffects {
  private readonly api = inject(WfmTimeOffApiService);

  readonly loadPlannedTimeOff$ = createEffect(() =>
    this.actions$.pipe(
      ofType(planned.load),
      this.newestOfEach(({ payload: { personaId, page } }) =>
        this.api.getPlannedTimeOffForPersona(personaId, page, this.pageSize).pipe(
          map((plannedTimeOff) =>
            planned.loadSuccess({ payload: { personaId, page, pageSize: this.pageSize, plannedTimeOff } }),
          ),
          this.failed('Unable to load the planned time off for the requested persona', (error) =>
            planned.loadFail({ payload: { personaId, error } }),
          ),
        ),
      ),
    ),
  );
  readonly refreshPlannedTimeOff$ = createEffect(() =>
    this.actions$.pipe(
      ofType(planned.refresh),
      map(({ payload: { personaId } }) => planned.load({ payload: { personaId, page: 1 } })),
    ),
  );
  readonly loadMorePlannedTimeOff$ = createEffect(() =>
    this.actions$.pipe(
      ofType(planned.loadMore),
      concatLatestFrom(({ payload }) => this.store.select(selectPlannedOf(payload.personaId))),
      map(
        ([
          {
            payload: { personaId },
          },
          { page },
        ]) => planned.load({ payload: { personaId, page: page + 1 } }),
      ),
    ),
  );
  /** Nobody can scroll an empty list: as long as the filters leave nothing of it, more is asked for. */
  readonly findMatches$ = createEffect(() =>
    this.actions$.pipe(
      ofType(planned.loadSuccess, planned.updateFilter),
      concatLatestFrom(() => [
        this.store.select(getSelectedPersonaId),
        this.store.select(wfmPlannedTimeOff.getData),
        this.store.select(wfmPlannedTimeOff.hasMore),
        this.store.select(wfmPlannedTimeOff.isLoading),
      ]),
      filter(([, , found, hasMore, isLoading]) => found.length === 0 && hasMore && !isLoading),
      map(([, personaId]) => planned.loadMore({ payload: { personaId: personaId ?? '' } })),
    ),
  );
}

@Injectable()
export class WfmEmployeeTeamTimeOffEffects extends WfmToaEffects {
  private readonly api = inject(WfmEmployeeTeamTimeOffService);

  readonly loadEmployeeTeamTimeOff$ = createEffect(() =>
    this.actions$.pipe(
      ofType(coworkers.load),
      this.newestOfEach(({ payload: { personaId, startDate, endDate, page } }) =>
        this.api.getTeamTimeOff(personaId, startDate, endDate, page, this.pageSize).pipe(
          map((employeeTeamTimeOff) =>
            coworkers.loadSuccess({ payload: { personaId, page, pageSize: this.pageSize, employeeTeamTimeOff } }),
          ),
          this.failed('Unable to load the team time off for the request persona', (error) =>
            coworkers.loadFail({ payload: { personaId, error } }),
          ),
        ),
      ),
    ),
  );
  readonly refreshEmployeeTeamTimeOff$ = createEffect(() =>
    this.actions$.pipe(
      ofType(coworkers.refresh),
      map(({ payload: { personaId } }) => this.nextYear(personaId, 1)),
    ),
  );
  readonly loadMoreEmployeeTeamTimeOff$ = createEffect(() =>
    this.actions$.pipe(
      ofType(coworkers.loadMore),
      concatLatestFrom(({ payload }) => this.store.select(selectCoworkersOf(payload.personaId))),
      map(
        ([
          {
            payload: { personaId },
          },
          { page },
        ]) => this.nextYear(personaId, page + 1),
      ),
    ),
  );

  private nextYear(personaId: string, page: number): Action {
    const startDate = today();
    return coworkers.load({ payload: { personaId, page, startDate, endDate: addMonths(startDate, 12) } });
  }
}

/** What the company has set up for all. */
@Injectable()
export class WfmDisplayPreferencesEffects extends WfmToaEffects {
  private readonly api = inject(WfmToaDisplayPreferencesService);
  private readonly tenants = inject(TenantDataService);

  readonly loadDisplayPreferenceOnPageInit$ = createEffect(() =>
    inject(WfmPageVisits)
      .of('toa')
      .pipe(map(() => preferences.loadCompanyDisplayPreferences())),
  );
  /** switchMap: the newest answer counts. */
  readonly loadCompanyDisplayPreferences$ = createEffect(() =>
    this.actions$.pipe(
      ofType(preferences.loadCompanyDisplayPreferences),
      concatLatestFrom(() => this.tenants.getCurrentTenantAlias()),
      filter(([, alias]) => !!alias),
      switchMap(([, alias]) =>
        this.api.getCompanyDisplayPreferences(alias ?? '').pipe(
          map((displayPreferences) =>
            preferences.loadCompanyDisplayPreferencesSuccess({ payload: { displayPreferences } }),
          ),
          this.failed(
            '[display-preferences:loadCompanyDisplayPreferences$]: Unable to load company display preferences',
            (error) => preferences.loadCompanyDisplayPreferencesFail({ payload: { error } }),
          ),
        ),
      ),
    ),
  );
}

@Injectable()
export class WfmTeamsEffects extends WfmToaEffects {
  private readonly api = inject(WfmTeamsService);

  readonly loadTeams$ = createEffect(() =>
    this.actions$.pipe(
      ofType(teams.load),
      switchMap(() =>
        this.api.getTeams(today(), 1, ALL).pipe(
          map((found) => teams.loadSuccess({ payload: { teams: found } })),
          this.failed('Unable to load the teams for the persona', (error) => teams.loadFail({ payload: { error } })),
        ),
      ),
    ),
  );
}
