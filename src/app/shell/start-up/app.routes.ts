import { Routes } from '@angular/router';
import { AUTH_PAGES } from '../../auth/auth.pages';
import { PAY_PAGES, loadPayRoutes } from '../../pay';
import { HOME_PAGES } from '../home/home.pages';
import { areaRoute } from './area-route';
import { LoadingPage } from './loading.page';
import { ROOT_PAGE } from './root-pages.preloading';

export const routes: Routes = [
  { path: '', pathMatch: 'full', component: LoadingPage },
  { path: 'loading', component: LoadingPage },
  {
    ...areaRoute(AUTH_PAGES, () => import('../../auth/sign-in.routes').then((module) => module.SIGN_IN_ROUTES)),
    data: ROOT_PAGE,
  },
  {
    ...areaRoute(HOME_PAGES, () => import('../home/home.routes').then((module) => module.HOME_ROUTES)),
    data: ROOT_PAGE,
  },
  areaRoute(PAY_PAGES, loadPayRoutes),
  { path: '**', redirectTo: '' },
];
