/*
 * Declares the feedback pages with their routes, and the menu entry that leads to the hub. Apart
 * from the no-access page they spread ofFeedback, which puts them under the hub and switches them
 * on with the performance gateway. The ids tie pages, hub, menu and the loaders in
 * feedback.routes.ts together.
 */
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { selectPerformanceGatewayUrl } from '../../auth/tenant/tenant.selectors';
import { AppKind, MenuEntry } from '../../core/pages/menu-entry';
import { PageMetadata } from '../../core/pages/page-metadata';

/**
 * The loaders in feedback.routes.ts are keyed by the values of these constants, not by their
 * names, so a changed value must change there too.
 */
export const FEEDBACK_HUB_PAGE = 'FeedbackHubPage';
export const FEEDBACK_ATTENTION_PAGE = 'FeedbackAttentionPage';
export const FEEDBACK_NO_ACCESS_PAGE = 'FeedbackNoAccessPage';
export const TOPIC_FEEDBACK_DETAILS_LIST_PAGE = 'TopicFeedbackDetailsListPage';
export const FEEDBACK_CONTEXT_FORM_PAGE = 'FeedbackContextFormPage';
export const FEEDBACK_RESPONSE_DETAILS_PAGE = 'FeedbackResponseDetailsPage';

const label = { translationKey: 'mobile.perf.feedback' };
const icon = 'chatbox-ellipses-outline';
/** Who may use them the performance service says, where the company has one. */
const ofFeedback = {
  hub: FEEDBACK_HUB_PAGE,
  featureFlags: {},
  // Stays live: it emits anew when the url in the store changes, and a missing url means false.
  isEnabled$Fn: (injector) => injector.get(Store).select(selectPerformanceGatewayUrl).pipe(map(Boolean)),
} satisfies Partial<PageMetadata>;

export const FEEDBACK_PAGES = [
  { ...ofFeedback, id: FEEDBACK_HUB_PAGE, route: 'feedback-about-me', label, icon, searchable: true },
  { ...ofFeedback, id: FEEDBACK_ATTENTION_PAGE, route: 'feedback-about-me/attention' },
  { hub: FEEDBACK_HUB_PAGE, id: FEEDBACK_NO_ACCESS_PAGE, route: 'feedback-about-me-no-access' },
  { ...ofFeedback, id: TOPIC_FEEDBACK_DETAILS_LIST_PAGE, route: 'feedback/topics/:topicId/:topicName' },
  { ...ofFeedback, id: FEEDBACK_CONTEXT_FORM_PAGE, route: 'feedback/context/:topicId' },
  { ...ofFeedback, id: FEEDBACK_RESPONSE_DETAILS_PAGE, route: 'feedback/responses/:feedbackId' },
] as const satisfies readonly PageMetadata[];

export const FEEDBACK_MENU: readonly MenuEntry[] = [
  { id: 'feedback', tags: [AppKind.Pellix], label, icon, pageId: FEEDBACK_HUB_PAGE },
];
