import { Routes } from '@angular/router';
import { pageRoutes } from '../../core/pages/app-area';
import { HomePage } from './home.page';
import { HOME_PAGES } from './home.pages';

export const HOME_ROUTES: Routes = pageRoutes(HOME_PAGES, { HomePage: () => Promise.resolve(HomePage) });
