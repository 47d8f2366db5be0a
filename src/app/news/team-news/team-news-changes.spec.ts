import { provideEffects } from '@ngrx/effects';
import { vi } from 'vitest';
import { provideSlices } from '../../core/app-state/feature-slices';
import { testChanges } from '../../core/changes/changes.fixtures';
import { teamNewsActions as actions } from '../../core/news/team-news.actions';
import { TEAM_NEWS_FEATURE } from '../../core/news/team-news-unread';
import { NavigationService } from '../../core/navigation/navigation.service';
import { TeamNewsTasksEffects } from './team-news.effects';
import { teamNewsReducers } from './team-news.state';

const task = { teamNewsId: 12, suggestedTaskId: 3, eeid: '17' };
const assignment = { sends: '/suggested-tasks/3/assignment', loadsAnew: ['/team-news/12'] };

testChanges(
  [
    provideSlices(TEAM_NEWS_FEATURE, teamNewsReducers),
    provideEffects(TeamNewsTasksEffects),
    { provide: NavigationService, useValue: { back: vi.fn() } },
  ],
  {
    'A task is given': { ...assignment, begin: actions.createTeamNewsTask({ payload: { ...task, dueDate: null } }) },
    'A task is done': { ...assignment, begin: actions.completeTeamNewsTask({ payload: { ...task, comments: 'x' } }) },
  },
);
