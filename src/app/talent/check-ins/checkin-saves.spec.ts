/*
 * Checks how a row of saves goes on when answers get lost. Each test starts a save, answers the
 * waiting requests one after the other, and compares what was asked and how the saves ended. The
 * order of the answers matters, because a lost save is followed by a look at the service, and a
 * meeting found there by a request for its lock.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { performanceForTests } from '../performance/performance.fixtures';
import { CheckIn, CheckInChange } from './check-in.model';
import { CheckinSaves } from './checkin-saves';

const LOST = 504;
/**
 * The user comes first and the other person second: the search for a lost meeting takes its
 * creator and its participant from these places.
 */
const written = (title: string): CheckInChange => ({
  title,
  participants: ['me', 'priya'],
  schedule: { startAt: '2024-03-18T16:00:00Z' },
  topics: [],
});
/** As the service has it. */
const kept = (title: string, meeting: CheckIn = {}): CheckIn => ({
  ...written(title),
  id: 'M1',
  createdBy: 'me',
  updatedAt: 'T1',
  ...meeting,
});
const listOf = (...checkInList: readonly CheckIn[]) => ({ checkIns: { _embedded: { checkInList }, page: null } });
/**
 * Only the lock's own data count here. The saved id is that of the meeting found, so the first
 * test goes on with M2 although this says M1.
 */
const lock = { updateCheckinLock: { id: 'M1', available: true, lockUntil: '2024-03-18T16:15:00' } };

let service: ReturnType<typeof performanceForTests>;
let saves: CheckinSaves;
const ended: string[] = [];

beforeEach(() => {
  vi.useFakeTimers();
  // The list is shared by all tests and a constant, so it is emptied in place.
  ended.length = 0;
  service = performanceForTests();
  TestBed.configureTestingModule({ providers: [CheckinSaves] });
  saves = TestBed.inject(CheckinSaves);
});
afterEach(() => void vi.useRealTimers());

/**
 * Saved as while writing, so that no reload of the lists follows.
 */
const save = (checkin: CheckInChange) => void saves.save(checkin, true).subscribe(({ kind }) => ended.push(kind));
const next = async (answers: Readonly<Record<string, unknown>>) =>
  (await service.answer(answers)).map(({ operationName, variables }) => [operationName, variables]);

test('a meeting whose first save got no answer is looked for, and not made again', async () => {
  save(written('Plans'));
  await next({ createCheckInV2: LOST });
  expect(await next({ checkIns: listOf(kept('Another'), kept('Plans', { id: 'M2' })) })).toEqual([
    ['checkIns', { participant: 'priya', size: 100 }],
  ]);
  await next(lock);
  expect(ended).toEqual(['saved']);

  // The change has no id of its own; M2 and T1 come from the meeting found, which turns this save
  // into an update.
  save(written('Plans for May'));
  expect(await next({ updateCheckInV2: { updateCheckInV2: { id: 'M2', updatedAt: 'T2' } } })).toEqual([
    ['updateCheckInV2', expect.objectContaining({ id: 'M2', updatedAtOrBefore: 'T1', title: 'Plans for May' })],
  ]);
});

test('while the service can’t say whether it is there, nothing is made', async () => {
  save(written('Plans'));
  await next({ createCheckInV2: LOST });
  await next({ checkIns: LOST });
  save(written('Plans for May'));
  expect(await next({ checkIns: LOST })).toEqual([['checkIns', expect.anything()]]);
  expect(ended).toEqual(['unanswered', 'unanswered']);

  save(written('Plans for June'));
  // An empty list settles that the first save never arrived, and only then is a meeting made, with
  // the newest text.
  await next({ checkIns: listOf() });
  expect(await next({ createCheckInV2: { createCheckInV2: { id: 'M1', updatedAt: 'T1' } } })).toEqual([
    ['createCheckInV2', expect.objectContaining({ title: 'Plans for June' })],
  ]);
  expect(ended.at(-1)).toBe('saved');
});

test('one’s own save is no conflict, also when its answer got lost; somebody else’s is', async () => {
  const change = { ...written('Plans'), id: 'M1', updatedAtOrBefore: 'T1' };
  save(change);
  await next({ updateCheckInV2: LOST });
  await next({ checkIn: { checkIn: kept('Plans', { updatedAt: 'T2' }) } });
  await next(lock);
  save({ ...change, title: 'Plans for May' });
  const [[, sent] = []] = await next({ updateCheckInV2: LOST });
  expect(sent).toMatchObject({ updatedAtOrBefore: 'T2' });

  // The text differs from the one sent, so T3 isn't taken over. The next save still builds on T2,
  // which lets the service notice the other person's change.
  await next({ checkIn: { checkIn: kept('Written by Priya', { updatedAt: 'T3' }) } });
  save({ ...change, title: 'Plans for June' });
  const [[, again] = []] = await next({});
  expect(again).toMatchObject({ updatedAtOrBefore: 'T2' });
  expect(ended.slice(0, 2)).toEqual(['saved', 'unanswered']);
});

test('a copy isn’t taken for the meeting that it was copied from', async () => {
  // M1 has the very content that was sent. Were it not left out by its id, later saves would
  // overwrite the original.
  saves.begin('M1');
  save(written('Weekly talk'));
  await next({ createCheckInV2: LOST });
  await next({ checkIns: listOf(kept('Weekly talk')) });
  expect(ended).toEqual(['unanswered']);
});
