import { Routes } from '@angular/router';
import { pageRoutes } from '../../core/pages/app-area';
import { LEARNING_PAGES } from './learning.pages';

export const LEARNING_ROUTES: Routes = pageRoutes(LEARNING_PAGES, {
  LaunchLearningPage: () => import('./launch-learning.page').then((module) => module.LaunchLearningPage),
});
