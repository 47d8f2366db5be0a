import { gql } from 'apollo-angular';
import { PageInfo } from '../../performance/performance.model';
import { FeedbackContext, FeedbackRecord, RequestRecord } from './feedback.model';
import { TopicRecord } from './feedback-topic.model';
import { FeedbackItemType } from './feedback.codes';

const I18N_CONTENT_DETAIL = gql`
  fragment i18nContentDetail on I18nContentDetail {
    id
    businessId
    resources {
      languageTag
      text
    }
  }
`;
const PERSON = gql`
  fragment feedbackPerson on PerformancePerson {
    id
    name {
      firstName
      lastName
      preferredName
    }
    customFields {
      PERCEPTION_DIRECTORY_FIELD {
        email
      }
    }
  }
`;
const PROMPT_RESPONSE = gql`
  fragment promptResponse on PromptResponse {
    promptId
    promptResponseId
    responseType
    responseTypeId
    selectionIndex
    unstructured
  }
`;
const TOPIC_VERSION = gql`
  ${I18N_CONTENT_DETAIL}
  fragment topicVersion on TopicVersion {
    topicVersionId
    type
    anonymous
    createdAt
    nameI18nContent {
      ...i18nContentDetail
    }
    titleI18nContent {
      ...i18nContentDetail
    }
    descriptionI18nContent {
      ...i18nContentDetail
    }
    prompts {
      id
      required
      prompt {
        id
        businessId
        i18nContent {
          ...i18nContentDetail
        }
        responses {
          promptId
          responseType
          responseTypeId
          ratingScaleType {
            id
            scaleIdsI18nContent {
              ...i18nContentDetail
            }
          }
        }
      }
    }
  }
`;
const TOPIC = gql`
  ${TOPIC_VERSION}
  fragment feedbackTopic on FeedbackTopic {
    id
    businessId
    type
    currentVersion {
      ...topicVersion
    }
    topicSummary {
      feedbackIds
      uniqueContexts
      topicCount {
        count
        latestUpdatedAt
      }
    }
  }
`;
const FEEDBACK = gql`
  ${TOPIC_VERSION}
  ${PERSON}
  fragment feedback on Feedback {
    feedbackId
    topicId
    topicVersion {
      ...topicVersion
    }
    state
    createdAt
    startDate
    dueDate
    initiator {
      ...feedbackPerson
    }
    subjectPeople {
      ...feedbackPerson
    }
    context
  }
`;
const PAGE = gql`
  fragment feedbackPage on PageInfo {
    number
    size
    totalElements
    totalPages
  }
`;

export interface AttentionItem {
  readonly itemType: FeedbackItemType;
  /** Of the answer that the user owes. */
  readonly requestId?: string | null;
  readonly createdAt?: string | null;
  readonly feedback?: FeedbackRecord | null;
}
export interface AttentionPage {
  readonly items?: readonly AttentionItem[] | null;
  readonly page?: PageInfo | null;
}
interface Paged {
  readonly page: number;
  readonly size: number;
}

/** Answers that the user owes, and new ones about them. */
export const FEEDBACK_ATTENTION = gql<{ feedbackAttention?: AttentionPage | null }, Paged>`
  ${FEEDBACK}
  ${PAGE}
  query feedbackAttention($page: Int, $size: Int) {
    feedbackAttention(page: $page, size: $size) {
      items {
        itemType
        requestId
        createdAt
        feedback {
          ...feedback
          requests {
            id
            status
          }
        }
      }
      page {
        ...feedbackPage
      }
    }
  }
`;

export const FEEDBACK_TOPICS = gql<{ feedbackTopics?: readonly TopicRecord[] | null }, Record<string, never>>`
  ${TOPIC}
  query feedbackTopics {
    feedbackTopics {
      ...feedbackTopic
    }
  }
`;
export const FEEDBACK_TOPIC = gql<{ feedbackTopic?: TopicRecord | null }, { id: string }>`
  ${TOPIC}
  query feedbackTopic($id: String!) {
    feedbackTopic(id: $id) {
      ...feedbackTopic
    }
  }
`;

export const FEEDBACK_BY_ID = gql<{ feedbackById?: FeedbackRecord | null }, { id: string }>`
  ${FEEDBACK}
  ${PROMPT_RESPONSE}
  query getFeedbackById($id: String!) {
    feedbackById(id: $id) {
      ...feedback
      canceledRequests
      authors {
        ...feedbackPerson
      }
      requests {
        id
        status
        updatedAt
        author {
          ...feedbackPerson
        }
        response {
          promptResponses {
            ...promptResponse
          }
        }
        insights {
          promptId
          text
        }
      }
    }
  }
`;

export interface FeedbackPage {
  readonly feedback?: readonly FeedbackRecord[] | null;
  readonly page?: PageInfo | null;
}
export const FEEDBACK_BY_TOPIC = gql<
  { feedbackByTopic?: FeedbackPage | null },
  Paged & { topicId: string; context?: string }
>`
  ${FEEDBACK}
  ${PAGE}
  query feedbackByTopic($topicId: String!, $context: String, $page: Int, $size: Int) {
    feedbackByTopic(topicId: $topicId, context: $context, page: $page, size: $size) {
      feedback {
        ...feedback
        requests {
          id
          status
        }
      }
      page {
        ...feedbackPage
      }
    }
  }
`;

export const FEEDBACK_REQUEST = gql<{ feedbackRequest?: RequestRecord | null }, { id: string }>`
  ${FEEDBACK}
  ${PROMPT_RESPONSE}
  query feedbackRequest($id: String!) {
    feedbackRequest(id: $id) {
      id
      status
      updatedAt
      response {
        promptResponses {
          ...promptResponse
        }
      }
      feedback {
        ...feedback
      }
    }
  }
`;

export interface TopicContextSummary {
  readonly context: string;
  readonly count?: number | null;
  readonly latestCreatedAt?: string | null;
}
export interface TopicContextPage {
  readonly summaries?: readonly TopicContextSummary[] | null;
  readonly page?: PageInfo | null;
}
export interface TopicContextQuestion {
  readonly subjectId: string;
  readonly subjectType: string;
  readonly topicId: string;
  /** The service wants these two as texts. */
  readonly page: string;
  readonly size: string;
  readonly searchContext: string;
  readonly exactContextMatch: boolean;
}
export const TOPIC_CONTEXT_SUMMARIES = gql<
  { topicContextSummariesBySubjectId?: TopicContextPage | null },
  TopicContextQuestion
>`
  ${PAGE}
  query topicContextSummaries(
    $subjectId: String!
    $subjectType: String!
    $topicId: String!
    $page: String
    $size: String
    $searchContext: String
    $exactContextMatch: Boolean
  ) {
    topicContextSummariesBySubjectId(
      subjectId: $subjectId
      subjectType: $subjectType
      topicId: $topicId
      page: $page
      size: $size
      searchContext: $searchContext
      exactContextMatch: $exactContextMatch
    ) {
      summaries {
        context
        count
        latestCreatedAt
      }
      page {
        ...feedbackPage
      }
    }
  }
`;

export interface NewFeedback {
  readonly topicId: string;
  readonly authors: readonly string[];
  readonly entityType: string;
  readonly entityId: string;
  readonly startDate: string;
  readonly dueDate: string;
  readonly context: FeedbackContext;
}
