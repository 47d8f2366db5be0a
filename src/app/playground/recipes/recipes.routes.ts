/*
 * Builds the routes of the recipes area from a list page and a child page, both imported on
 * demand. Modal recipes aren't among the demos passed on, since the list page opens them itself.
 */
import { Routes } from '@angular/router';
import { pageRoutes } from '../../core/pages/app-area';
import { withDemos } from '../demos';
import { RECIPES_PAGES } from '../playground.pages';
import { FORM_RECIPES, PAGE_RECIPES } from './recipes';

export const RECIPES_ROUTES: Routes = withDemos(
  pageRoutes(RECIPES_PAGES, {
    RecipesPlaygroundPage: () => import('./recipes-playground.page').then((module) => module.RecipesPlaygroundPage),
    RecipesPlaygroundChildPage: () => import('../demo.page').then((module) => module.PlaygroundDemoPage),
  }),
  { ...PAGE_RECIPES, ...FORM_RECIPES },
  '/playground/recipes',
);
