import { AppArea } from '../core/pages/app-area';
import { COMPONENTS_PAGES, FEATURES_PAGES, PLAYGROUND_PAGES, RECIPES_PAGES } from './playground.pages';

/** Shows developers every element, widget and recipe at work. Its texts are English, as the code is. */
export const playgroundArea: AppArea = {
  pages: PLAYGROUND_PAGES,
  openWith: 'playground',
  texts: 'playground',
  loadRoutes: () => import('./playground.routes').then((module) => module.PLAYGROUND_ROUTES),
  topics: [
    {
      pages: COMPONENTS_PAGES,
      loadRoutes: () => import('./components/components.routes').then((module) => module.COMPONENTS_ROUTES),
    },
    {
      pages: FEATURES_PAGES,
      loadRoutes: () => import('./features/features.routes').then((module) => module.FEATURES_ROUTES),
    },
    {
      pages: RECIPES_PAGES,
      loadRoutes: () => import('./recipes/recipes.routes').then((module) => module.RECIPES_ROUTES),
    },
  ],
};
