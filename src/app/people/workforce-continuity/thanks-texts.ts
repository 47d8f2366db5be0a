import { EmployeeStatusFormResponse, ReplyType } from './workforce-continuity.model';

const safety = (key: string): string => `mobile.people.safety.${key}`;
const THANKS = 'mobile.common.thankYou';

/** Keys of the heading and of the two lines, by what the answers mean. */
const REPLIES: Readonly<Record<ReplyType, readonly [title: string, line1: string, line2: string]>> = {
  [ReplyType.GLAD_SAFE]: [THANKS, safety('gladYouAreSafe'), safety('thankYouForLettingUsKnowCall')],
  [ReplyType.EMPLOYER_WILL_CONTACT]: [
    THANKS,
    safety('yourEmployerWillBeInTouch'),
    safety('thankYouForLettingUsKnowCall'),
  ],
  [ReplyType.CONTACT_SUPERVISOR]: [
    safety('contactManager'),
    safety('doNotEnterWorkplace'),
    safety('contactSupervisor'),
  ],
  [ReplyType.RECEIVED]: [safety('contactManager'), safety('answersReceived'), safety('stayAwayIfIll')],
};

export interface ThanksTexts {
  readonly title?: string;
  readonly line1Text?: string;
  readonly line2Text?: string;
  readonly customReplyText?: string;
  readonly error: boolean;
}

/** A kind of reply that this app doesn't know is an error, even where the company has found its own words. */
export function thanksTexts(response: EmployeeStatusFormResponse | undefined): ThanksTexts {
  if (!response) return { title: 'pellix.Feedback', error: true };
  const { type, customReplyMessage: reply } = response;
  const known = Object.hasOwn(REPLIES, type) ? REPLIES[type] : undefined;
  if (reply) return { title: THANKS, customReplyText: reply[0].toUpperCase() + reply.slice(1), error: !known };
  const [title, line1Text, line2Text] = known ?? [];
  return { title, line1Text, line2Text, error: !known };
}
