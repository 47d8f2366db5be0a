import { PageMetadata } from '../../core/pages/page-metadata';

/**
 * Pages whose areas aren't built yet. Messages and links may name them already: each has its address, and a rule that is
 * off. An area that is built takes its pages out of here.
 */
const ROUTES: Readonly<Record<string, string>> = {
  ComponentsPlaygroundChildPage: 'playground/components/:page',
  ComponentsPlaygroundPage: 'playground/components',
  EmployeeInsightsPage: 'insights/:eeid',
  FeaturesPlaygroundPage: 'playground/features',
  FeedbackContextFormPage: 'feedback/context/:topicId',
  FeedbackResponseDetailsPage: 'feedback/responses/:feedbackId',
  GeolocationDemoPage: 'playground/geolocation',
  OpportunitiesListPage: 'opportunities',
  PlaygroundPage: 'playground',
  RecipesPlaygroundPage: 'playground/recipes',
  TopicFeedbackDetailsListPage: 'feedback/topics/:topicId/:topicName',
};

export const COMING_PAGES: readonly PageMetadata[] = Object.entries(ROUTES).map(([id, route]) => ({
  id,
  route,
  featureFlags: { hasAny: [] },
}));
