import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { Observable, catchError, exhaustMap, filter, map, merge, mergeMap, of, switchMap, take, tap } from 'rxjs';
import { Change } from '../../core/changes/change';
import { Changes } from '../../core/changes/changes.service';
import { LoadPendingWorkflowItemsCount } from '../../core/changes/pending-workflow.actions';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { newestOfEach } from '../../core/lists/of-each';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { PeopleConstants } from '../people-constants';
import { LICENSES_LIST_PAGE } from '../people.pages';
import { licenseActions as actions } from './licenses.actions';
import { LICENSE_MODAL, VIEW_LICENSES } from './licenses.model';
import { LicensesService } from './licenses.service';

const RIGHTS = [
  flag.CORE_TEAM_LICENSE_VIEW,
  flag.CORE_TEAM_LICENSE_CREATE,
  flag.CORE_TEAM_LICENSE_UPDATE,
  flag.CORE_TEAM_LICENSE_DELETE,
];

const countPending = (employeeId: string): Action =>
  LoadPendingWorkflowItemsCount({ payload: { employeeId, jobCode: PeopleConstants.Licenses } });

@Injectable()
export class LicensesEffects {
  private readonly actions$ = inject(Actions);
  private readonly licenses = inject(LicensesService);
  private readonly employees = inject(EmployeeDataService);
  private readonly rights = inject(PersonRights);
  private readonly flags = inject(FeatureFlagsService);
  private readonly changes = inject(Changes);
  private readonly dialogs = inject(FormDialogs);

  readonly navigatedToList$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(LICENSES_LIST_PAGE),
      map(({ params }) => actions.navigatedToLicensesListPage({ payload: { id: String(params['id']) } })),
    ),
  );
  /** For oneself as well: here one has no flags of one's own. */
  readonly loadEmployeeQualifiedFFsForLicensesListPage$ = createEffect(
    () =>
      merge(
        this.employees.onNavigatedToPersonHub(),
        this.actions$.pipe(ofType(actions.navigatedToLicensesListPage)),
      ).pipe(
        switchMap(({ payload }) => this.rights.wholeId(payload.id)),
        tap((id) => this.flags.loadEmployeeFeatureFlags(id, RIGHTS)),
      ),
    { dispatch: false },
  );

  readonly loadOnHub$ = createEffect(() =>
    this.employees.onNavigatedToPersonHub().pipe(
      switchMap(({ payload }) => this.ifVisible(payload.id)),
      mergeMap((employeeId) => [
        actions.loadSummary({ payload: { employeeId } }),
        actions.loadLicenses({ payload: { employeeId } }),
      ]),
    ),
  );
  readonly loadOnList$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.navigatedToLicensesListPage),
      switchMap(({ payload }) => this.ifVisible(payload.id)),
      mergeMap((employeeId) => [actions.loadLicenses({ payload: { employeeId } }), countPending(employeeId)]),
    ),
  );

  // a later page replaces nothing, and a refresh replaces a page that is on its way
  readonly loadLicenses$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadLicenses),
      newestOfEach(
        ({ payload }) => payload.employeeId,
        ({ payload: { employeeId, page = 1 } }) =>
          this.licenses.getPage(employeeId, page).pipe(
            map((list) => actions.loadLicensesSuccess({ payload: { employeeId, ...list } })),
            catchError((error: unknown) => of(actions.loadLicensesFail({ payload: { employeeId, error } }))),
          ),
      ),
    ),
  );
  /** A hub without it only says less. */
  readonly loadSummary$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadSummary),
      newestOfEach(
        ({ payload }) => payload.employeeId,
        ({ payload: { employeeId } }) =>
          this.licenses.getSummary(employeeId).pipe(
            map((summary) => actions.loadSummarySuccess({ payload: { employeeId, ...summary } })),
            catchError(() => of()),
          ),
      ),
    ),
  );
  readonly loadChoices$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadChoices),
      exhaustMap(() =>
        this.licenses.getChoices().pipe(
          map((payload) => actions.loadChoicesSuccess({ payload })),
          catchError((error: unknown) => of(actions.loadChoicesFail({ payload: { error } }))),
        ),
      ),
    ),
  );

  readonly openForm$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.openForm),
      tap(
        ({ payload }) =>
          void this.dialogs.open(async () => (await import('./edit-license.component')).EditLicenseModalComponent, {
            id: LICENSE_MODAL,
            componentProps: { ...payload },
          }),
      ),
      map(() => actions.loadChoices()),
    ),
  );

  readonly saveLicense$ = this.changes.on(actions.saveLicense, ({ payload: { employeeId, license } }) =>
    this.changeOf(employeeId, (approvers) => this.licenses.save(employeeId, license, approvers)),
  );
  readonly removeLicense$ = this.changes.on(actions.removeLicense, ({ payload: { employeeId, id } }) =>
    this.changeOf(employeeId, (approvers) => this.licenses.remove(employeeId, id, approvers)),
  );

  private ifVisible(id: string): Observable<string> {
    return this.rights.wholeId(id).pipe(
      switchMap((employeeId) =>
        this.rights.has(employeeId, VIEW_LICENSES).pipe(
          take(1),
          filter(Boolean),
          map(() => employeeId),
        ),
      ),
    );
  }

  private changeOf(employeeId: string, send: Change['send']): Change {
    const payload = { employeeId };
    return {
      send,
      mayNeedApproval: true,
      saved: 'mobile.people.licenses.saved',
      refused: 'mobile.profile.errorMessage',
      lookAt: 'pellix.LicenseAndCert',
      loadAnew: () => [actions.loadLicenses({ payload }), actions.loadSummary({ payload }), countPending(employeeId)],
    };
  }
}
