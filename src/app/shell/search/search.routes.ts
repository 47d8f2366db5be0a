import { Routes } from '@angular/router';
import { pageRoutes } from '../../core/pages/app-area';
import { SEARCH_PAGES } from '../settings/settings.pages';

export const SEARCH_ROUTES: Routes = pageRoutes(SEARCH_PAGES, {
  SearchPage: () => import('./search.page').then((module) => module.SearchPage),
});
