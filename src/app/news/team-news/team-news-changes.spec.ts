import { inject } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { vi } from 'vitest';
import { provideSlices } from '../../core/app-state/feature-slices';
import { Change } from '../../core/changes/change';
import { Changes } from '../../core/changes/changes.service';
import { testChanges } from '../../core/changes/changes.fixtures';
import { CalendarDay } from '../../core/dates/time-kinds';
import { provideTaskAssignments, taskAssignmentActions } from '../../core/news/task-assignments';
import { teamNewsActions as actions } from '../../core/news/team-news.actions';
import { TEAM_NEWS_FEATURE } from '../../core/news/team-news-unread';
import { NavigationService } from '../../core/navigation/navigation.service';
import { TaskAssignmentChanges } from './task-assignment-changes';
import { TeamNewsTasksEffects } from './team-news.effects';
import { teamNewsReducers } from './team-news.state';

const task = { teamNewsId: 12, suggestedTaskId: 3, eeid: '17' };
const given = { sends: '/suggested-tasks/assignments/7', loadsAnew: ['/suggested-tasks/assignments/7'] };
const run = (change: Change) => inject(Changes).run('it', null, change);
const assignment = { sends: '/suggested-tasks/3/assignment', loadsAnew: ['/team-news/12'] };

testChanges(
  [
    provideSlices(TEAM_NEWS_FEATURE, teamNewsReducers),
    provideEffects(TeamNewsTasksEffects),
    provideTaskAssignments(),
    { provide: NavigationService, useValue: { back: vi.fn() } },
  ],
  {
    'A task is given': { ...assignment, begin: actions.createTeamNewsTask({ payload: { ...task, dueDate: null } }) },
    'A task is done': { ...assignment, begin: actions.completeTeamNewsTask({ payload: { ...task, comments: 'x' } }) },
    'A given task is done': {
      ...given,
      begin: () => run(inject(TaskAssignmentChanges).completion('7', 'x')),
      goesOnTo: taskAssignmentActions.loadTaskAssignment({ payload: { assignmentId: '8' } }),
    },
    'A given task is moved': {
      ...given,
      begin: () => run(inject(TaskAssignmentChanges).move('7', '2024-03-25' as CalendarDay)),
      sends: '/assignments/7/due-date',
    },
    'A given task is deleted': {
      ...given,
      begin: () => run(inject(TaskAssignmentChanges).deletion('7')),
      reads: { '/suggested-tasks/assignments/7': { assignmentId: 7 } },
    },
  },
);
