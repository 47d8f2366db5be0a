/*
 * Tests the rules of the feedback area on its models, date functions, services and queries,
 * without creating a component. The builders at the top make records around one topic version with
 * three questions, so that a test spells out only what it is about. A stub for the texts returns
 * keys and values instead of wording. Tests that depend on time switch to fake timers themselves,
 * and two hooks reset TestBed before and the clock after each test.
 */
import { TestBed } from '@angular/core/testing';
import { print, validate } from 'graphql';
import { Subject, of } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { performanceSchema } from '../../../../stand-in/talent/performance-schema';
import { CalendarDay } from '../../core/dates/time-kinds';
import { AlertsService } from '../../core/overlays/alerts.service';
import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { performanceForTests } from '../performance/performance.fixtures';
import { I18nContentDetail, i18nText, interpolated } from '../performance/performance.model';
import { answerScreening } from './answering/answer-screening';
import { averageRating } from './responses/average-rating';
import { areValidDates, defaultStartDateOption, dueOption, startOption } from './asking/feedback-dates';
import { FeedbackResponseDetailsService } from './responses/feedback-response-details.service';
import { FeedbackDialogs } from './shared/feedback-dialogs.service';
import { FeedbackTexts } from './shared/feedback-texts.service';
import { FeedbackTopicVersionModel, PromptResponseRecord, TopicVersionRecord } from './shared/feedback-topic.model';
import { CurrentUserQueryBuilder } from './shared/current-user-query-builder';
import { FeedbackDateOptionType, FeedbackRequestStatus, FeedbackResponseType } from './shared/feedback.codes';
import { FeedbackModel, FeedbackRequestModel, RequestRecord, missingAnswers } from './shared/feedback.model';
import { NudgeNotificationService } from './responses/nudge-notification.service';
import { Nudges } from './responses/nudges.service';
import { PerformanceFeedbackService } from './shared/performance-feedback.service';
import { PerformancePersonSettingsService } from './shared/performance-person-settings.service';
import { readTopicIds } from './shared/topic-ids';
import { PerformanceTenantConfig, ToxicWords, ToxicWordsService } from './answering/toxic-words.service';

const { OPEN_ENDED, RATING_SCALE } = FeedbackResponseType;
/**
 * translate returns the key followed by its values as JSON, so a test can look for a value such as
 * {"number":1} without knowing the wording.
 */
const texts = {
  of: (content: I18nContentDetail) => i18nText(content, 'en-US'),
  translate: (key: string, values = {}) => `${key} ${JSON.stringify(values)}`,
  day: String,
} as unknown as FeedbackTexts;
const words = (text: string) => ({ id: text, resources: [{ languageTag: 'en-US', text }] });
/**
 * Ratings are stored as indexes into this list: 0 is Never and 4 is Always.
 */
const scale = ['Never', 'Rarely', 'Sometimes', 'Often', 'Always'].map(words);

/**
 * Answers refer to the ids of the prompts, such as clear, and not to those of the entries around
 * them, such as E1. Only the third question may be left open.
 */
const version = (anonymous = false): TopicVersionRecord => ({
  topicVersionId: 'V1',
  anonymous,
  prompts: [
    { id: 'E1', required: true, prompt: prompt('clear', RATING_SCALE) },
    { id: 'E2', required: true, prompt: prompt('better', OPEN_ENDED) },
    { id: 'E3', required: false, prompt: prompt('more', OPEN_ENDED) },
  ],
});
/**
 * Open-ended prompts get the scale as well, so it is responseType that tells the two kinds apart.
 */
const prompt = (id: string, responseType: FeedbackResponseType) => ({
  id,
  responses: [{ responseType, responseTypeId: `type-${id}`, ratingScaleType: { scaleIdsI18nContent: scale } }],
});
/**
 * Without answers the response is null, which is how somebody who hasn't answered looks in these
 * tests; the status is COMPLETED all the same.
 */
