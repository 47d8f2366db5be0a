/*
 * Builds the route of the playground's entry page, whose loader is keyed by the page's id and
 * imports the component only when called.
 */
import { Routes } from '@angular/router';
import { pageRoutes } from '../core/pages/app-area';
import { PLAYGROUND_PAGES } from './playground.pages';

export const PLAYGROUND_ROUTES: Routes = pageRoutes(PLAYGROUND_PAGES, {
  PlaygroundPage: () => import('./playground-hub.page').then((module) => module.PlaygroundHubPage),
});
