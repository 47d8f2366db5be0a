import { Injectable, inject } from '@angular/core';
import { InterpolationValues, PerformancePerson, fullNameOf } from '../../performance/performance.model';
import { FeedbackTexts } from '../shared/feedback-texts.service';
import { FeedbackPromptModel, FeedbackPromptResponseModel } from '../shared/feedback-topic.model';
import { FeedbackModel, FeedbackRequestModel } from '../shared/feedback.model';

export interface PromptAnswer {
  /** None in an anonymous feedback. */
  readonly author: PerformancePerson | null;
  readonly promptResponse: FeedbackPromptResponseModel;
  readonly insight?: FeedbackRequestModel['insights'][number];
}
export interface PromptWithResponses {
  readonly anonymous: boolean;
  readonly prompt: FeedbackPromptModel;
  readonly responses: readonly PromptAnswer[];
}
export interface AuthorWithRequest {
  readonly anonymous: boolean;
  readonly author: PerformancePerson;
  readonly request?: FeedbackRequestModel;
}

/** Arranges the answers of a feedback for those who read it. */
@Injectable({ providedIn: 'root' })
export class FeedbackResponseDetailsService {
  private readonly texts = inject(FeedbackTexts);

  getPromptsWithResponses({ topicVersion, requests, isAnonymous }: FeedbackModel): readonly PromptWithResponses[] {
    return (topicVersion?.prompts ?? []).flatMap(({ prompt }) => {
      if (!prompt) return [];
      const responses = requests.flatMap(({ author, response, insights }): PromptAnswer[] => {
        const promptResponse = response.responses.find(({ promptId }) => promptId === prompt.id);
        if (!promptResponse || this.isEmptyPromptResponse(promptResponse)) return [];
        const insight = insights.find(({ promptId }) => promptId === prompt.id);
        return [{ author: isAnonymous ? null : author, promptResponse, ...(insight && { insight }) }];
      });
      return [{ anonymous: isAnonymous, prompt, responses }];
    });
  }

  /** Who was asked. In an anonymous feedback nobody is told who has answered. */
  getAuthorsWithRequests({ authors, requests, isAnonymous }: FeedbackModel): readonly AuthorWithRequest[] {
    return authors.map((author) => {
      const request = isAnonymous ? undefined : requests.find((one) => one.author?.id === author.id);
      return { anonymous: isAnonymous, author, ...(request && { request }) };
    });
  }

  /** The first point of a scale, 0, is an answer. */
  isEmptyPromptResponse(answer: Pick<FeedbackPromptResponseModel, 'response'> | null | undefined): boolean {
    const { unstructured, selectionIndex } = answer?.response ?? {};
    return !unstructured && (selectionIndex ?? null) === null;
  }

  getInterpolationValues(
    { initiator, context }: Pick<FeedbackModel, 'initiator' | 'context'>,
    subject: PerformancePerson | null,
  ): InterpolationValues {
    return { initiatorName: initiator?.name, subjectName: subject?.name, ...context };
  }

  getAuthorNameForResponse({ anonymous, responses }: PromptWithResponses, index: number): string {
    return anonymous
      ? this.texts.translate('mobile.perf.feedback.anonymous.response', { number: index + 1 })
      : fullNameOf(responses[index]?.author);
  }
}
