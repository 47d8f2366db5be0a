import { NamedPerson, PerformancePerson, fullNameOf, interpolated } from '../../performance/performance.model';
import { RecordModel } from './feedback-record';
import {
  FeedbackPromptResponseModel,
  FeedbackTopicPromptModel,
  FeedbackTopicVersionModel,
  PromptResponseRecord,
  TopicVersionRecord,
} from './feedback-topic.model';
import {
  FeedbackRequestStatus,
  FeedbackRequestUpdateStatus,
  FeedbackResponseType,
  FeedbackState,
} from './feedback.codes';

/** A skill or a project that the feedback is about, and whatever else texts name. */
export type FeedbackContext = Readonly<Record<string, unknown>> & {
  readonly skillName?: string;
  readonly projectName?: string;
};

export interface Respondent extends PerformancePerson {
  readonly customFields?: {
    readonly PERCEPTION_DIRECTORY_FIELD?: { readonly email?: string | null } | null;
  } | null;
}
export interface RequestRecord {
  readonly id: string;
  readonly status?: FeedbackRequestStatus | null;
  readonly updatedAt?: string | null;
  /** None for those of an anonymous feedback. */
  readonly author?: Respondent | null;
  readonly response?: { readonly promptResponses?: readonly PromptResponseRecord[] | null } | null;
  readonly insights?: readonly { readonly promptId?: string | null; readonly text?: string | null }[] | null;
  readonly feedback?: FeedbackRecord | null;
}
export interface FeedbackRecord {
  readonly feedbackId: string;
  readonly topicId?: string | null;
  readonly topicVersion?: TopicVersionRecord | null;
  readonly state?: FeedbackState | null;
  readonly createdAt?: string | null;
  readonly startDate?: string | null;
  readonly dueDate?: string | null;
  readonly initiator?: PerformancePerson | null;
  readonly subjectPeople?: readonly PerformancePerson[] | null;
  readonly authors?: readonly PerformancePerson[] | null;
  readonly context?: FeedbackContext | null;
  readonly requests?: readonly RequestRecord[] | null;
  readonly canceledRequests?: number | null;
}

/** By the id of the prompt: the text, or the place on the scale. */
export type Answers = Readonly<Record<string, string | number | null | undefined>>;

export interface AnswerPayload {
  readonly id: string;
  readonly requestId: string;
  readonly status: FeedbackRequestUpdateStatus;
  readonly responses: readonly PromptResponseRecord[];
}

const ANSWERED: readonly unknown[] = [FeedbackRequestStatus.COMPLETED, FeedbackRequestStatus.SUBMITTED];
const OUTSTANDING: readonly unknown[] = [FeedbackRequestStatus.ASSIGNED, FeedbackRequestStatus.OPEN];
export const isAnswered = ({ status }: Pick<RequestRecord, 'status'>): boolean => ANSWERED.includes(status);
export const isOutstanding = ({ status }: Pick<RequestRecord, 'status'>): boolean => OUTSTANDING.includes(status);

/** One for each prompt: services may leave out what has no answer. */
function responsesTo(
  version: FeedbackTopicVersionModel | null | undefined,
  stored: readonly PromptResponseRecord[],
): readonly PromptResponseRecord[] {
  const asked = (version?.prompts ?? []).flatMap(({ prompt }): readonly PromptResponseRecord[] => {
    if (!prompt) return [];
    const { id: promptId, responseType, responseTypeId } = prompt;
    return [{ promptId, responseType, responseTypeId, ...stored.find((one) => one.promptId === promptId) }];
  });
  return [...asked, ...stored.filter(({ promptId }) => !asked.some((one) => one.promptId === promptId))];
}

/** What one person is asked, and what they have answered so far: one entry for each prompt, also before that. */
export class FeedbackRequestModel extends RecordModel<RequestRecord, FeedbackTopicVersionModel | null> {
  readonly requestId = this.record.id;
  readonly feedbackId = this.record.feedback?.feedbackId;
  readonly status = this.record.status ?? null;
  readonly updatedAt = this.record.updatedAt;
  readonly author = this.record.author ?? null;
  readonly insights = this.record.insights ?? [];
  readonly response = {
    responses: responsesTo(this.given, this.record.response?.promptResponses ?? []).map(
      (one) => new FeedbackPromptResponseModel(one, this.texts),
    ),
  };

