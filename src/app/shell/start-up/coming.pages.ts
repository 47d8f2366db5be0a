import { PageMetadata } from '../../core/pages/page-metadata';

/**
 * Pages whose areas aren't built yet. Messages and links may name them already: each has its address, and a rule that is
 * off. An area that is built takes its pages out of here.
 */
const ROUTES: Readonly<Record<string, string>> = {
  CompetenciesListPage: 'competencies/:employeeId',
  CompetencyDetailPage: 'competencies/:employeeId/:competencyId',
  EmployeeGoalDetailPage: 'goals/:employeeId/:goalId',
  EmployeeGoalListPage: 'goals/:employeeId',
  EmployeeInsightsPage: 'insights/:eeid',
  FeedbackContextFormPage: 'feedback/context/:topicId',
  FeedbackResponseDetailsPage: 'feedback/responses/:feedbackId',
  HrsdKnowledgeBaseArticlePage: 'knowledge-base/articles/:articleId',
  HrsdKnowledgeBaseCategoryPage: 'knowledge-base/categories/:categoryId',
  HrsdKnowledgeBaseRequestDetailPage: 'knowledge-base/requests/:requestId',
  HrsdKnowledgeBaseRequestsPage: 'knowledge-base/requests',
  NotesListPage: 'notes/:employeeId',
  OpportunitiesListPage: 'opportunities',
  TeamGoalDetailPage: 'team/goals/:goalId',
  TeamGoalListPage: 'team/goals',
  TopicFeedbackDetailsListPage: 'feedback/topics/:topicId/:topicName',
  ViewNotePage: 'notes/:employeeId/:noteId',
};

export const COMING_PAGES: readonly PageMetadata[] = Object.entries(ROUTES).map(([id, route]) => ({
  id,
  route,
  featureFlags: { hasAny: [] },
}));
