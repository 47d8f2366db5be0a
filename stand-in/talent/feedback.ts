import { createHash, randomUUID } from 'node:crypto';
import type { Clock } from '../frame/clock';
import { isRecord } from '../frame/shape';
import { managersOf, reportsOf } from '../workforce';
import { pageInfo } from './check-in-meetings';
import { agreedFeedback, maya } from './feedback-history';
import { type TopicRecord, promptId, responseType, topics, versionOf } from './feedback-topics';
import { BUSINESS_ID, employeeWithId, performanceId, performancePerson, permissionsOf } from './performance-people';

const DAY = 24 * 60 * 60_000;
const MOST_AUTHORS = 30;
const BLOCK_WORDS = ['idiot'];
const WARN_WORDS = ['lazy'];

export type Answer = string | number | null;
interface Request {
  readonly id: string;
  readonly author: string;
  status: string;
  updatedAt: string;
  /** In the order of the prompts. Those of a draft are for their author alone. */
  answers?: readonly Answer[];
}
interface Feedback {
  readonly id: string;
  readonly topic: TopicRecord;
  /** Asks for feedback about themselves. */
  readonly initiator: string;
  readonly context: Readonly<Record<string, unknown>>;
  readonly createdAt: string;
  readonly startDate: string;
  dueDate: string;
  state: string;
  readonly requests: Request[];
  viewedAt: string;
}
interface AttentionItem {
  readonly itemType: 'FEEDBACK' | 'FEEDBACK_REQUEST';
  readonly requestId: string | null;
  readonly createdAt: string;
  readonly feedback: Feedback;
}
interface Page {
  readonly page?: number;
  readonly size?: number;
}
interface PromptAnswer {
  readonly promptId: string;
  readonly selectionIndex?: number | null;
  readonly unstructured?: string | null;
}

const isOpen = ({ status }: Request) => ['ASSIGNED', 'OPEN'].includes(status);
const isAnswered = ({ status }: Request) => status === 'COMPLETED';
const contextOf = ({ context }: Feedback) => String(context['skillName'] ?? context['projectName'] ?? '');
const cut = <T>(all: readonly T[], page: number, size: number) => all.slice(page * size, (page + 1) * size);
/** An order of its own, which tells nothing of that in which people were asked. */
const mark = (id: string) => createHash('sha256').update(id).digest('hex').slice(0, 16);

const person = (id: string) => {
  const employee = employeeWithId(id);
  return employee ? performancePerson(employee) : null;
};
const topicWithId = (id: string): TopicRecord => {
  const topic = topics.find((one) => one.id === id);
  if (!topic) throw new Error('No such topic');
  return topic;
};

/** Who asks whom for feedback, and what was answered. */
export class FeedbackRounds {
  private readonly all: Feedback[];
  private readonly settings = new Map<string, { id: string; feedbackSettings: unknown }>();

  constructor(private readonly clock: Clock) {
    this.all = agreedFeedback.map(({ by, topic, asked, due, people, context = {}, isSeen, state }, index) => {
      const createdAt = this.inDays(asked);
      return {
        id: `F${index + 1}`,
        topic: topicWithId(topic),
        initiator: performanceId(by),
        context,
        createdAt,
        startDate: createdAt,
        dueDate: this.inDays(due),
        state: state ?? (due > 0 ? 'CREATED' : 'COMPLETED'),
        viewedAt: isSeen ? this.inDays(0) : createdAt,
        requests: people.map(([author, status, answers, answered = asked + 1], place) => ({
          id: `F${index + 1}-R${place + 1}`,
          author: performanceId(author),
          status,
          updatedAt: this.inDays(answers ? Math.min(answered, -1) : asked),
          answers,
        })),
      };
    });
    this.settings.set(performanceId(maya), { id: 'S-1', feedbackSettings: { confirmedPledge: true } });
  }

