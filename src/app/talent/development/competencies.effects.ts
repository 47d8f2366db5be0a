import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { filter, map, switchMap } from 'rxjs';
import { isOfToday } from '../../core/lists/kept-day';
import { newestOfEach } from '../../core/lists/of-each';
import { failAs } from '../../core/logging/fail-as';
import { LoggerService } from '../../core/logging/logger.service';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { CompetenciesService } from './competencies.service';
import { competencyActions as actions } from './development.actions';
import { COMPETENCIES_LIST_PAGE, COMPETENCY_DETAIL_PAGE } from './development.pages';
import { selectCompetencyList } from './development.state';
import { pagesToCome } from './listed-records';
import { PersonKeys } from './person-keys';

@Injectable()
export class CompetenciesEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly keys = inject(PersonKeys);
  private readonly competencies = inject(CompetenciesService);
  private readonly logger = inject(LoggerService);

  readonly navigatedToCompetencies$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(COMPETENCIES_LIST_PAGE),
      switchMap((visit) => this.keys.ofVisit(visit)),
      concatLatestFrom((person) => this.store.select(selectCompetencyList(person))),
      filter(([, list]) => !isOfToday(list)),
      map(([{ employeeId }]) => actions.loadCompetencies({ payload: { employeeId, page: 1 } })),
    ),
  );
  readonly navigatedToCompetencyDetail$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(COMPETENCY_DETAIL_PAGE),
      switchMap((visit) => this.keys.ofVisit(visit, 'competencyId')),
      map((payload) => actions.loadCompetencyDetail({ payload })),
    ),
  );

  readonly refreshCompetencies$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.refreshCompetencies),
      map(({ payload: { employeeId } }) => actions.loadCompetencies({ payload: { employeeId, page: 1 } })),
    ),
  );
  readonly loadCompetencies$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadCompetencies),
      switchMap(({ payload: { employeeId, page = 1, pageSize } }) =>
        this.competencies.getCompetencies(employeeId, page, pageSize).pipe(
          map((competenciesResponse) =>
            actions.loadCompetenciesSuccess({ payload: { employeeId, competenciesResponse, page } }),
          ),
          failAs(this.logger, '[competencies.effects:loadCompetencies$] Unable to load competencies', (error) =>
            actions.loadCompetenciesFailure({ payload: { employeeId, error } }),
          ),
        ),
      ),
    ),
  );
  readonly loadAllCompetencies$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadAllCompetencies),
      switchMap(({ payload: { employeeId } }) =>
        pagesToCome(this.store.select(selectCompetencyList({ employeeId }))).pipe(
          map((page) => actions.loadCompetencies({ payload: { employeeId, page } })),
        ),
      ),
    ),
  );
  readonly loadCompetencyDetail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadCompetencyDetail),
      newestOfEach(
        ({ payload }) => `${payload.employeeId} ${payload.competencyId}`,
        ({ payload: { employeeId, competencyId } }) =>
          this.competencies.getCompetencyDetail(employeeId, competencyId).pipe(
            map((competencyDetailResponse) =>
              actions.loadCompetencyDetailSuccess({ payload: { employeeId, competencyDetailResponse } }),
            ),
            failAs(this.logger, '[competencies.effects:loadCompetencyDetail$] Unable to load a competency', (error) =>
              actions.loadCompetencyDetailFailure({ payload: { employeeId, competencyId, error } }),
            ),
          ),
      ),
    ),
  );
}
