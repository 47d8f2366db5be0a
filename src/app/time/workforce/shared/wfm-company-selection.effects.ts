/*
 * Finds out for which company a workforce page works and tells the store. A visit to a product's
 * page leads to a load, the load to a request under the current tenant alias, and its success to a
 * question if no company is current by then. The answer, or the company that a colleague's page
 * names, ends in the same chooseCompany action. The steps are joined by actions and by what
 * companySelectors reads from the store.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  asapScheduler,
  combineLatest,
  defer,
  exhaustMap,
  filter,
  map,
  merge,
  mergeMap,
  observeOn,
  skip,
  switchMap,
  take,
  takeUntil,
} from 'rxjs';
import { TenantDataService } from '../../../auth/tenant/tenant-data.service';
import { splitEmployeeId } from '../../../core/ids/employee-id';
import { failAs } from '../../../core/logging/fail-as';
import { LoggerService } from '../../../core/logging/logger.service';
import { RouterService } from '../../../core/navigation/router.service';
import { ChoiceSheet } from '../../../core/overlays/choice-sheet.service';
import { AuthDataService } from '../../../core/session/session';
import { companySelectors } from './component-companies.state';
import { wfmCompanyActions as actions, wfmPersonaActions } from './wfm-company.actions';
import { WfmComponentCompaniesService } from './wfm-component-companies.service';
import { WfmPageVisits } from './wfm-page-visits';
import { SourceProduct } from './wfm-slice';

/** Who works for several companies says which one a page is about. */
@Injectable()
export class WfmCompanySelectionEffects {
  /**
   * The injected fields have to stay above the effects: createEffect runs its function at once,
   * while the fields are being set, and that function already reads actions$, visits, session and
   * others.
   */
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly service = inject(WfmComponentCompaniesService);
  private readonly tenants = inject(TenantDataService);
  private readonly session = inject(AuthDataService);
  private readonly logger = inject(LoggerService);
  private readonly sheet = inject(ChoiceSheet);
  private readonly visits = inject(WfmPageVisits);
  private readonly router = inject(RouterService);

  readonly loadWfmTaComponentCompaniesAfterPageInit$ = this.loadOnVisit('ta');
  readonly loadWfmToaComponentCompaniesAfterPageInit$ = this.loadOnVisit('toa');
  readonly loadWfmSchedComponentCompaniesAfterPageInit$ = this.loadOnVisit('sched');

  /** Another tenant has other companies; not before somebody has asked for them there. */
  readonly loadWfmComponentCompanies$ = createEffect(() => {
    // A logout or a cleared tenant replaces the last request by null. Without that, combineLatest
    // would pair the old request with the alias of the next tenant and load a list nobody there
    // has asked for.
    const left$ = this.session.onLogoutOrTenantCleared().pipe(map(() => null));
    const asked$ = merge(this.actions$.pipe(ofType(actions.load)), left$);
    const alias$ = this.tenants.getCurrentTenantAlias().pipe(filter(Boolean));
    // A load that comes before the alias is known waits for it, and a new alias repeats the latest
    // load: after a load for 'ta' under alias a, a change to alias b requests 'ta' once more.
    return combineLatest([asked$, alias$]).pipe(
      // mergeMap: each product has a list of its own
      mergeMap(([asked, alias]) => {
        if (!asked) return EMPTY;
        // Goes along into success and failure, because answers for several products may arrive in
        // any order and askWhenNoneIsCurrent tells them apart by it.
        const { sourceProduct } = asked.payload;
        return this.service.getWfmComponentCompanies(alias).pipe(
          map((companies) =>
            actions.loadSuccess({ payload: { wfmProductComponentCompanies: companies, sourceProduct } }),
          ),
          failAs(this.logger, 'Unable to load wfm component companies', (error) =>
            actions.loadFail({ payload: { error, sourceProduct } }),
          ),
        );
      }),
    );
  });

  readonly showTaCompanySelector$ = this.askWhenNoneIsCurrent('ta');
  readonly showToaCompanySelector$ = this.askWhenNoneIsCurrent('toa');
  readonly showSchedCompanySelector$ = this.askWhenNoneIsCurrent('sched');

