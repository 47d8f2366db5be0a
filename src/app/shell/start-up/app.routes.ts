import { Routes } from '@angular/router';
import { AUTH_PAGES } from '../../auth/auth.pages';
import { followsInPageRedirect, leadsToRootPage, whenAppIsReady } from '../../auth/guards';
import { SPLIT_OUTLET } from '../../core/navigation/detail-pane';
import { pageGroups } from '../../core/pages/app-area';
import { homeArea } from '../home';
import { areaRoute } from './area-route';
import { areas } from './areas';
import { LoadingPage } from './loading.page';
import { ROOT_PAGE, ROOT_PAGE_OF_USERS } from './root-pages.preloading';

const loadSignInRoutes = () => import('../../auth/sign-in.routes').then((module) => module.SIGN_IN_ROUTES);

export const routes: Routes = [
  { path: '', pathMatch: 'full', component: LoadingPage, canActivate: [followsInPageRedirect] },
  { path: 'loading', component: LoadingPage, canActivate: [followsInPageRedirect] },
  // the host loads its start page by this name, with the page to open behind it
  { path: 'index.html', component: LoadingPage, canActivate: [followsInPageRedirect] },
  { ...areaRoute({ pages: AUTH_PAGES, loadRoutes: loadSignInRoutes }, whenAppIsReady), data: ROOT_PAGE },
  ...areas
    .flatMap(pageGroups)
    .map((group) => ({ ...areaRoute(group), ...(group === homeArea && { data: ROOT_PAGE_OF_USERS }) })),
  {
    outlet: SPLIT_OUTLET,
    // an empty path would be taken for every address
    matcher: (segments) => (segments.length > 0 ? { consumed: [] } : null),
    loadComponent: () => import('../frame/detail-pane.component').then((module) => module.DetailPaneComponent),
    children: areas.flatMap(pageGroups).map((group) => areaRoute(group)),
  },
  { path: '**', component: LoadingPage, canActivate: [leadsToRootPage] },
];
