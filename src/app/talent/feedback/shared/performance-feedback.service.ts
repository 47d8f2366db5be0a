import { Injectable, inject } from '@angular/core';
import { gql } from 'apollo-angular';
import { Observable, map } from 'rxjs';
import { Change } from '../../../core/changes/change';
import { recordIn } from '../../../core/http/expected-answer';
import { PerformanceGraphQLClient } from '../../performance/performance-graphql.client';
import { firstNameOf } from '../../performance/performance.model';
import { FEEDBACK_REQUEST, NewFeedback } from './feedback.documents';
import { AnswerPayload, FeedbackRequestModel, RequestRecord, isAnswered, isOutstanding } from './feedback.model';
import { FeedbackRequestUpdateStatus } from './feedback.codes';

const CREATE = gql<{ createFeedback?: { id: string } | null }, NewFeedback>`
  mutation createFeedback(
    $topicId: String!
    $authors: [String!]!
    $entityType: String!
    $entityId: String!
    $startDate: String!
    $dueDate: String!
    $context: JSON!
  ) {
    createFeedback(
      topicId: $topicId
      authors: $authors
      entityType: $entityType
      entityId: $entityId
      startDate: $startDate
      dueDate: $dueDate
      context: $context
    ) {
      id
    }
  }
`;
const ANSWER = gql<{ answerFeedbackRequest?: { id: string } | null }, AnswerPayload>`
  mutation answerFeedbackRequest(
    $id: String!
    $requestId: String!
    $status: String!
    $responses: [PromptAnswerInput!]!
  ) {
    answerFeedbackRequest(id: $id, requestId: $requestId, status: $status, responses: $responses) {
      id
    }
  }
`;
const MARK_VIEWED = gql<{ markFeedbackViewed?: { id: string } | null }, { id: string }>`
  mutation markFeedbackViewed($id: String!) {
    markFeedbackViewed(id: $id) {
      id
    }
  }
`;

type Requests = readonly Pick<FeedbackRequestModel, 'status'>[];

/** Feedback as the pages ask for it, give it and count it. */
@Injectable({ providedIn: 'root' })
export class PerformanceFeedbackService {
  private readonly client = inject(PerformanceGraphQLClient);

  creation(feedback: NewFeedback): Change<unknown> {
    return {
      send: () =>
        this.client.mutate({ mutation: CREATE, variables: feedback }).pipe(map(({ data }) => data?.createFeedback)),
      isAnswer: Boolean,
      saved: 'mobile.perf.feedback.request.sent',
      refused: 'mobile.perf.feedback.request.notSent',
      lookAt: 'mobile.perf.feedback',
      loadAnew: () => this.client.askAnew('feedbackTopics', 'feedbackByTopic', 'topicContextSummaries'),
    };
  }

  answer(payload: AnswerPayload): Change<unknown> {
    const isDraft = payload.status === FeedbackRequestUpdateStatus.DRAFT;
    return {
      send: () =>
        this.client
          .mutate({ mutation: ANSWER, variables: payload })
          .pipe(map(({ data }) => data?.answerFeedbackRequest)),
      isAnswer: Boolean,
      saved: isDraft ? 'mobile.perf.feedback.draftSaved' : 'mobile.perf.feedback.answerSent',
      refused: isDraft ? 'mobile.perf.feedback.draftNotSaved' : 'mobile.perf.feedback.answerNotSent',
      lookAt: 'mobile.perf.feedback.whatNeedsAttention',
      loadAnew: () => this.loadAttentionAnew(),
    };
  }

  loadAttentionAnew(): void {
    this.client.askAnew('feedbackAttention');
  }

  /** As it stands at the service now. Null: there is no such request, or it isn't the user's. */
  getRequest(id: string): Observable<RequestRecord | null> {
    return this.client
      .query({ query: FEEDBACK_REQUEST, variables: { id }, fetchPolicy: 'network-only' })
      .pipe(map(({ data }) => recordIn(data, 'feedbackRequest').feedbackRequest ?? null));
  }

  /** What is new about it waits for nobody any more. Next time it would be told again: a failure does no harm. */
  markRequestsViewed(id: string): void {
    this.client.mutate({ mutation: MARK_VIEWED, variables: { id } }).subscribe({
      next: () => this.loadAttentionAnew(),
      error: () => undefined,
    });
  }

  sortByAuthorFirstName(requests: readonly FeedbackRequestModel[]): FeedbackRequestModel[] {
    return [...requests].sort((one, other) => firstNameOf(one.author).localeCompare(firstNameOf(other.author)));
  }
  getOutstandingRequests<R extends Requests[number]>(requests: readonly R[]): R[] {
    return requests.filter(isOutstanding);
  }
  getCompletedResponses(requests: Requests): number {
    return requests.filter(isAnswered).length;
  }
}
