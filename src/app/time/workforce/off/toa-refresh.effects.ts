import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store, createActionGroup, emptyProps } from '@ngrx/store';
import { filter, mergeMap, of, switchMap } from 'rxjs';
import { InboxPageItemActionComplete } from '../../../core/changes/inbox-item.actions';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { runLoads } from '../../shared/run-loads';
import { getSelectedPersonaId } from '../shared/personas.state';
import { wfmCompanyActions } from '../shared/wfm-company.actions';
import { WfmBalanceTransactionsActions as transactions } from './balance-transactions.state';
import { WfmBalancesActions as balances } from './balances.state';
import {
  WfmEmployeeTeamTimeOffActions as coworkers,
  WfmPlannedTimeOffActions as planned,
} from './planned-time-off.state';
import { WfmTeamRequestsActions } from './team-requests.state';

export const WfmTimeOffHubActions = createActionGroup({
  source: 'WFM Time Off Hub',
  events: { Refresh: emptyProps(), 'Refresh Complete': emptyProps() },
});
const complete = WfmTimeOffHubActions.refreshComplete();

/** Pulling the hub down asks anew for all that it shows. */
@Injectable()
export class WfmTimeOffHubEffects {
  private readonly actions$ = inject<Actions>(Actions);
  private readonly store = inject(Store);
  private readonly flags = inject(FeatureFlagsService);

  readonly refresh$ = createEffect(() =>
    this.actions$.pipe(
      ofType(WfmTimeOffHubActions.refresh),
      concatLatestFrom(() => [this.store.select(getSelectedPersonaId), this.flags.isOn(flag.EMPLOYEE_TEAM_CALENDAR)]),
      switchMap(([, personaId, hasCalendar]) => {
        // without a company or a persona there is nothing to load but them
        if (personaId === null) return of(wfmCompanyActions.loadMissing({ payload: { product: 'toa' } }), complete);
        const payload = { personaId };
        const loads = [
          { begin: balances.refresh({ payload }), ends: [balances.loadSuccess, balances.loadFail] },
          { begin: planned.refresh({ payload }), ends: [planned.loadSuccess, planned.loadFail] },
          { begin: transactions.refresh({ payload }), ends: [transactions.loadSuccess, transactions.loadFail] },
        ];
        const ofTeam = { begin: coworkers.refresh({ payload }), ends: [coworkers.loadSuccess, coworkers.loadFail] };
        return runLoads(this.actions$, hasCalendar ? [...loads, ofTeam] : loads, complete);
      }),
    ),
  );

  /** A request was decided in the inbox: what the product's own pages show has changed with it. */
  readonly refreshAfterDecision$ = createEffect(() =>
    this.actions$.pipe(
      ofType(InboxPageItemActionComplete),
      filter(({ payload: { selfHref } }) => !!selfHref?.includes('/inbox/items/wfm/')),
      mergeMap(() => [WfmTimeOffHubActions.refresh(), WfmTeamRequestsActions.refresh()]),
    ),
  );
}
