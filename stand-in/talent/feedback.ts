/*
 * Keeps the feedback rounds in memory and decides who may do what with them. `answersFor` binds
 * one person and returns operations that share the same rounds and settings, so what one person
 * changes shows up in the next call of another. `create` adds a round with open requests, `answer`
 * fills one of them, and the functions of feedback-views shape what is read. `own` and `asked`
 * find things by id and person at once. A refusal is a thrown error, and the checks run before
 * anything is changed.
 */
import { randomUUID } from 'node:crypto';
import type { Clock } from '../frame/clock';
import { isRecord } from '../frame/shape';
import { managersOf, reportsOf } from '../workforce';
import { pageInfo } from './check-in-meetings';
import { agreedFeedback, maya } from './feedback-history';
import { promptId, type TopicRecord, topics, topicWithId } from './feedback-topics';
import {
  type Answer,
  attentionOf,
  contextOf,
  contextsOf,
  cut,
  type Feedback,
  type FeedbackRequest,
  isOpen,
  type Page,
  shownFeedback,
  shownRequest,
  shownTopic,
} from './feedback-views';
import { performanceId, performancePerson, permissionsOf } from './performance-people';

const DAY = 24 * 60 * 60_000;
/**
 * The error text in `create` names this number in words of its own; change both together.
 */
const MOST_AUTHORS = 30;
/**
 * Words are lowered before they are compared with these lists, so an entry with a capital letter
 * would match nothing.
 */
const BLOCK_WORDS = ['idiot'];
const WARN_WORDS = ['lazy'];

/**
 * If both kinds of answer are given, `selectionIndex` wins.
 */
interface PromptAnswer {
  readonly promptId: string;
  readonly selectionIndex?: number | null;
  readonly unstructured?: string | null;
}

/** Who asks whom for feedback, and what was answered. */
export class FeedbackRounds {
  private readonly all: Feedback[];
  /**
   * By performance id, not by `eeid`.
   */
  private readonly settings = new Map<string, { id: string; feedbackSettings: unknown }>();

