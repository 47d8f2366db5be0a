import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import { Observable, catchError, exhaustMap, filter, map, merge, mergeMap, of, switchMap, take, tap } from 'rxjs';
import { Change } from '../../core/changes/change';
import { Changes } from '../../core/changes/changes.service';
import { LoadPendingWorkflowItemsCount } from '../../core/changes/pending-workflow.actions';
import { RecordsToEdit } from '../../core/changes/records-to-edit';
import { waitsForApproval } from '../../core/changes/workflow-response';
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
import { getLicenseList, getLicenses } from './licenses.state';

const RIGHTS = [
  flag.CORE_TEAM_LICENSE_VIEW,
  flag.CORE_TEAM_LICENSE_CREATE,
  flag.CORE_TEAM_LICENSE_UPDATE,
  flag.CORE_TEAM_LICENSE_DELETE,
];

const CHANGES = [actions.saveLicense.type, actions.removeLicense.type];

const countPending = (employeeId: string): Action =>
  LoadPendingWorkflowItemsCount({ payload: { employeeId, jobCode: PeopleConstants.Licenses } });

@Injectable()
export class LicensesEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly licenses = inject(LicensesService);
  private readonly employees = inject(EmployeeDataService);
  private readonly rights = inject(PersonRights);
  private readonly flags = inject(FeatureFlagsService);
  private readonly changes = inject(Changes);
  private readonly records = inject(RecordsToEdit);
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
          void this.dialogs.open(
            async () => {
              await this.loadNewest(payload);
              return (await import('./edit-license.component')).EditLicenseModalComponent;
            },
            { id: LICENSE_MODAL, componentProps: { ...payload } },
          ),
      ),
      map(() => actions.loadChoices()),
    ),
  );

  readonly saveLicense$ = this.changes.on(actions.saveLicense, ({ payload: { employeeId, license } }) =>
    this.changeOf(employeeId, (approvers) => this.licenses.save(employeeId, license, approvers)),
  );
  readonly removeLicense$ = this.changes.on(actions.removeLicense, ({ payload }) => ({
    ...this.changeOf(payload.employeeId, (approvers) =>
      this.licenses.remove(payload.employeeId, payload.id, approvers),
    ),
    onSaved: (answer) => (waitsForApproval(answer) ? [] : actions.licenseRemoved({ payload })),
  }));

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

  private async loadNewest({ employeeId, licenseId }: { employeeId: string; licenseId?: string }): Promise<void> {
    if (!licenseId) return;
    await this.records.newest(this.store.selectSignal(getLicenseList({ employeeId })), {
      load: () => this.store.dispatch(actions.loadLicenses({ payload: { employeeId } })),
      changedBy: CHANGES,
    });
    const licenses = this.store.selectSignal(getLicenses({ employeeId }))();
    if (!licenses.some(({ id }) => id === licenseId)) throw new Error('The license is gone.');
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