const request = (author: string | null, ...promptResponses: PromptResponseRecord[]): RequestRecord => ({
  id: `R-${author}`,
  status: FeedbackRequestStatus.COMPLETED,
  author: author ? { id: author, name: { firstName: author, lastName: 'Nair' } } : null,
  response: promptResponses.length ? { promptResponses } : null,
});
/**
 * Priya and Tom are listed as authors whatever requests are passed, so a listed author may have no
 * request.
 */
const feedback = (requests: readonly RequestRecord[], anonymous = false) =>
  new FeedbackModel(
    { feedbackId: 'F1', topicVersion: version(anonymous), authors: [{ id: 'Priya' }, { id: 'Tom' }], requests },
    texts,
  );

test.each([
  ['there is none', null],
  ['it is empty', { promptResponses: [] }],
  ['it holds some', { promptResponses: [{ promptId: 'better', unstructured: 'Yes' }] }],
])('a draft holds every prompt, also where %s stored; the first point of a scale is an answer', (_, response) => {
  const record = { id: 'R1', feedback: { feedbackId: 'F1' }, response };
  const model = new FeedbackRequestModel(record, texts, new FeedbackTopicVersionModel(version(), texts));
  // In the third case 'Yes' is stored for better, but null replaces it and no text is sent. The
  // prompt more is missing from the answers and still gets its entry. The 0 for clear must not be
  // mistaken for no answer.
  expect(model.saveFeedbackRequestDraftPayload({ clear: 0, better: null })).toEqual({
    id: 'F1',
    requestId: 'R1',
    status: 'DRAFT',
    responses: [
      { promptId: 'clear', responseType: RATING_SCALE, responseTypeId: 'type-clear', selectionIndex: 0 },
      { promptId: 'better', responseType: OPEN_ENDED, responseTypeId: 'type-better' },
      { promptId: 'more', responseType: OPEN_ENDED, responseTypeId: 'type-more' },
    ],
  });
});

test('an answer of a kind that the form can’t show stays as it was given elsewhere', () => {
  const stored = { promptId: 'other', responseType: 'DATE' as FeedbackResponseType, responseTypeId: 'type-other' };
  // Both answers share one prompt id, so the model has to keep each of them and not just one for
  // the prompt. There is no topic version to look the prompt up in, either.
  const record = request('Priya', { ...stored, selectionIndex: 2 }, { ...stored, unstructured: 'May' });
  expect(new FeedbackRequestModel(record, texts, null).saveFeedbackRequestDraftPayload({}).responses).toEqual([
    { ...stored, selectionIndex: 2 },
    { ...stored, unstructured: 'May' },
  ]);
});

test.each([
  ['the same, and blanks for what was left out', { clear: 0, better: 'Yes ', more: '' }, true],
  ['another text', { clear: 0, better: 'Yes, but', more: null }, false],
  ['another point of the scale', { clear: 1, better: 'Yes', more: null }, false],
  ['an answer to what was left open', { clear: 0, better: 'Yes', more: 'No' }, false],
])('whoever tries to send what was answered before learns whether it has arrived: %s', (_, answers, hasArrived) => {
  // Nothing is stored for more, so an empty text or null for it counts as the same and 'No'
  // doesn't. The blank after 'Yes ' makes no difference.
  const sent = request(
    'Priya',
    { promptId: 'clear', responseType: RATING_SCALE, selectionIndex: 0 },
    { promptId: 'better', responseType: OPEN_ENDED, unstructured: 'Yes' },
  );
  expect(new FeedbackRequestModel(sent, texts, null).says(answers)).toBe(hasArrived);
});

