/*
 * Builds the routes of the components playground: the list page and a shared child page, both
 * loaded lazily, are combined with the merged demo maps under one base path.
 */
import { Routes } from '@angular/router';
import { pageRoutes } from '../../core/pages/app-area';
import { withDemos } from '../demos';
import { COMPONENTS_PAGES } from '../playground.pages';
import { ELEMENT_DEMOS, WIDGET_DEMOS } from './component-demos';

export const COMPONENTS_ROUTES: Routes = withDemos(
  pageRoutes(COMPONENTS_PAGES, {
    // These names are the keys by which `pageRoutes` receives the loaders for `COMPONENTS_PAGES`.
    ComponentsPlaygroundPage: () =>
      import('./components-playground.page').then((module) => module.ComponentsPlaygroundPage),
    ComponentsPlaygroundChildPage: () => import('../demo.page').then((module) => module.PlaygroundDemoPage),
  }),
  { ...ELEMENT_DEMOS, ...WIDGET_DEMOS },
  '/playground/components',
);