  /** What the service answers to somebody. */
  answersFor(eeid: string) {
    const me = performanceId(eeid);
    const mayUse = () => {
      if (!permissionsOf(me).includes('NU_PERFORMANCE_CONTINUOUS_FEEDBACK')) throw new Error('No right to feedback');
    };
    const ownSettings = (id: string) => {
      if (id !== me) throw new Error('The settings of somebody else');
      return id;
    };
    const saveSettings = (id: string, settings: { feedbackSettings?: unknown }, mustExist: boolean) => {
      if (this.settings.has(ownSettings(id)) !== mustExist)
        throw new Error(mustExist ? 'No settings' : 'There are some');
      const saved = { id: this.settings.get(id)?.id ?? randomUUID(), feedbackSettings: settings.feedbackSettings };
      this.settings.set(id, saved);
      return saved;
    };
    return {
      team: () => {
        const [manager] = managersOf(eeid);
        return {
          subordinates: reportsOf(eeid).map(performancePerson),
          supervisors: manager ? [performancePerson(manager)] : [],
        };
      },
      feedbackTopics: () => (mayUse(), topics.map((topic) => this.topic(me, topic))),
      feedbackTopic: ({ id }: { id: string }) => (mayUse(), this.topic(me, topicWithId(id))),
      feedbackAttention: (page: Page) => (mayUse(), this.attention(me, page)),
      feedbackById: ({ id }: { id: string }) => this.shown(this.own(me, id)),
      feedbackByTopic: ({ topicId, context, page = 0, size = 20 }: Page & { topicId: string; context?: string }) => {
        mayUse();
        const found = this.about(me, topicId).filter((one) => !context || contextOf(one) === context);
        return {
          feedback: cut(found, page, size).map((one) => this.shown(one)),
          page: pageInfo(found.length, page, size),
        };
      },
      feedbackRequest: ({ id }: { id: string }) => {
        const { feedback, request } = this.asked(me, id);
        return { ...this.shownRequest(feedback, request, true), feedback: this.shown(feedback, false) };
      },
      createFeedback: (change: Parameters<FeedbackRounds['create']>[1]) => (mayUse(), this.create(me, change)),
      updateFeedback: ({ id, dueDate }: { id: string; dueDate: string }) => {
        const feedback = this.own(me, id);
        if (feedback.state !== 'CREATED') throw new Error('It is over');
        if (Number.isNaN(Date.parse(dueDate)) || dueDate < feedback.startDate) throw new Error('No due date');
        feedback.dueDate = dueDate;
        return { id };
      },
      answerFeedbackRequest: (answer: Parameters<FeedbackRounds['answer']>[1]) => this.answer(me, answer),
      markFeedbackViewed: ({ id }: { id: string }) => {
        this.own(me, id).viewedAt = this.clock.now().toISOString();
        return { id };
      },
      createN10nRequest: (sent: { recipientId: string; emailParams: unknown }) => {
        this.mayNudge(me);
        const link = isRecord(sent.emailParams) ? String(sent.emailParams['buttonURL']) : '';
        const isDue = this.all.some(
          (one) =>
            one.initiator === me &&
            one.requests.some(
              (request) => isOpen(request) && request.author === sent.recipientId && link.includes(`/${request.id}?`),
            ),
        );
        if (!isDue) throw new Error('Nobody waits for an answer of theirs');
        return { messageId: randomUUID() };
      },
      anonymousNudgeResponse: ({ feedbackId }: { feedbackId: string }) => {
        this.mayNudge(me);
        if (!this.own(me, feedbackId).topic.anonymous) throw new Error('It isn’t anonymous');
        return { messageId: randomUUID() };
      },
      getToxicWordsFromInput: ({ input }: { input: string }) => {
        const words = input.split(/[^\p{L}]+/u);
        const flagged = (list: readonly string[]) => words.filter((word) => list.includes(word.toLowerCase()));
        return { flaggedBlockWords: flagged(BLOCK_WORDS), flaggedWarnWords: flagged(WARN_WORDS) };
      },
      getPerformancePersonSettingById: ({ id }: { id: string }) => this.settings.get(ownSettings(id)) ?? null,
      createPerformancePersonSettingById: ({
        id,
        settings,
      }: {
        id: string;
        settings: { feedbackSettings?: unknown };
      }) => saveSettings(id, settings, false),
      patchPerformancePersonSettingById: ({ id, settings }: { id: string; settings: { feedbackSettings?: unknown } }) =>
        saveSettings(id, settings, true),
      topicContextSummariesBySubjectId: (wanted: Parameters<FeedbackRounds['contexts']>[1]) => {
        mayUse();
        if (wanted.subjectId !== me) throw new Error('What somebody else has asked about');
        return this.contexts(me, wanted);
      },
    };
  }

  private mayNudge(me: string): void {
    if (!permissionsOf(me).includes('NU_PERFORMANCE_NUDGE')) throw new Error('No right to nudge');
  }
  private inDays(days: number): string {
    return new Date(this.clock.now().getTime() + days * DAY).toISOString();
  }
  private about(me: string, topicId: string): readonly Feedback[] {
    return this.all
      .filter(({ initiator, topic }) => initiator === me && topic.id === topicId)
      .sort((one, other) => (one.createdAt < other.createdAt ? 1 : -1));
  }
  private own(me: string, id: string): Feedback {
    const feedback = this.all.find((one) => one.id === id && one.initiator === me);
    if (!feedback) throw new Error('No such feedback');
    return feedback;
  }
  private asked(me: string, requestId: string): { feedback: Feedback; request: Request } {
    for (const feedback of this.all) {
      const request = feedback.requests.find(({ id, author }) => id === requestId && author === me);
      if (request) return { feedback, request };
    }
    throw new Error('No such request');
  }

