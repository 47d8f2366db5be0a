import { Routes } from '@angular/router';
import { AUTH_PAGES } from '../../auth/auth.pages';
import { PAY_PAGES, loadPayRoutes } from '../../pay';
import { HOME_PAGES } from '../home/home.pages';
import { areaRoute } from './area-route';
import { LoadingPage } from './loading.page';

export const loadSignInRoutes = () => import('../../auth/sign-in.routes').then((module) => module.SIGN_IN_ROUTES);

export const routes: Routes = [
  { path: '', pathMatch: 'full', component: LoadingPage },
  { path: 'loading', component: LoadingPage },
  areaRoute(AUTH_PAGES, loadSignInRoutes),
  areaRoute(HOME_PAGES, () => import('../home/home.routes').then((module) => module.HOME_ROUTES)),
  areaRoute(PAY_PAGES, loadPayRoutes),
  { path: '**', redirectTo: '' },
];
