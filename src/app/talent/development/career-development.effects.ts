import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { combineLatest, filter, map, mergeMap, switchMap, take, tap } from 'rxjs';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { MYSELF } from '../../core/ids/employee-id';
import { isOfToday } from '../../core/lists/kept-day';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { competencyActions, goalActions, noteActions } from './development.actions';
import {
  CAREER_DEVELOPMENT_HUB_PAGE,
  COMPETENCIES_LIST_PAGE,
  COMPETENCY_DETAIL_PAGE,
  EMPLOYEE_GOAL_DETAIL_PAGE,
  EMPLOYEE_GOAL_LIST_PAGE,
  NOTES_LIST_PAGE,
} from './development.pages';
import { selectCompetencyList, selectEmployeeGoalList, selectNoteList } from './development.state';
import { PersonKeys } from './person-keys';

/** What the pages about one person have in common. */
@Injectable()
export class CareerDevelopmentEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly keys = inject(PersonKeys);
  private readonly employeeDataSvc = inject(EmployeeDataService);

  /** The notes can be linked to any of the goals and competencies, so that their page needs these as well. */
  readonly navigateToCareerDevelopmentHubPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage([CAREER_DEVELOPMENT_HUB_PAGE, NOTES_LIST_PAGE]),
      switchMap((visit) => this.keys.ofVisit(visit)),
      switchMap(({ employeeId }) =>
        combineLatest([
          this.store.select(selectEmployeeGoalList({ employeeId })),
          this.store.select(selectCompetencyList({ employeeId })),
          this.store.select(selectNoteList({ employeeId })),
        ]).pipe(
          take(1),
          filter((lists) => !lists.every(isOfToday)),
          map(() => ({ payload: { employeeId, page: 1 } })),
        ),
      ),
      mergeMap((first) => [
        goalActions.loadEmployeeGoals(first),
        competencyActions.loadCompetencies(first),
        noteActions.loadNotes(first),
      ]),
    ),
  );

  readonly loadProfileIfMissing$ = createEffect(
    () =>
      this.actions$.pipe(
        navigatedToPage([
          CAREER_DEVELOPMENT_HUB_PAGE,
          COMPETENCY_DETAIL_PAGE,
          COMPETENCIES_LIST_PAGE,
          EMPLOYEE_GOAL_LIST_PAGE,
          EMPLOYEE_GOAL_DETAIL_PAGE,
          NOTES_LIST_PAGE,
        ]),
        tap(({ params }) =>
          this.employeeDataSvc.loadUnknownEmployee((params['employeeId'] as string | undefined) ?? MYSELF),
        ),
      ),
    { dispatch: false },
  );
}