test('words to somebody who couldn’t be nudged stand in the next try', async () => {
  vi.useFakeTimers();
  const askForText = vi.fn((..._: unknown[]) => Promise.resolve('By Friday, please'));
  // Only the first call answers null, which stands for a nudge that failed; later calls answer
  // with an object.
  const sendNudgeNotification = vi.fn(() => of<object | null>({})).mockReturnValueOnce(of(null));
  const { settle } = performanceForTests();
  TestBed.configureTestingModule({
    providers: [
      Nudges,
      { provide: NudgeNotificationService, useValue: { sendNudgeNotification } },
      { provide: FeedbackTexts, useValue: texts },
      { provide: AlertsService, useValue: { askForText } },
    ],
  });
  const asked = feedback([request('Tom')]);
  // Gives back the fourth argument of the latest askForText call, the text that the user starts
  // from. onNudge isn't awaited, since settle has to move the fake time on first.
  const nudge = async () => {
    void TestBed.inject(Nudges).onNudge(asked, asked.requests, { id: 'P1' });
    await settle();
    return askForText.mock.lastCall?.[3];
  };
  // The first try fails, so its words come back in the second. The second succeeds, so the third
  // starts from the usual text again.
  const usual = await nudge();
  expect(await nudge()).toBe('By Friday, please');
  expect(await nudge()).toBe(usual);
});

// A 0 for clear is an answer, while two blanks for better are none. The optional prompt more is
// never reported as missing.
test.each([
  ['nothing', {}, ['clear', 'better']],
  ['blanks', { clear: 0, better: '  ' }, ['better']],
  ['all that is required', { clear: 0, better: 'Yes' }, []],
])('with %s answered, what is missing keeps an answer from being sent', (_, answers, missing) => {
  expect(missingAnswers(new FeedbackTopicVersionModel(version(), texts).prompts, answers)).toEqual(missing);
});

/**
 * Has to run before a test injects anything, because TestBed can't be configured once it has been
 * used.
 */
const details = () => {
  TestBed.configureTestingModule({ providers: [{ provide: FeedbackTexts, useValue: texts }] });
  return TestBed.inject(FeedbackResponseDetailsService);
};

test('answers stand below their question; an empty one doesn’t, and neither does who hasn’t answered', () => {
  const asked = feedback([
    request('Priya', { promptId: 'clear', selectionIndex: 0 }, { promptId: 'better', unstructured: '' }),
    request('Tom'),
  ]);
  const service = details();
  const answers = service.getPromptsWithResponses(asked);
  // The counts follow clear, better and more. Priya's 0 for clear is an answer, her empty text for
  // better isn't, and Tom's missing response adds nothing.
  expect(answers.map(({ responses }) => responses.length)).toEqual([1, 0, 0]);
  expect(service.getAuthorNameForResponse(answers[0], 0)).toBe('Priya Nair');
});

test('an anonymous answer never meets its author, even if the service names one', () => {
  // The record names Priya although the topic version is anonymous, so the models must drop the
  // name themselves.
  const asked = feedback([request('Priya', { promptId: 'better', unstructured: 'Listen.' })], true);
  const service = details();
  const answers = service.getPromptsWithResponses(asked);
  // A number takes the place of the name.
  expect(service.getAuthorNameForResponse(answers[1], 0)).toContain('{"number":1}');
  expect(JSON.stringify(answers.map(({ responses }) => responses.map(({ author }) => author)))).not.toContain('Priya');
  // A request attached to a listed author would already tell who has answered, so none may have
  // one.
  expect(service.getAuthorsWithRequests(asked).some((one) => one.request)).toBe(false);
});

// In the first row 13 / 4 gives 3.25, which is 81.25 percent of the highest index 4 and lies
// nearest to Often. In the second, 3.5 goes up to Always. An average of 0 still expects a gradient
// of 20. Three ratings are too few to be shown, four are enough.
test.each([
  [[4, 4, 2, 3], { isShown: true, avgRating: 3.25, gradient: 81.25, avgVerbatimText: 'Often' }],
  [[4, 3, 4, 3], { isShown: true, avgVerbatimText: 'Always' }],
  [[0, 0, 0, 0], { isShown: true, gradient: 20, avgVerbatimText: 'Never' }],
  [[4, 4, 2], { isShown: false }],
])('the average of the ratings %j', (ratings, expected) => {
  // Tom is the author each time, so the requests share the id R-Tom, and still each rating has to
  // count.
  const asked = feedback(ratings.map((selectionIndex) => request('Tom', { promptId: 'clear', selectionIndex })));
  expect(averageRating(details().getPromptsWithResponses(asked)[0])).toMatchObject(expected);
});