  /** What was sent, or kept as a draft. */
  get answers(): Answers {
    const answers = this.response.responses.map(({ promptId, responseType, selectionIndex, unstructured }) => {
      const answer = responseType === FeedbackResponseType.RATING_SCALE ? selectionIndex : unstructured;
      return [promptId ?? '', answer ?? null] as const;
    });
    return Object.fromEntries(answers);
  }
  /** Services may trim texts, and leave out what is empty. */
  says(answers: Answers): boolean {
    const textOf = (all: Answers, id: string) => String(all[id] ?? '').trim();
    return Object.keys(answers).every((id) => textOf(answers, id) === textOf(this.answers, id));
  }

  submitFeedbackRequestPayload(answers: Answers): AnswerPayload {
    return this.payload(answers, FeedbackRequestUpdateStatus.SUBMITTED);
  }
  saveFeedbackRequestDraftPayload(answers: Answers): AnswerPayload {
    return this.payload(answers, FeedbackRequestUpdateStatus.DRAFT);
  }

  private payload(answers: Answers, status: FeedbackRequestUpdateStatus): AnswerPayload {
    const responses = this.response.responses.map(({ promptId, responseType, responseTypeId, ...stored }) => {
      const answer = answers[promptId ?? ''];
      const [place, text] =
        responseType === FeedbackResponseType.RATING_SCALE
          ? [answer]
          : responseType === FeedbackResponseType.OPEN_ENDED
            ? [null, answer]
            : // the form can't show it: it stays as it was given elsewhere
              [stored.selectionIndex, stored.unstructured];
      return {
        ...{ promptId, responseType, responseTypeId },
        ...(typeof place === 'number' && { selectionIndex: place }),
        ...(typeof text === 'string' && { unstructured: text }),
      };
    });
    return { id: this.feedbackId ?? '', requestId: this.requestId, status, responses };
  }
}

/** What somebody has asked several people for. */
export class FeedbackModel extends RecordModel<FeedbackRecord> {
  readonly feedbackId = this.record.feedbackId;
  readonly topicId = this.record.topicId ?? null;
  readonly topicVersion = this.record.topicVersion
    ? new FeedbackTopicVersionModel(this.record.topicVersion, this.texts)
    : null;
  readonly state = this.record.state ?? null;
  readonly createdAt = this.record.createdAt;
  readonly startDate = this.record.startDate;
  readonly dueAt = this.record.dueDate;
  readonly initiator = this.record.initiator ?? null;
  readonly authors = this.record.authors ?? [];
  readonly context = this.record.context ?? {};
  readonly canceledRequests = this.record.canceledRequests ?? 0;
  readonly requests = (this.record.requests ?? []).map(
    (request) => new FeedbackRequestModel(request, this.texts, this.topicVersion),
  );
  readonly isAnonymous = this.topicVersion?.isAnonymous ?? false;
  readonly isEmptyResponse = !this.requests.some(isAnswered);
  readonly subject: NamedPerson = this.record.subjectPeople?.[0] ?? this.initiator;
  readonly subjectFullName = fullNameOf(this.subject);
  readonly interpolationValues = {
    initiatorName: this.initiator,
    subjectName: this.subject,
    ...this.context,
  };

  /** The skill or project, else the topic. */
  get feedbackName(): string {
    return this.context.skillName || this.context.projectName || (this.topicVersion?.name ?? '');
  }
  /** What those who answer read above the questions. */
  get question(): string {
    return interpolated(this.topicVersion?.title || this.topicVersion?.name, this.interpolationValues);
  }
  /** It was sent ahead, and nobody has been asked yet. */
  get isPendingFeedback(): boolean {
    return !!this.startDate && Date.parse(this.startDate) > Date.now();
  }
  dueDate(): string {
    return this.texts.day(this.dueAt);
  }
}

/** The ids of prompts that still need an answer before it can be sent. A prompt of a kind that the app can't show needs none. */
export function missingAnswers(prompts: readonly FeedbackTopicPromptModel[], answers: Answers): readonly string[] {
  const types: readonly unknown[] = Object.values(FeedbackResponseType);
  return prompts.flatMap(({ required, prompt }) => {
    if (!required || !prompt || !types.includes(prompt.responseType)) return [];
    const answer = answers[prompt.id];
    return typeof answer === 'number' || answer?.trim() ? [] : [prompt.id];
  });
}
