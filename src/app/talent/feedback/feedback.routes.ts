/*
 * Pairs the pages of FEEDBACK_PAGES with dynamic imports, so the code of a page is loaded only
 * once its loader is called. The keys are the id values from feedback.pages.ts.
 */
import { Routes } from '@angular/router';
import { pageRoutes } from '../../core/pages/app-area';
import { FEEDBACK_PAGES } from './feedback.pages';

export const FEEDBACK_ROUTES: Routes = pageRoutes(FEEDBACK_PAGES, {
  FeedbackHubPage: () =>
    import('./home/feedback-about-me-hub.page').then((module) => module.FeedbackAboutMeHubComponent),
  FeedbackAttentionPage: () =>
    import('./home/feedback-attention.page').then((module) => module.FeedbackAttentionComponent),
  FeedbackNoAccessPage: () =>
    import('./home/feedback-no-access.page').then((module) => module.FeedbackAboutMeNoAccessPage),
  // Only the key ties a loader to its page; here the file and the class go by other names.
  TopicFeedbackDetailsListPage: () =>
    import('./topics/feedback-about-me-list.page').then((module) => module.FeedbackAboutMeListComponent),
  FeedbackContextFormPage: () =>
    import('./topics/feedback-context-form.page').then((module) => module.FeedbackContextFormPage),
  FeedbackResponseDetailsPage: () =>
    import('./responses/feedback-request-detail.page').then((module) => module.FeedbackRequestDetailComponent),
});
