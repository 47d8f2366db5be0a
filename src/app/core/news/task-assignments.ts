import { EnvironmentProviders, Injectable, inject, makeEnvironmentProviders } from '@angular/core';
import { Actions, createEffect, ofType, provideEffects } from '@ngrx/effects';
import { createActionGroup, createFeatureSelector, createReducer, createSelector, on, props } from '@ngrx/store';
import { catchError, map, of } from 'rxjs';
import { provideSlices } from '../app-state/feature-slices';
import { newestOfEach } from '../lists/of-each';
import { notLoaded } from '../lists/remote-value';
import { RemoteValues, failValueOf, startBeside, takeValueOf } from '../lists/remote-values';
import { SuggestedTasksService, TaskAssignmentDetails } from './suggested-tasks.service';
import { TEAM_NEWS_FEATURE } from './team-news-unread';

interface OfAssignment {
  readonly assignmentId: string;
}
export const taskAssignmentActions = createActionGroup({
  source: 'Task Assignments',
  events: {
    'Load Task Assignment': props<{ payload: OfAssignment }>(),
    'Load Task Assignment Success': props<{ payload: OfAssignment & { readonly detail: TaskAssignmentDetails } }>(),
    'Load Task Assignment Fail': props<{ payload: OfAssignment & { readonly error: unknown } }>(),
  },
});
type Assignments = RemoteValues<TaskAssignmentDetails>;

const assignmentsReducer = createReducer<Assignments>(
  {},
  on(taskAssignmentActions.loadTaskAssignment, (all, { payload }): Assignments =>
    startBeside(all, payload.assignmentId),
  ),
  on(taskAssignmentActions.loadTaskAssignmentSuccess, (all, { payload }): Assignments =>
    takeValueOf(all, payload.assignmentId, payload.detail),
  ),
  on(taskAssignmentActions.loadTaskAssignmentFail, (all, { payload }): Assignments =>
    failValueOf(all, payload.assignmentId, payload.error),
  ),
);

/** With its loading flag and its error. */
export const selectTaskAssignmentDetails = ({ assignmentId }: OfAssignment) =>
  createSelector(
    createFeatureSelector<{ readonly taskAssignments?: Assignments } | undefined>(TEAM_NEWS_FEATURE),
    (news) => news?.taskAssignments?.[assignmentId] ?? notLoaded,
  );

@Injectable()
export class TaskAssignmentsEffects {
  private readonly actions$ = inject(Actions);
  private readonly tasks = inject(SuggestedTasksService);

  readonly loadTaskAssignment$ = createEffect(() =>
    this.actions$.pipe(
      ofType(taskAssignmentActions.loadTaskAssignment),
      newestOfEach(
        ({ payload }) => payload.assignmentId,
        ({ payload: { assignmentId } }) =>
          this.tasks.getAssignmentDetails(assignmentId).pipe(
            map((detail) => taskAssignmentActions.loadTaskAssignmentSuccess({ payload: { assignmentId, detail } })),
            catchError((error: unknown) =>
              of(taskAssignmentActions.loadTaskAssignmentFail({ payload: { assignmentId, error } })),
            ),
          ),
      ),
    ),
  );
}

/** For the routes of the pages that show what somebody was given to do. */
export const provideTaskAssignments = (): EnvironmentProviders =>
  makeEnvironmentProviders([
    provideSlices(TEAM_NEWS_FEATURE, { taskAssignments: assignmentsReducer }),
    provideEffects(TaskAssignmentsEffects),
  ]);
