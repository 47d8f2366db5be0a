import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../core/app-state/feature-slices';
import { providePeople } from '../../core/employee-data/people.providers';
import { pageRoutes } from '../../core/pages/app-area';
import { provideStoredPaths } from '../../core/storage-sync/storage-sync.meta-reducer';
import { PEOPLE_FEATURE } from '../people.state';
import { OrgChartEffects } from './org-chart.effects';
import { ORG_CHART_PAGES } from './org-chart.pages';
import { orgChartReducer } from './org-chart.state';

export const ORG_CHART_ROUTES: Routes = [
  {
    path: '',
    providers: [
      providePeople(),
      provideSlices(PEOPLE_FEATURE, { orgChart: orgChartReducer }),
      provideStoredPaths({ secure: ['people.orgChart.recents'] }),
      provideEffects(OrgChartEffects),
    ],
    children: pageRoutes(ORG_CHART_PAGES, {
      OrgChartPage: () => import('./org-chart.page').then((module) => module.OrgChartPage),
    }),
  },
];
