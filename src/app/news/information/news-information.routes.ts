import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { provideContentSearch } from '../../core/news/content-search.service';
import { pageRoutes } from '../../core/pages/app-area';
import { provideWebPermissions } from '../permissions/web-permissions.service';
import { NewsInformationEffects, NewsInformationFileEffects } from './news-information.effects';
import { NEWS_INFORMATION_PAGES } from './news-information.pages';
import { newsInformationFeature } from './news-information.state';

export const NEWS_INFORMATION_ROUTES: Routes = [
  {
    path: '',
    providers: [
      provideContentSearch(),
      provideWebPermissions(),
      provideState(newsInformationFeature),
      provideEffects(NewsInformationEffects, NewsInformationFileEffects),
    ],
    children: pageRoutes(NEWS_INFORMATION_PAGES, {
      NewsInformationHubPage: () =>
        import('./news-information-hub.page').then((module) => module.NewsInformationHubPage),
      NewsInformationCategoryPage: () =>
        import('./news-information-category.page').then((module) => module.NewsInformationCategoryPage),
    }),
  },
];
