/** What the performance service can be asked about feedback. */
export const feedbackSchema = `
  scalar JSON

  type I18nResource { languageTag: String text: String }
  type I18nContentDetail { id: String! businessId: String resources: [I18nResource] }
  type RatingScaleType { id: String! scaleIdsI18nContent: [I18nContentDetail] }
  type PromptResponse {
    promptId: String promptResponseId: String responseType: String responseTypeId: String
    ratingScaleType: RatingScaleType selectionIndex: Int unstructured: String
  }
  type Prompt { id: String! businessId: String i18nContent: I18nContentDetail responses: [PromptResponse] }
  type TopicPrompt { id: String! required: Boolean prompt: Prompt }
  type TopicVersion {
    topicVersionId: String! type: String anonymous: Boolean createdAt: String nameI18nContent: I18nContentDetail
    titleId: String titleI18nContent: I18nContentDetail descriptionId: String
    descriptionI18nContent: I18nContentDetail prompts: [TopicPrompt]
  }
  type TopicCount { count: Int latestUpdatedAt: String }
  type TopicSummary { feedbackIds: [String] uniqueContexts: [String] topicCount: TopicCount }
  type FeedbackTopic {
    id: String! businessId: String type: String currentVersion: TopicVersion topicSummary: TopicSummary
  }

  type RequestResponse { promptResponses: [PromptResponse] }
  type Insight { promptId: String text: String }
  type FeedbackRequest {
    id: String! status: String updatedAt: String author: PerformancePerson response: RequestResponse
    insights: [Insight] feedback: Feedback
  }
  type Feedback {
    feedbackId: String! topicId: String topicVersion: TopicVersion state: String createdAt: String startDate: String
    dueDate: String initiator: PerformancePerson subjectPeople: [PerformancePerson] authors: [PerformancePerson]
    context: JSON requests: [FeedbackRequest] canceledRequests: Int
  }
  type FeedbackPage { feedback: [Feedback] page: PageInfo }
  type AttentionItem { itemType: String! requestId: String createdAt: String feedback: Feedback }
  type AttentionPage { items: [AttentionItem] page: PageInfo }
  type TopicContextSummary { context: String! count: Int latestCreatedAt: String }
  type TopicContextSummaries { summaries: [TopicContextSummary] page: PageInfo }

  type Team { subordinates: [PerformancePerson] supervisors: [PerformancePerson] }
  type FeedbackSettings { confirmedPledge: Boolean }
  type PersonSettings { id: String feedbackSettings: FeedbackSettings }
  type ToxicWords { flaggedBlockWords: [String] flaggedWarnWords: [String] }
  type Changed { id: String! }
  input FeedbackSettingsInput { confirmedPledge: Boolean }
  input PersonSettingsInput { feedbackSettings: FeedbackSettingsInput }
  input PromptAnswerInput {
    promptId: String! responseType: String responseTypeId: String selectionIndex: Int unstructured: String
  }

  extend type Query {
    team: Team
    feedbackTopics: [FeedbackTopic]
    feedbackTopic(id: String!): FeedbackTopic
    feedbackAttention(page: Int, size: Int): AttentionPage
    feedbackById(id: String!): Feedback
    feedbackByTopic(topicId: String!, context: String, page: Int, size: Int): FeedbackPage
    feedbackRequest(id: String!): FeedbackRequest
    getPerformancePersonSettingById(id: String!): PersonSettings
    topicContextSummariesBySubjectId(
      subjectId: String! subjectType: String! topicId: String! page: String size: String searchContext: String
      exactContextMatch: Boolean
    ): TopicContextSummaries
  }

  extend type Mutation {
    createFeedback(
      topicId: String! authors: [String!]! entityType: String! entityId: String! startDate: String! dueDate: String!
      context: JSON!
    ): Changed
    updateFeedback(id: String!, dueDate: String!, context: JSON!): Changed
    answerFeedbackRequest(
      id: String! requestId: String! status: String! responses: [PromptAnswerInput!]!
    ): Changed
    markFeedbackViewed(id: String!): Changed
    createN10nRequest(
      clientId: String! recipientId: String! recipientEmail: String senderEmail: String templateName: String!
      subTemplate: String! emailParams: JSON!
    ): Sent
    anonymousNudgeResponse(feedbackId: String!): Sent
    getToxicWordsFromInput(input: String!): ToxicWords
    createPerformancePersonSettingById(id: String!, settings: PersonSettingsInput!): PersonSettings
    patchPerformancePersonSettingById(id: String!, settings: PersonSettingsInput!): PersonSettings
  }
`;
