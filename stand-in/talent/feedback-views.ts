/*
 * Shapes stored feedback for the person who reads it. `shownFeedback` gives a whole round and
 * hands its requests to `shownRequest`, while `attentionOf`, `shownTopic` and `contextsOf` sum up
 * many rounds. Who is reading isn't found out in the first two: the caller tells it through
 * `withRequests` and `isAuthor`. Nothing here changes the stored rounds, and the functions that
 * take a list for a summary count on it being sorted with the newest first.
 */
import { createHash } from 'node:crypto';
import { pageInfo } from './check-in-meetings';
import { responseType, type TopicRecord, versionOf } from './feedback-topics';
import { BUSINESS_ID, employeeWithId, performancePerson } from './performance-people';

/**
 * A number is the chosen point of a scale, a string is free words, and null is a prompt left
 * without an answer. Point 0 is a real choice, so test for the type or for null, not for truth.
 */
export type Answer = string | number | null;
/**
 * `status`, `updatedAt` and `answers` change together when somebody answers. Answers alone don't
 * mean that the request is done: a draft has them too, while its status is still an open one.
 */
export interface FeedbackRequest {
  readonly id: string;
  readonly author: string;
  status: string;
  updatedAt: string;
  /** In the order of the prompts. Those of a draft are for their author alone. */
  answers?: readonly Answer[];
}
/**
 * `createdAt`, `viewedAt` and the `updatedAt` of requests are written by `toISOString`, in UTC and
 * in one form, which is why they can be compared as text.
 */
export interface Feedback {
  readonly id: string;
  readonly topic: TopicRecord;
  /** Asks for feedback about themselves. */
  readonly initiator: string;
  readonly context: Readonly<Record<string, unknown>>;
  readonly createdAt: string;
  readonly startDate: string;
  dueDate: string;
  state: string;
  readonly requests: FeedbackRequest[];
  viewedAt: string;
}
/**
 * `requestId` is set for an answer that is owed and null for news about a round of one's own.
 */
interface AttentionItem {
  readonly itemType: 'FEEDBACK' | 'FEEDBACK_REQUEST';
  readonly requestId: string | null;
  readonly createdAt: string;
  readonly feedback: Feedback;
}
/**
 * Pages count from 0. Whoever reads this sets the defaults.
 */
export interface Page {
  readonly page?: number;
  readonly size?: number;
}

export const isOpen = ({ status }: FeedbackRequest) => ['ASSIGNED', 'OPEN'].includes(status);
const isAnswered = ({ status }: FeedbackRequest) => status === 'COMPLETED';
/**
 * A skill goes before a project. A round with neither gives an empty string, which callers take as
 * having no context.
 */
export const contextOf = ({ context }: Feedback) => String(context['skillName'] ?? context['projectName'] ?? '');
/**
 * Page 2 of size 20 is 40 up to but without 60. A page past the end is empty.
 */
export const cut = <T>(all: readonly T[], page: number, size: number) => all.slice(page * size, (page + 1) * size);
/** An order of its own, which tells nothing of that in which people were asked. */
const mark = (id: string) => createHash('sha256').update(id).digest('hex').slice(0, 16);

/**
 * An id without an employee gives null, so a list of people keeps its length and its places.
 */
const person = (id: string) => {
  const employee = employeeWithId(id);
  return employee ? performancePerson(employee) : null;
};
/** Only who has asked sees what others answer. */
export function shownFeedback(feedback: Feedback, withRequests = true) {
  const { id, topic, initiator, requests, context, state, createdAt, startDate, dueDate } = feedback;
  // The list is copied first because `sort` works in place and would otherwise reorder the stored
  // requests, whose order `authors` is read from.
  const listed = topic.anonymous
    ? [...requests].sort((one, other) => (mark(one.id) < mark(other.id) ? -1 : 1))
    : requests;
  // Without requests the authors are left out too, yet the number of cancelled ones is still
  // counted from the stored list.
  return {
    feedbackId: id,
    topicId: topic.id,
    topicVersion: versionOf(topic),
    state,
    createdAt,
    startDate,
    dueDate,
    context,
    initiator: person(initiator),
    subjectPeople: [person(initiator)],
    authors: withRequests ? requests.map(({ author }) => person(author)) : [],
    requests: withRequests ? listed.map((request) => shownRequest(feedback, request)) : [],
    canceledRequests: requests.filter(({ status }) => status === 'CANCELLED').length,
  };
}