  private topic(me: string, topic: TopicRecord) {
    const found = this.about(me, topic.id);
    const uniqueContexts = [...new Set(found.map(contextOf).filter(Boolean))];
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
  private attention(me: string, { page = 0, size = 20 }: Page) {
    const found = this.all.flatMap((feedback): AttentionItem[] => {
      const mine = feedback.requests.find((request) => request.author === me && isOpen(request));
      if (mine) return [{ itemType: 'FEEDBACK_REQUEST', requestId: mine.id, createdAt: feedback.createdAt, feedback }];
      const isNew = feedback.requests.some((one) => isAnswered(one) && one.updatedAt > feedback.viewedAt);
      return feedback.initiator === me && isNew
        ? [{ itemType: 'FEEDBACK', requestId: null, createdAt: feedback.createdAt, feedback }]
        : [];
    });
    found.sort((one, other) => (one.createdAt < other.createdAt ? 1 : -1));
    return {
      items: cut(found, page, size).map((item) => ({
        ...item,
        feedback: this.shown(item.feedback, item.feedback.initiator === me),
      })),
      page: pageInfo(found.length, page, size),
    };
  }

  /** Only who has asked sees what others answer. */
  private shown(feedback: Feedback, withRequests = true) {
    const { id, topic, initiator, requests, context, state, createdAt, startDate, dueDate } = feedback;
    const listed = topic.anonymous
      ? [...requests].sort((one, other) => (mark(one.id) < mark(other.id) ? -1 : 1))
      : requests;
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
      requests: withRequests ? listed.map((request) => this.shownRequest(feedback, request)) : [],
      canceledRequests: requests.filter(({ status }) => status === 'CANCELLED').length,
    };
  }

  private shownRequest({ topic }: Feedback, request: Request, isAuthor = false) {
    const isHidden = !!topic.anonymous && !isAuthor;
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

  private create(
    me: string,
    {
      topicId,
      authors,
      entityType,
      entityId,
      startDate,
      dueDate,
      context,
    }: {
      topicId: string;
      authors: string[];
      entityType: string;
      entityId: string;
      startDate: string;
      dueDate: string;
      context: Readonly<Record<string, unknown>>;
    },
  ) {
    if (entityType !== 'PERSON' || entityId !== me) throw new Error('Feedback is about oneself');
    if (
      !authors.length ||
      authors.length > MOST_AUTHORS ||
      authors.includes(me) ||
      new Set(authors).size < authors.length
    )
      throw new Error('Between 1 and 30 others are asked');
    if (!authors.every((id) => permissionsOf(id).includes('NU_PERFORMANCE_CONTINUOUS_FEEDBACK')))
      throw new Error('Somebody can’t give feedback');
    if (Number.isNaN(Date.parse(startDate)) || !(dueDate >= startDate)) throw new Error('It is due before it starts');
    const id = `F${this.all.length + 1}`;
    const createdAt = this.clock.now().toISOString();
    this.all.push({
      id,
      topic: topicWithId(topicId),
      initiator: me,
      context,
      createdAt,
      startDate,
      dueDate,
      state: 'CREATED',
      viewedAt: createdAt,
      requests: authors.map((author, index) => ({
        id: `${id}-R${index + 1}`,
        author,
        status: 'OPEN',
        updatedAt: createdAt,
      })),
    });
    return { id };
  }

  private answer(
    me: string,
    {
      id,
      requestId,
      status,
      responses,
    }: { id: string; requestId: string; status: string; responses: readonly PromptAnswer[] },
  ) {
    const { feedback, request } = this.asked(me, requestId);
    if (feedback.id !== id || !isOpen(request)) throw new Error('It takes no answer');
    const answers = feedback.topic.prompts.map((_, index): Answer => {
      const given = responses.find((one) => one.promptId === promptId(feedback.topic, index));
      return given?.selectionIndex ?? (given?.unstructured || null);
    });
    if (status === 'SUBMITTED') {
      if (feedback.topic.prompts.some(({ optional }, index) => !optional && answers[index] === null))
        throw new Error('An answer is missing');
      request.status = 'COMPLETED';
    } else if (status !== 'DRAFT') throw new Error('Neither an answer nor a draft');
    request.answers = answers;
    request.updatedAt = this.clock.now().toISOString();
    return { id: requestId };
  }

  private contexts(
    me: string,
    wanted: {
      subjectId: string;
      topicId: string;
      page?: string;
      size?: string;
      searchContext?: string;
      exactContextMatch?: boolean;
    },
  ) {
    const { topicId, page = '0', size = '25', searchContext = '', exactContextMatch } = wanted;
    const text = searchContext.toLowerCase();
    const summaries = new Map<string, { context: string; count: number; latestCreatedAt: string }>();
    for (const one of this.about(me, topicId)) {
      const context = contextOf(one);
      const fits = exactContextMatch ? context.toLowerCase() === text : context.toLowerCase().includes(text);
      if (!context || !fits) continue;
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
}
