import { PageMetadata } from '../../core/pages/page-metadata';

/**
 * Pages whose areas aren't built yet. Messages and links may name them already: each has its address, and a rule that is
 * off. An area that is built takes its pages out of here.
 */
const ROUTES: Readonly<Record<string, string>> = {
  FeedbackContextFormPage: 'feedback/context/:topicId',
  FeedbackResponseDetailsPage: 'feedback/responses/:feedbackId',
  TopicFeedbackDetailsListPage: 'feedback/topics/:topicId/:topicName',
};

export const COMING_PAGES: readonly PageMetadata[] = Object.entries(ROUTES).map(([id, route]) => ({
  id,
  route,
  featureFlags: { hasAny: [] },
}));