const { NOW, IN_A_WEEK, IN_A_MONTH, PICK_A_DATE } = FeedbackDateOptionType;
/**
 * Days are plain text in the form year-month-day, so comparing them as strings follows the
 * calendar.
 */
const day = (text: string) => text as CalendarDay;

test('dates count from the start, and are those of the day on which they are used', () => {
  // Months count from 0 here, so this is ten to midnight on January 31, by local time.
  vi.useFakeTimers({ now: new Date(2024, 0, 31, 23, 50) });
  expect(defaultStartDateOption()).toEqual({ type: NOW, date: '2024-01-31' });
  // February has no 31st, so a month later ends on its last day, the 29th in the leap year 2024.
  expect(dueOption(IN_A_MONTH, day('2024-01-31'), null).date).toBe('2024-02-29');
  // Twenty minutes lead to ten past midnight on February 1. A default made once, when the module
  // loads, would still say January 31.
  vi.advanceTimersByTime(20 * 60_000);
  expect(defaultStartDateOption().date).toBe('2024-02-01');

  const start = startOption(PICK_A_DATE, day('2024-02-10'));
  // A week from February 10 is the 17th, which comes after the start. The 9th in the next line
  // doesn't, and a date not yet picked can't be valid.
  expect(areValidDates(start, dueOption(IN_A_WEEK, start.date, null))).toBe(true);
  expect(areValidDates(start, dueOption(PICK_A_DATE, start.date, day('2024-02-09')))).toBe(false);
  expect(areValidDates(start, dueOption(PICK_A_DATE, start.date, null))).toBe(false);
  // was picked yesterday
  expect(areValidDates({ type: PICK_A_DATE, date: day('2024-01-31') }, dueOption(IN_A_MONTH, start.date, null))).toBe(
    false,
  );
});
// These two hooks hold for the tests above as well, since the whole file is collected before the
// first test runs.
beforeEach(() => TestBed.resetTestingModule());
// Also runs after a test that failed, so fake time doesn't leak into the next one.
afterEach(() => void vi.useRealTimers());

// Of a list only the texts are kept, so the number 3 goes. JSON that is no list and text that is
// no JSON both give an empty list instead of an error.
test.each([
  [null, []],
  ['["T1","T2",3]', ['T1', 'T2']],
  ['{"T1":1}', []],
  ['[T1', []],
])('the topics in the address %j', (param, ids) => {
  expect(readTopicIds(param)).toEqual(ids);
});

// The preferred name wins over the first name. A placeholder without a value stays as written, and
// so does one named like a member that every object inherits. The single quotes keep JavaScript
// from filling them in itself.
test.each([
  ['${subjectFirstName} and ${initiatorName}', 'Tom and Tom Rivera'],
  ['${subjectFirstName} at ${initiatorSkillName}', 'Tom at ${initiatorSkillName}'],
  ['${constructor}', '${constructor}'],
])('%s', (text, expected) => {
  const name = { firstName: 'Tomás', preferredName: 'Tom', lastName: 'Rivera' };
  expect(interpolated(text, { subjectName: name, initiatorName: name })).toBe(expected);
});

// An error told by the service counts as an answer and gives empty settings. A failed connection
// leaves the matter open, so the observable has to fail.
test.each([
  ['an error of the service', { data: null, errors: [{ message: 'none' }] }, {}],
  ['no answer at all', null, 'unknown'],
])('after %s to the question for a user’s settings, the app knows whether there are any', async (_, answer, known) => {
  vi.useFakeTimers();
  const service = performanceForTests();
  const seen = vi.fn();
  TestBed.inject(PerformancePersonSettingsService)
    .getPersonFeedbackSettingsById('P1')
    .subscribe({ next: seen, error: () => void seen('unknown') });
  await service.settle();
  for (const request of service.sent()) {
    if (answer) request.flush(answer);
    else request.error(new ProgressEvent('error'));
  }
  await service.settle();
  // Compares all calls, so a second value or an error after the first would fail the test as well.
  expect(seen.mock.calls).toEqual([[known]]);
});

