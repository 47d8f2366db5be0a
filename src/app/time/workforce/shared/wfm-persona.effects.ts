import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { combineLatest, filter, first, map, mergeMap, switchMap } from 'rxjs';
import { failAs } from '../../../core/logging/fail-as';
import { LoggerService } from '../../../core/logging/logger.service';
import { AuthDataService } from '../../../core/session/session';
import { employeeScheduleActions, teamScheduleActions } from '../schedules/schedule.actions';
import { companySelectors, getSchedComponentCompanies } from './component-companies.state';
import { wfmRolesActions } from './personas.state';
import { wfmPersonaActions as actions } from './wfm-company.actions';
import { WfmPageVisits } from './wfm-page-visits';
import { WfmPersonaService, WfmRolesService } from './wfm-persona.service';
import { SourceProduct } from './wfm-slice';

const FAILED = 'Unable to load details about the current persona';

@Injectable()
export class WfmPersonaEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly personas = inject(WfmPersonaService);
  private readonly roles = inject(WfmRolesService);
  private readonly session = inject(AuthDataService);
  private readonly logger = inject(LoggerService);
  private readonly visits = inject(WfmPageVisits);

  readonly loadWfmTaPersonaAfterPageInit$ = this.loadOnVisit('ta');
  readonly loadWfmToaPersonaAfterPageInit$ = this.loadOnVisit('toa');

  /** Schedules show all companies of the user together. */
  readonly loadWfmSchedPersonasAfterPageInit$ = createEffect(() =>
    this.actions$.pipe(
      ofType(employeeScheduleActions.initEmployeeSchedule, teamScheduleActions.initTeamSchedule),
      switchMap(() => this.store.select(getSchedComponentCompanies).pipe(first((companies) => companies !== null))),
      map((companies) => companies?.map(({ coId }) => coId) ?? []),
      map((coids) => actions.loadForCompanies({ payload: { coids, sourceProduct: 'sched' } })),
    ),
  );

  /** mergeMap, here and below: the companies of two products are chosen apart. */
  readonly loadPersonaForCoid$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadForCompany),
      mergeMap(({ payload: { coid, sourceProduct } }) =>
        this.personas.getPersonaForCoid(coid, sourceProduct).pipe(
          map((persona) => actions.loadForCompanySuccess({ payload: { coid, persona, sourceProduct } })),
          failAs(this.logger, FAILED, (error) => actions.loadForCompanyFail({ payload: { error, sourceProduct } })),
        ),
      ),
    ),
  );
  readonly loadPersonasForCoids$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadForCompanies),
      mergeMap(({ payload: { coids, sourceProduct } }) =>
        this.personas.getPersonasForCoidsForSched(coids).pipe(
          map((personas) => actions.loadForCompaniesSuccess({ payload: { coids, personas, sourceProduct } })),
          failAs(this.logger, FAILED, (error) => actions.loadForCompaniesFail({ payload: { error, sourceProduct } })),
        ),
      ),
    ),
  );
  readonly clearPersona$ = createEffect(() =>
    this.session.onLogoutOrTenantCleared().pipe(map(() => actions.clearPersona())),
  );
  readonly loadRoles$ = createEffect(() =>
    this.actions$.pipe(
      ofType(wfmRolesActions.load),
      mergeMap(() =>
        this.roles.getAll().pipe(
          map((roles) => wfmRolesActions.loadSuccess({ payload: { roles } })),
          failAs(this.logger, 'Unable to load the roles of the workforce product', () =>
            wfmRolesActions.loadSuccess({ payload: { roles: [] } }),
          ),
        ),
      ),
    ),
  );

  /** With each visit, and with each company that is chosen meanwhile. */
  private loadOnVisit(sourceProduct: SourceProduct) {
    return createEffect(() =>
      combineLatest([
        this.visits.of(sourceProduct),
        this.store.select(companySelectors[sourceProduct].coid).pipe(filter(Boolean)),
      ]).pipe(map(([, coid]) => actions.loadForCompany({ payload: { coid, sourceProduct } }))),
    );
  }
}
