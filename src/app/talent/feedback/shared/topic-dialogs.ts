import { FeedbackTopicModel } from './feedback-topic.model';
import { FeedbackContext } from './feedback.model';
import { PerformancePersonModel } from './performance-person.service';

/** With this the dialogs close in which something was sent. */
export const SENT = 'sent';

export interface TopicDetailOptions {
  readonly topic?: FeedbackTopicModel;
  /** Of the one to load, where none is given. */
  readonly topicId?: string;
  readonly context?: FeedbackContext;
  readonly includeCreateFeedbackButton?: boolean;
}

/** The dialogs about a topic lead to each other, so each is given what opens the others. */
export interface TopicDialogs {
  showTopic(options: TopicDetailOptions): Promise<unknown>;
  askForFeedback(
    topic: FeedbackTopicModel,
    initiator: PerformancePersonModel,
    context: FeedbackContext | undefined,
  ): Promise<unknown>;
}