test('what is sent waits for the result of its own text, not for that of an earlier one', async () => {
  const results: Subject<ToxicWords>[] = [];
  // Each text gets a subject of its own, kept in the order of the calls, so the test decides which
  // result arrives first.
  const getToxicWords = vi.fn((text: string) => (text ? (results[results.length] = new Subject()) : of({})));
  TestBed.configureTestingModule({ providers: [{ provide: ToxicWordsService, useValue: { getToxicWords } }] });
  const screening = TestBed.runInInjectionContext(answerScreening);
  const config = new PerformanceTenantConfig({ toxicWordsConfig: { blockEnabled: true } });

  const earlier = screening.allows('You idiot', config);
  const final = screening.allows('You are kind', config);
  // The later text is answered first. Had the two calls shared one result, the earlier one would
  // now be allowed too.
  results[1]?.next({ flaggedBlockWords: [] });
  expect(await final).toBe(true);
  results[0]?.next({ flaggedBlockWords: ['idiot'] });
  expect(await earlier).toBe(false);
  // The verdict on the earlier text came last and must not replace what is shown for the later
  // one.
  expect(screening.toxicWords()).toEqual({ flaggedBlockWords: [] });

  // The same text again is answered from the result at hand, so the count of calls stays at two.
  await screening.allows('You are kind', config);
  expect(getToxicWords).toHaveBeenCalledTimes(2);
});

// The second column lists what the question must contain, the third what it must not. Only
// subordinates need a variable, so a dollar sign anywhere else would mean one declared for
// nothing.
test.each([
  [{}, [], ['employment', 'PopulationPersonResourceType', '$']],
  [{ withEmployment: true }, ['employment'], ['PopulationPersonResourceType', '$']],
  [{ withSupervisor: true }, ['employment', 'supervisor {', 'PopulationPersonResourceType'], ['subordinates', '$']],
  [
    { withSubordinates: 5 },
    ['employment', 'query currentUser($subordinateSize: Int)', 'subordinates('],
    ['supervisor {'],
  ],
])('who the user is, asked with %j, is a question that the service understands', (options, parts, others) => {
  const document = CurrentUserQueryBuilder.build(options);
  // validate returns the errors it finds, so an empty list means that the query fits the schema.
  expect(validate(performanceSchema, document)).toEqual([]);
  const question = print(document);
  // Keeps the parts that are missing, so a failing test names them instead of just saying false.
  expect(parts.filter((part) => !question.includes(part))).toEqual([]);
  expect(others.filter((part) => question.includes(part))).toEqual([]);
});

test('who asks again asks on the topic of the page on which the form opens', async () => {
  vi.useFakeTimers();
  const peers = performanceForTests();
  const open = vi.fn<FormDialogs['open']>();
  TestBed.configureTestingModule({
    providers: [
      { provide: FormDialogs, useValue: { open } },
      { provide: FeedbackTexts, useValue: texts },
    ],
  });
  await TestBed.inject(FeedbackDialogs).askAgain('T1', undefined);
  await peers.settle();
  // a tap that opens nothing prepares nothing, either
  expect(peers.sent()).toEqual([]);
  // open is a mock and runs nothing, so the test calls the function it was given. Only the
  // requests that this sends matter here, so a rejection is swallowed.
  void open.mock.lastCall![0]().catch(() => undefined);
  // Other requests may go out alongside; one of them must carry the id of the topic.
  expect((await peers.answer({})).map(({ variables }) => variables)).toContainEqual({ id: 'T1' });
});

test.each([
  ['nothing', {}, undefined],
  ['no such request', { feedbackRequest: null }, 'none'],
])('an answer with %s', async (_, answer, expected) => {
  vi.useFakeTimers();
  const peers = performanceForTests();
  const seen = vi.fn();
  // A missing result arrives as 'none', so undefined can only come from the error handler. An
  // answer without the field is thus a failure, while null in it means that there is no such
  // request.
  TestBed.inject(PerformanceFeedbackService)
    .getRequest('R1')
    .subscribe({ next: (found) => void seen(found ?? 'none'), error: () => void seen(undefined) });
  await peers.answer({ feedbackRequest: answer });
  expect(seen.mock.calls).toEqual([[expected]]);
});
