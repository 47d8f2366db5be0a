/*
 * Puts the check-in pages under one route with an empty path, whose providers bring their state
 * and effects along. The loaders are keyed by page id and import a page's code only when they are
 * called.
 */
import { Routes } from '@angular/router';
import { pageRoutes } from '../../core/pages/app-area';
import { CHECK_IN_PAGES } from './workforce-continuity.pages';
import { provideWorkforceContinuity } from './workforce-continuity.providers';

export const CHECK_IN_ROUTES: Routes = [
  {
    path: '',
    providers: [provideWorkforceContinuity()],
    children: pageRoutes(CHECK_IN_PAGES, {
      WorkforceContinuityFormPage: () =>
        import('./workforce-continuity-form.page').then((module) => module.WorkforceContinuityFormPage),
      WorkforceContinuityThanksPage: () =>
        import('./workforce-continuity-thanks.page').then((module) => module.WorkforceContinuityThanksPage),
    }),
  },
];
