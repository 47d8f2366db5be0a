/*
 * Builds the routes of the embedded area from its page list, under a parent without a path that
 * carries the location providers.
 */
import { Routes } from '@angular/router';
import { pageRoutes } from '../core/pages/app-area';
import { provideLocation } from '../ui-kit/location/provide-location';
import { EMBEDDED_PAGES } from './embedded.pages';

export const EMBEDDED_ROUTES: Routes = [
  {
    path: '',
    providers: [provideLocation()],
    children: pageRoutes(EMBEDDED_PAGES, {
      // Loaded on demand; the key has to equal the page's id.
      QarnAppContainerPage: () =>
        import('./container/qarn-app-container.page').then((module) => module.QarnAppContainerPage),
    }),
  },
];
