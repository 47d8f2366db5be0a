import { Routes } from '@angular/router';
import { pageRoutes } from '../core/pages/app-area';
import { provideLocationAsk } from '../ui-kit/location/provide-location-ask';
import { EMBEDDED_PAGES } from './embedded.pages';

export const EMBEDDED_ROUTES: Routes = [
  {
    path: '',
    providers: [provideLocationAsk()],
    children: pageRoutes(EMBEDDED_PAGES, {
      QarnAppContainerPage: () =>
        import('./container/qarn-app-container.page').then((module) => module.QarnAppContainerPage),
    }),
  },
];
