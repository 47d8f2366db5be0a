import { Routes } from '@angular/router';
import { provideDirectorySearch } from '../../core/employee-data/directory/directory.providers';
import { provideContentSearch } from '../../core/news/content-search.service';
import { pageRoutes } from '../../core/pages/app-area';
import { SEARCH_PAGES } from '../settings/settings.pages';

export const SEARCH_ROUTES: Routes = [
  {
    path: '',
    providers: [provideContentSearch(), provideDirectorySearch()],
    children: pageRoutes(SEARCH_PAGES, {
      SearchPage: () => import('./search.page').then((module) => module.SearchPage),
    }),
  },
];
