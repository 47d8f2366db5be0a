import { FeedbackType } from '../shared/feedback.codes';
import { FeedbackContext } from '../shared/feedback.model';

export const SKILL_TOPIC = FeedbackType.SKILL_FEEDBACK_FIRST_PERSON;

/** For topics that are about something which the user names: the word for it. */
export function topicTypeKeyOf(type: FeedbackType | null | undefined): string | null {
  if (type === SKILL_TOPIC) return 'mobile.perf.feedback.topicType.skill';
  return type === FeedbackType.PROJECT_ASSESSMENT_FIRST_PERSON ? 'mobile.perf.feedback.topicType.project' : null;
}

export function contextFor(type: FeedbackType | null | undefined, name: string | null): FeedbackContext | undefined {
  if (!name) return undefined;
  return type === SKILL_TOPIC ? { skillName: name } : { projectName: name };
}
