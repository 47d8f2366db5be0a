import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { provideSlices } from '../core/app-state/feature-slices';
import { testAreaLoads } from '../core/navigation/area-loads.fixtures';
import { pageShown } from '../core/navigation/navigation.fixtures';
import { teamNewsActions } from '../core/news/team-news.actions';
import { provideContentSearch } from '../core/news/content-search.service';
import { SearchContent, contentSearchFeature } from '../core/news/content-search.state';
import { TEAM_NEWS_FEATURE } from '../core/news/team-news-unread';
import { TeamNewsEffects, TeamNewsTasksEffects } from './team-news/team-news.effects';
import * as select from './team-news/team-news.state';
import { NewsInformationEffects } from './information/news-information.effects';
import { newsInformationFeature as news, selectBoxList } from './information/news-information.state';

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
      isAskedAnew: true,
      ask: pageShown('TeamNewsDetailsPage', { teamNewsId: '12' }),
      path: '/team-news/12',
      answer: entry,
      value: (state) => select.selectTeamNewsDetails({ teamNewsId: 12 })(state).value?.description,
      error: (state) => select.selectTeamNewsDetails({ teamNewsId: 12 })(state).error,
      loading: (state) => select.selectTeamNewsDetails({ teamNewsId: 12 })(state).loading,
      beside: teamNewsActions.loadTeamNewsDetails({ payload: { teamNewsId: 13 } }),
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

testAreaLoads([provideState(news), provideEffects(NewsInformationEffects)], {
  'the news by topic': {
    ask: pageShown('NewsInformationHubPage'),
    path: '/news-information/summary?items=6',
    answer: [{ contentBox: { id: 4, title: 'Safety' }, content: [] }],
    value: (state) => news.selectSummary(state as never).value,
    error: (state) => news.selectSummary(state as never).error,
  },
  'the latest news': {
    ask: pageShown('NewsInformationHubPage'),
    path: '/news-information/latest?items=30',
    answer: [],
    value: (state) => news.selectLatest(state as never).value,
    error: (state) => news.selectLatest(state as never).error,
  },
  'the news of a content box': {
    ask: pageShown('NewsInformationCategoryPage', { categoryId: '4' }),
    path: '/content-boxes/4/items?page=1&limit=30',
    answer: [{ contentId: 1, title: 'Shoes' }],
    value: (state) => selectBoxList(4)(state as never).loaded,
    error: (state) => selectBoxList(4)(state as never).error,
  },
});

testAreaLoads([provideContentSearch()], {
  'what a search finds': {
    isAskedAnew: true,
    ask: SearchContent({ searchText: 'tea' }),
    path: '/news-information/search?searchText=tea',
    answer: [{ value: '7', type: 'ITEM', label: { value: 'Tea' } }],
    value: (state) => contentSearchFeature.selectSearchResults(state as never).results.length,
    error: (state) => contentSearchFeature.selectSearchResults(state as never).error,
  },
});