  constructor(private readonly clock: Clock) {
    this.all = agreedFeedback.map(({ by, topic, asked, due, people, context = {}, isSeen, state }, index) => {
      // Taken once, because `inDays` reads the clock at each call: the start and the first
      // `viewedAt` have to be the very same moment as the creation.
      const createdAt = this.inDays(asked);
      // The days count from now, with the past below zero. A round asked at -10 has its answers at
      // -9 unless told otherwise, and those are new as long as `viewedAt` is still at -10; with
      // `isSeen` it is now, and they are old. `Math.min` keeps answers at least a day back: asked
      // at -1, they would fall on 0 and are set to -1.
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
    // One person starts with settings. For her patching works and creating is refused; for others
    // it is the other way round until they have created some.
    this.settings.set(performanceId(maya), { id: 'S-1', feedbackSettings: { confirmedPledge: true } });
  }

  /** What the service answers to somebody. */
  answersFor(eeid: string) {
    // Rounds and settings go by this id, while the lists of managers and reports are asked with
    // `eeid`.
    const me = performanceId(eeid);
    // Stands before a comma in many of the operations below: the check runs first and throws, else
    // the value after the comma is returned.
    const mayUse = () => {
      if (!permissionsOf(me).includes('NU_PERFORMANCE_CONTINUOUS_FEEDBACK')) throw new Error('No right to feedback');
    };
    // Hands the id back, so that the check can stand right where the id is used.
    const ownSettings = (id: string) => {
      if (id !== me) throw new Error('The settings of somebody else');
      return id;
    };
    // One path for creating and patching. `mustExist` is what the map has to say about the id
    // beforehand, so neither can do the work of the other.
    const saveSettings = (id: string, settings: { feedbackSettings?: unknown }, mustExist: boolean) => {
      if (this.settings.has(ownSettings(id)) !== mustExist)
        throw new Error(mustExist ? 'No settings' : 'There are some');
      // The id of existing settings is kept, and new ones get a random one. `feedbackSettings` is
      // replaced as a whole, not merged with what was there.
      const saved = { id: this.settings.get(id)?.id ?? randomUUID(), feedbackSettings: settings.feedbackSettings };
      this.settings.set(id, saved);
      return saved;
    };
    return {
      team: () => {
        // Takes the first manager of the list; somebody without any gets an empty list of
        // supervisors.
        const [manager] = managersOf(eeid);
        return {
          subordinates: reportsOf(eeid).map(performancePerson),
          supervisors: manager ? [performancePerson(manager)] : [],
        };
      },
      feedbackTopics: () => (mayUse(), topics.map((topic) => this.shownTopic(me, topic))),
      feedbackTopic: ({ id }: { id: string }) => (mayUse(), this.shownTopic(me, topicWithId(id))),
      feedbackAttention: (page: Page) => (mayUse(), attentionOf(this.all, me, page)),
      feedbackById: ({ id }: { id: string }) => shownFeedback(this.own(me, id)),
      feedbackByTopic: ({ topicId, context, page = 0, size = 20 }: Page & { topicId: string; context?: string }) => {
        mayUse();
        // Without a context, or with an empty one, all rounds of the topic stay. Otherwise it must
        // match exactly, upper and lower case included.
        const found = this.about(me, topicId).filter((one) => !context || contextOf(one) === context);
        return {
          feedback: cut(found, page, size).map((one) => shownFeedback(one)),
          page: pageInfo(found.length, page, size),
        };
      },
      feedbackRequest: ({ id }: { id: string }) => {
        const { feedback, request } = this.asked(me, id);
        // The request is shown as to its author, with a draft if there is one. The round around it
        // comes without requests, so that who answers doesn't get the list of the others asked.
        return { ...shownRequest(feedback, request, true), feedback: shownFeedback(feedback, false) };
      },
      createFeedback: (change: Parameters<FeedbackRounds['create']>[1]) => (mayUse(), this.create(me, change)),
      updateFeedback: ({ id, dueDate }: { id: string; dueDate: string }) => {
        const feedback = this.own(me, id);
        if (feedback.state !== 'CREATED') throw new Error('It is over');
        // The dates are compared as text, which is their order in time if both are ISO dates of
        // the same form. Due on the start itself is allowed.
        if (Number.isNaN(Date.parse(dueDate)) || dueDate < feedback.startDate) throw new Error('No due date');
        feedback.dueDate = dueDate;
        return { id };
      },
      answerFeedbackRequest: (answer: Parameters<FeedbackRounds['answer']>[1]) => this.answer(me, answer),
      markFeedbackViewed: ({ id }: { id: string }) => {
        // Answers completed up to this moment no longer count as new in `attentionOf`.
        this.own(me, id).viewedAt = this.clock.now().toISOString();
        return { id };
      },
      createN10nRequest: (sent: { recipientId: string; emailParams: unknown }) => {
        this.mayNudge(me);
        // Parameters that aren't a record give an empty link, which contains no request, so the
        // reminder is refused below.
        const link = isRecord(sent.emailParams) ? String(sent.emailParams['buttonURL']) : '';
        // The request must be mine, open, addressed to this recipient and named in the link. The
        // slash and the question mark close the id in: without them a link to F1-R12 would also
        // fit F1-R1.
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
      // Takes just the round, unlike the reminder above, which names a recipient.
      anonymousNudgeResponse: ({ feedbackId }: { feedbackId: string }) => {
        this.mayNudge(me);
        if (!this.own(me, feedbackId).topic.anonymous) throw new Error('It isn’t anonymous');
        return { messageId: randomUUID() };
      },
      getToxicWordsFromInput: ({ input }: { input: string }) => {
        // Splits at everything that isn't a letter of any script, so accents don't break a word.
        // 'Lazy, idiot!' gives 'Lazy', 'idiot' and an empty piece, which is in neither list.
        const words = input.split(/[^\p{L}]+/u);
        // Whole words count, not parts of them. They are returned as typed and as often as they
        // occur.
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
      topicContextSummariesBySubjectId: (
        wanted: Parameters<typeof contextsOf>[1] & { subjectId: string; topicId: string },
      ) => {
        mayUse();
        // The rounds are looked up for `me` in any case; a request about another person is refused
        // rather than answered with my own.
        if (wanted.subjectId !== me) throw new Error('What somebody else has asked about');
        return contextsOf(this.about(me, wanted.topicId), wanted);
      },
    };
  }

  private mayNudge(me: string): void {
    if (!permissionsOf(me).includes('NU_PERFORMANCE_NUDGE')) throw new Error('No right to nudge');
  }
  /**
   * Keeps the time of day and adds full days of 24 hours in UTC; a negative number leads into the
   * past.
   */
  private inDays(days: number): string {
    return new Date(this.clock.now().getTime() + days * DAY).toISOString();
  }
  /**
   * Newest first, which `shownTopic` and `contextsOf` rely on. `filter` has already made a new
   * array, so the sort leaves `all` in its order.
   */
  private about(me: string, topicId: string): readonly Feedback[] {
    return this.all
      .filter(({ initiator, topic }) => initiator === me && topic.id === topicId)
      .sort((one, other) => (one.createdAt < other.createdAt ? 1 : -1));
  }
  private shownTopic(me: string, topic: TopicRecord) {
    return shownTopic(topic, this.about(me, topic.id));
  }
  /**
   * A round of somebody else gives the same error as one that doesn't exist.
   */
  private own(me: string, id: string): Feedback {
    const feedback = this.all.find((one) => one.id === id && one.initiator === me);
    if (!feedback) throw new Error('No such feedback');
    return feedback;
  }
  /**
   * Returns the stored objects themselves, not copies: `answer` writes into the request that it
   * gets from here.
   */
  private asked(me: string, requestId: string): { feedback: Feedback; request: FeedbackRequest } {
    for (const feedback of this.all) {
      const request = feedback.requests.find(({ id, author }) => id === requestId && author === me);
      if (request) return { feedback, request };
    }
    throw new Error('No such request');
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
    // Nobody, too many, oneself or somebody twice is refused. The set finds the doubles: three ids
    // with two alike leave a size of 2, less than 3.
    if (
      !authors.length ||
      authors.length > MOST_AUTHORS ||
      authors.includes(me) ||
      new Set(authors).size < authors.length
    )
      throw new Error('Between 1 and 30 others are asked');
    if (!authors.every((id) => permissionsOf(id).includes('NU_PERFORMANCE_CONTINUOUS_FEEDBACK')))
      throw new Error('Somebody can’t give feedback');
    // Written with a negation so that a missing due date is refused too, since a comparison with
    // undefined is false.
    if (Number.isNaN(Date.parse(startDate)) || !(dueDate >= startDate)) throw new Error('It is due before it starts');
    // The number follows from the length of the list, going on from the rounds of the constructor.
    // This holds while rounds are added and not removed; after a removal an id could come twice.
    const id = `F${this.all.length + 1}`;
    const createdAt = this.clock.now().toISOString();
    // `topicWithId` throws for an unknown topic while the record is still being built, so nothing
    // has been added then.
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
    // The round and the request must belong together, and a completed request can't be answered
    // again.
    if (feedback.id !== id || !isOpen(request)) throw new Error('It takes no answer');
    // Goes through the prompts, not the responses, so the answers lie in the order of the prompts
    // however they were sent, and responses to unknown prompts are dropped.
    const answers = feedback.topic.prompts.map((_, index): Answer => {
      const given = responses.find((one) => one.promptId === promptId(feedback.topic, index));
      // `??` keeps a chosen point 0, while `||` turns empty words into null. For T-PULSE, an
      // answer to the second prompt alone becomes null and the words.
      return given?.selectionIndex ?? (given?.unstructured || null);
    });
    if (status === 'SUBMITTED') {
      // A draft may have gaps, but a submitted answer needs every prompt that isn't optional. In
      // the example above the first prompt is required, so submitting fails.
      if (feedback.topic.prompts.some(({ optional }, index) => !optional && answers[index] === null))
        throw new Error('An answer is missing');
      request.status = 'COMPLETED';
    } else if (status !== 'DRAFT') throw new Error('Neither an answer nor a draft');
    // Reached by drafts and submitted answers alike. A draft replaces the one before it and leaves
    // the status open.
    request.answers = answers;
    request.updatedAt = this.clock.now().toISOString();
    return { id: requestId };
  }
}
