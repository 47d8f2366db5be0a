import { Routes } from '@angular/router';
import { AUTH_PAGES } from '../../auth/auth.pages';
import { followsInPageRedirect, leadsToRootPage, requiresAuth, whenAppIsReady } from '../../auth/guards';
import { PAY_PAGES, loadPayRoutes } from '../../pay';
import { HOME_PAGES } from '../home/home.pages';
import { areaRoute } from './area-route';
import { COMING_PAGES } from './coming.pages';
import { LoadingPage } from './loading.page';
import { ROOT_PAGE } from './root-pages.preloading';

const loadSignInRoutes = () => import('../../auth/sign-in.routes').then((module) => module.SIGN_IN_ROUTES);
const loadHomeRoutes = () => import('../home/home.routes').then((module) => module.HOME_ROUTES);

export const routes: Routes = [
  { path: '', pathMatch: 'full', component: LoadingPage, canActivate: [followsInPageRedirect] },
  { path: 'loading', component: LoadingPage, canActivate: [followsInPageRedirect] },
  { ...areaRoute(AUTH_PAGES, loadSignInRoutes, whenAppIsReady), data: ROOT_PAGE },
  { ...areaRoute(HOME_PAGES, loadHomeRoutes), data: ROOT_PAGE },
  areaRoute(PAY_PAGES, loadPayRoutes),
  // the guard refuses these pages by their rule
  ...COMING_PAGES.map(({ route }) => ({ path: route, component: LoadingPage, canActivate: [requiresAuth] })),
  { path: '**', component: LoadingPage, canActivate: [leadsToRootPage] },
];
