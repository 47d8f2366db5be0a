import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../core/app-state/feature-slices';
import { testAreaLoads } from '../core/navigation/area-loads.fixtures';
import { pageShown } from '../core/navigation/navigation.fixtures';
import { TEAM_NEWS_FEATURE } from '../core/news/team-news-unread';
import { TeamNewsEffects, TeamNewsTasksEffects } from './team-news/team-news.effects';
import * as select from './team-news/team-news.state';

const entry = { teamNewsId: 12, eeid: '17', coid: 'C1', employeeName: 'Ann Lee', shortTitle: 'Birthday', title: 'Now' };
const ofAnn = { employeeId: '17|C1' };

testAreaLoads(
  [provideSlices(TEAM_NEWS_FEATURE, select.teamNewsReducers), provideEffects(TeamNewsEffects, TeamNewsTasksEffects)],
  {
    'the news of the team': {
      ask: pageShown('TeamNewsListPage'),
      path: '/team-news/?limit=30',
      answer: { items: [entry] },
      value: (state) => select.selectTeamNewsItems(state).length,
      error: (state) => select.selectTeamNewsList(state).error,
    },
    'the news of one person, by the number alone': {
      ask: pageShown('EmployeeNewsListPage', ofAnn),
      path: '/team-news/employee/17?limit=30&page=1',
      answer: [entry],
      value: (state) => select.selectEmployeeNewsItems(ofAnn)(state).length,
      error: (state) => select.selectEmployeeNewsState(ofAnn)(state).error,
    },
    'an entry': {
      ask: pageShown('TeamNewsDetailsPage', { teamNewsId: '12' }),
      path: '/team-news/12',
      answer: entry,
      value: (state) => select.selectTeamNewsDetails({ teamNewsId: 12 })(state).value?.description,
      error: (state) => select.selectTeamNewsDetails({ teamNewsId: 12 })(state).error,
    },
    'a suggested task': {
      ask: pageShown('CreateTeamNewsTaskPage', {}, { teamNewsId: '12', suggestedTaskId: '3' }),
      path: '/team-news/12/suggested-tasks/3',
      answer: { id: 3, title: 'Congratulate' },
      value: (state) => select.selectSuggestedTaskDetails({ suggestedTaskId: 3 })(state).value,
      error: (state) => select.selectSuggestedTaskDetails({ suggestedTaskId: 3 })(state).error,
    },
  },
);