  /** exhaustMap: one question at a time. That of a page which was left may still be sliding away. */
  readonly chooseCompany$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.showCompanySelector),
      exhaustMap(({ payload: { product } }) =>
        this.ask(product).pipe(
          takeUntil(merge(this.router.componentTree.pipe(skip(1)), this.session.onLogoutOrTenantCleared())),
        ),
      ),
    ),
  );

  /**
   * The second argument is the query parameter in which the product's pages carry the joined
   * employee id; it differs between the two products.
   */
  readonly companyOfTaColleague$ = this.companyOfColleague('ta', 'pxaEmployeeId');
  readonly companyOfToaColleague$ = this.companyOfColleague('toa', 'eeid');

  readonly loadMissing$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadMissing),
      concatLatestFrom(({ payload: { product } }) => [
        this.store.select(companySelectors[product].coid),
        this.store.select(companySelectors[product].personaId),
      ]),
      mergeMap(([{ payload }, coid, personaId]) => {
        // Companies come first, since a persona can only be asked for by coid. No coid: load the
        // companies; coid "C1" without a persona: load the persona for C1; both there: nothing is
        // dispatched.
        const sourceProduct = payload.product;
        if (!coid) return [actions.load({ payload: { sourceProduct } })];
        return personaId ? [] : [wfmPersonaActions.loadForCompany({ payload: { coid, sourceProduct } })];
      }),
    ),
  );

  /**
   * "100318|C1": whoever opens a colleague's page works there for the company that it names, and elsewhere for their own
   * choice again: a link must not move somebody's clock to another company.
   */
  private companyOfColleague(product: SourceProduct, param: string) {
    const { companies, ownId, currentId } = companySelectors[product];
    return createEffect(() =>
      this.visits.of(product).pipe(
        switchMap(({ queryParams }) => {
          // From "100318|C1" come eeid 100318 and coid C1. Both halves must be there, otherwise
          // the visit counts as one to the user's own page.
          const { eeid, coid } = splitEmployeeId(queryParams[param] as string | undefined);
          const isOfColleague = !!eeid && !!coid;
          // The address names a coId, the store chooses by id. On a first visit the list may still
          // be loading, so undefined is held back until a list with that coId arrives; if none
          // does, nothing is chosen, and the next visit ends the wait through switchMap.
          const colleagueId$ = this.store.select(companies).pipe(
            map((all) => all.find((one) => one.coId === coid)?.id),
            filter((id) => id !== undefined),
          );
          // One value per visit is enough: without take(1), a later change of the own choice would
          // act on a page opened long before. The filter then compares with the company current at
          // that moment, so going from one page to another of the same company dispatches nothing.
          // After a colleague's page, an own choice of null does differ and is passed on.
          return (isOfColleague ? colleagueId$ : this.store.select(ownId)).pipe(
            take(1),
            filter((companyId) => companyId !== this.store.selectSignal(currentId)()),
            map((companyId) => actions.chooseCompany({ payload: { product, companyId, isOfColleague } })),
          );
        }),
      ),
    );
  }

  private loadOnVisit(sourceProduct: SourceProduct) {
    return createEffect(() =>
      this.visits.of(sourceProduct).pipe(map(() => actions.load({ payload: { sourceProduct } }))),
    );
  }

  private askWhenNoneIsCurrent(product: SourceProduct) {
    // An empty list raises no question, as there would be nothing to pick. The current company is
    // read behind observeOn, not before it: read earlier, it would still be empty when
    // companyOfColleague is about to set it from the same loadSuccess, and the user would be asked
    // in vain.
    return createEffect(() =>
      this.actions$.pipe(
        ofType(actions.loadSuccess),
        filter(({ payload }) => payload.sourceProduct === product && payload.wfmProductComponentCompanies.length > 0),
        // an address that names a company has answered by then
        observeOn(asapScheduler),
        concatLatestFrom(() => this.store.select(companySelectors[product].currentId)),
        // whoever has left is asked with the next visit
        filter(([, current]) => !current && this.visits.isOnShow(product)),
        map(() => actions.showCompanySelector({ payload: { product } })),
      ),
    );
  }

  /** Without a company there is nothing that its pages could show. */
  private ask(product: SourceProduct): Observable<ReturnType<typeof actions.chooseCompany>> {
    const { companies, currentId } = companySelectors[product];
    // The options are a snapshot taken when the question is put; a list that loads while the sheet
    // is open doesn't change them. The sheet answers with the id, which chooseCompany expects.
    const options = this.store
      .selectSignal(companies)()
      .map(({ id, name }) => ({ value: id, label: name }));
    return defer(() => this.sheet.choose(options, 'mobile.time.chooseCompany')).pipe(
      mergeMap((companyId) => {
        // Read after the answer, not before the sheet opens, because a company may have become
        // current in the meantime.
        const current = this.store.selectSignal(currentId)();
        // what is there of this company stays
        if (companyId && companyId !== current) return [actions.chooseCompany({ payload: { product, companyId } })];
        // Only a null answer with no current company leads away from the page. With a current
        // company, null leaves everything as it is.
        if (companyId === null && !current) this.service.goHomeOnCompany();
        return [];
      }),
    );
  }
}