export function shownRequest({ topic }: Feedback, request: FeedbackRequest, isAuthor = false) {
  const isHidden = !!topic.anonymous && !isAuthor;
  // An author gets back their own answers, drafts included. For anybody else they count once the
  // request is completed; until then the empty object leaves `answers` undefined and the response
  // null.
  const { answers } = isAuthor || isAnswered(request) ? request : {};
  return {
    id: isHidden ? mark(request.id) : request.id,
    status: request.status,
    // the moment of an answer would give away who wrote it
    updatedAt: isHidden ? null : request.updatedAt,
    author: isHidden ? null : person(request.author),
    insights: [],
    response: answers
      ? {
          promptResponses: answers.map((answer, index) => ({
            ...responseType(topic, index),
            promptResponseId: `${isHidden ? mark(request.id) : request.id}-A${index + 1}`,
            selectionIndex: typeof answer === 'number' ? answer : null,
            unstructured: typeof answer === 'string' ? answer : null,
          })),
        }
      : null,
  };
}

/** With what somebody has asked about it. */
export function shownTopic(topic: TopicRecord, found: readonly Feedback[]) {
  // Rounds without a context give an empty string, which `filter(Boolean)` drops. The set keeps
  // the order in which contexts were first met.
  const uniqueContexts = [...new Set(found.map(contextOf).filter(Boolean))];
  // `found[0]` is read as the newest round, so the list must come sorted that way. An empty list
  // has no summary at all.
  return {
    id: topic.id,
    businessId: BUSINESS_ID,
    type: topic.type,
    currentVersion: versionOf(topic),
    topicSummary: found.length
      ? {
          feedbackIds: found.map(({ id }) => id),
          uniqueContexts,
          topicCount: { count: found.length, latestUpdatedAt: found[0]!.createdAt },
        }
      : null,
  };
}

/** Answers that I owe, and new ones that I haven't seen yet. */
export function attentionOf(all: readonly Feedback[], me: string, { page = 0, size = 20 }: Page) {
  const found = all.flatMap((feedback): AttentionItem[] => {
    const mine = feedback.requests.find((request) => request.author === me && isOpen(request));
    if (mine) return [{ itemType: 'FEEDBACK_REQUEST', requestId: mine.id, createdAt: feedback.createdAt, feedback }];
    // Later than the last look, not equal to it: an answer from day 3 is new for a round viewed on
    // day 2, and no longer once it is viewed on day 4.
    const isNew = feedback.requests.some((one) => isAnswered(one) && one.updatedAt > feedback.viewedAt);
    return feedback.initiator === me && isNew
      ? [{ itemType: 'FEEDBACK', requestId: null, createdAt: feedback.createdAt, feedback }]
      : [];
  });
  // Sorted before the cut, so that page 0 holds the newest of all items and not just of some.
  found.sort((one, other) => (one.createdAt < other.createdAt ? 1 : -1));
  return {
    items: cut(found, page, size).map((item) => ({
      ...item,
      feedback: shownFeedback(item.feedback, item.feedback.initiator === me),
    })),
    page: pageInfo(found.length, page, size),
  };
}

/** The skills and projects that were asked about, and how often. */
export function contextsOf(
  all: readonly Feedback[],
  wanted: {
    /**
     * These two are for the caller, who picks the rounds by them. Here `all` is taken as already
     * picked.
     */
    subjectId: string;
    topicId: string;
    page?: string;
    size?: string;
    searchContext?: string;
    exactContextMatch?: boolean;
  },
) {
  // Page and size come as text here, unlike in `Page`, and are made numbers further down.
  const { page = '0', size = '25', searchContext = '', exactContextMatch } = wanted;
  const text = searchContext.toLowerCase();
  const summaries = new Map<string, { context: string; count: number; latestCreatedAt: string }>();
  for (const one of all) {
    const context = contextOf(one);
    // An empty search is part of every text, so it keeps all contexts. With `exactContextMatch` it
    // equals just the empty context, which the next line drops, and nothing is found.
    const fits = exactContextMatch ? context.toLowerCase() === text : context.toLowerCase().includes(text);
    if (!context || !fits) continue;
    // Contexts are counted by their exact spelling, although the search ignores case. The date is
    // set at the first meeting and left alone later, so it is the latest one as long as `all`
    // starts with the newest.
    const before = summaries.get(context);
    if (before) before.count++;
    else summaries.set(context, { context, count: 1, latestCreatedAt: one.createdAt });
  }
  const found = [...summaries.values()];
  return {
    summaries: cut(found, Number(page), Number(size)),
    page: pageInfo(found.length, Number(page), Number(size)),
  };
}
