/*
 * Turns attention items into card texts and opens what a card stands for. There are two kinds: an
 * answer that the user is asked for, and answers that have come to a feedback. The kind is decided
 * once, while the card is built, and is kept in its requestId, from which the opening step reads
 * it again.
 */
import { Injectable, inject } from '@angular/core';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { TimeDisplayService } from '../../performance/time-display.service';
import { CardContents } from './feedback-card.component';
import { FeedbackDialogs } from '../shared/feedback-dialogs.service';
import { FeedbackTexts } from '../shared/feedback-texts.service';
import { FeedbackItemType } from '../shared/feedback.codes';
import { AttentionItem } from '../shared/feedback.documents';
import { FeedbackModel } from '../shared/feedback.model';
import { FEEDBACK_RESPONSE_DETAILS_PAGE } from '../feedback.pages';
import { PerformanceFeedbackService } from '../shared/performance-feedback.service';
import { topicIdsParam } from '../shared/topic-ids';

export interface AttentionCard extends CardContents {
  /**
   * Serves to tell cards apart in a list. It may hold a request's id even where requestId is null,
   * so it can't be used to decide what to open.
   */
  readonly id: string;
  readonly feedbackId: string;
  /** Of the answer that the user owes. */
  readonly requestId: string | null;
}

/** What needs the user's attention, in short. */
@Injectable({ providedIn: 'root' })
export class FeedbackCards {
  private readonly texts = inject(FeedbackTexts);
  private readonly times = inject(TimeDisplayService);
  private readonly feedback = inject(PerformanceFeedbackService);
  private readonly dialogs = inject(FeedbackDialogs);
  private readonly navigation = inject(NavigationService);

  /**
   * Keeps the order of the items, but not always their number: whoever needs the total must take
   * it from the paging data.
   */
  of(items: readonly AttentionItem[]): readonly AttentionCard[] {
    return items.flatMap(({ itemType, requestId, createdAt, feedback: record }) => {
      if (!record) return [];
      const feedback = new FeedbackModel(record, this.texts);
      // Both are needed: without an id there would be no request to open, so such an item is shown
      // as a feedback with answers.
      const isAsked = itemType === FeedbackItemType.FEEDBACK_REQUEST && !!requestId;
      const { feedbackId, feedbackName, requests } = feedback;
      // An asked card is headed by the person it is about, with the feedback's name below and the
      // due date as content. The other kind is headed by the feedback's name and counts answers: 5
      // requests of which 3 are completed give 3 and 5.
      return {
        id: requestId ?? feedbackId,
        feedbackId,
        requestId: isAsked ? requestId : null,
        title: isAsked ? feedback.subjectFullName : feedbackName,
        subtitle: isAsked ? feedbackName : this.texts.translate('mobile.perf.feedback.card.newAnswers'),
        infoText: this.times.getEventTimeDiff(createdAt),
        content: isAsked
          ? this.texts.translate('mobile.perf.feedback.card.answerBy', { date: feedback.dueDate() })
          : this.texts.translate('mobile.perf.feedback.fractional.responses', {
              completed: this.feedback.getCompletedResponses(requests),
              total: requests.length,
            }),
      };
    });
  }

  /** Leads to the answer that is asked for, or to those that have come. */
  open({ requestId, feedbackId }: AttentionCard, topicIds: readonly string[]): void {
    // Giving feedback opens through the dialogs and needs no topics. Only the details page gets
    // the topic ids, as query parameters.
    if (requestId) void this.dialogs.giveFeedback(requestId);
    else
      this.navigation.forward(FEEDBACK_RESPONSE_DETAILS_PAGE, {
        params: { feedbackId },
        queryParams: topicIdsParam(topicIds),
      });
  }
}
