import { I18nContentDetail } from '../../performance/performance.model';
import { RecordModel } from './feedback-record';
import { FeedbackResponseType, FeedbackType } from './feedback.codes';

type Content = I18nContentDetail | null;

export interface PromptResponseRecord {
  readonly promptId?: string | null;
  readonly promptResponseId?: string | null;
  readonly responseType?: FeedbackResponseType | null;
  readonly responseTypeId?: string | null;
  readonly ratingScaleType?: {
    readonly scaleIdsI18nContent?: readonly (I18nContentDetail & { readonly id: string })[] | null;
  } | null;
  readonly selectionIndex?: number | null;
  readonly unstructured?: string | null;
}
export interface PromptRecord {
  readonly id: string;
  readonly i18nContent?: Content;
  readonly responses?: readonly PromptResponseRecord[] | null;
}
export interface TopicVersionRecord {
  readonly topicVersionId: string;
  readonly type?: FeedbackType | null;
  readonly anonymous?: boolean | null;
  readonly nameI18nContent?: Content;
  readonly titleI18nContent?: Content;
  readonly descriptionI18nContent?: Content;
  readonly prompts?:
    | readonly { readonly id: string; readonly required?: boolean | null; readonly prompt?: PromptRecord | null }[]
    | null;
}
export interface TopicRecord {
  readonly id: string;
  readonly type?: FeedbackType | null;
  readonly currentVersion?: TopicVersionRecord | null;
  readonly topicSummary?: {
    readonly feedbackIds?: readonly string[] | null;
    readonly uniqueContexts?: readonly string[] | null;
    readonly topicCount?: { readonly count?: number | null; readonly latestUpdatedAt?: string | null } | null;
  } | null;
}

/** A point of a scale, from 0. */
export interface RatingPoint {
  readonly id: string;
  readonly label: string;
  readonly position: number;
}

/** How a prompt is to be answered, or an answer to it. */
export class FeedbackPromptResponseModel extends RecordModel<PromptResponseRecord> {
  readonly response = this.record;
  readonly promptId = this.response.promptId;
  readonly responseType = this.response.responseType;
  readonly responseTypeId = this.response.responseTypeId;
  readonly selectionIndex = this.response.selectionIndex;
  readonly unstructured = this.response.unstructured;

  get ratingScalePoints(): readonly RatingPoint[] {
    const points = this.response.ratingScaleType?.scaleIdsI18nContent ?? [];
    return points.map((point, position) => ({ id: point.id, label: this.texts.of(point), position }));
  }
  get ratingScaleLabels(): readonly string[] {
    return this.ratingScalePoints.map(({ label }) => label);
  }
}

const TYPE_TEXTS: Readonly<Partial<Record<FeedbackResponseType, string>>> = {
  [FeedbackResponseType.OPEN_ENDED]: 'mobile.perf.feedback.responseType.OPEN_ENDED',
  [FeedbackResponseType.RATING_SCALE]: 'mobile.perf.feedback.responseType.RATING_SCALE',
};

export class FeedbackPromptModel extends RecordModel<PromptRecord> {
  readonly id = this.record.id;
  readonly responses = (this.record.responses ?? []).map((one) => new FeedbackPromptResponseModel(one, this.texts));
  /** The first says how it is answered. */
  readonly response = this.responses[0] ?? null;
  readonly responseType = this.response?.responseType ?? null;
  readonly responseTypeId = this.response?.responseTypeId ?? null;

  get content(): string {
    return this.texts.of(this.record.i18nContent);
  }
  get responseTypeText(): string {
    const key = this.responseType && TYPE_TEXTS[this.responseType];
    return key ? this.texts.translate(key) : '';
  }
}

export interface FeedbackTopicPromptModel {
  readonly id: string;
  readonly required: boolean;
  readonly prompt: FeedbackPromptModel | null;
}

export class FeedbackTopicVersionModel extends RecordModel<TopicVersionRecord, FeedbackType | null> {
  readonly type = this.given ?? this.record.type ?? null;
  readonly isAnonymous = !!this.record.anonymous;
  readonly prompts = (this.record.prompts ?? []).map(({ id, required, prompt }): FeedbackTopicPromptModel => ({
    id,
    required: !!required,
    prompt: prompt ? new FeedbackPromptModel(prompt, this.texts) : null,
  }));
  readonly numberOfQuestions = this.prompts.length;

  get name(): string {
    return this.texts.of(this.record.nameI18nContent);
  }
  get title(): string {
    return this.texts.of(this.record.titleI18nContent);
  }
  get description(): string {
    return this.texts.of(this.record.descriptionI18nContent);
  }
}

/** What people can ask feedback on, and how often the user has. */
export class FeedbackTopicModel extends RecordModel<TopicRecord> {
  readonly id = this.record.id;
  readonly type = this.record.type ?? null;
  readonly topicSummary = this.record.topicSummary ?? null;
  readonly currentVersion = this.record.currentVersion
    ? new FeedbackTopicVersionModel(this.record.currentVersion, this.texts, this.record.type)
    : null;
  readonly count = this.topicSummary?.topicCount?.count ?? 0;
  readonly numberOfUniqueContexts = this.topicSummary?.uniqueContexts?.length ?? 0;
  readonly latestUpdatedAt = this.topicSummary?.topicCount?.latestUpdatedAt ?? null;
}
