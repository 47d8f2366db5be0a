/*
 * Pins down how the statuses of days add up to one for the period, and which notes and note
 * targets a day yields. The fixtures build one day around a single part, and the same edit or
 * punch then goes through both notesOfDay and noteTargetsOfDay, since the two describe it slightly
 * differently.
 */
import { expect, test } from 'vitest';
import { DayWithItems, noteTargetsOfDay, notesOfDay } from './day-items';
import { periodStatusKey } from './period-status';

// The order of urgency decides, not the order of the days: RETRO_REJECTED wins although REJECTED
// comes first. Where nothing is left to do, the first day speaks for all, so APPROVED, SUBMITTED
// is approved.
test.each([
  ['SUBMITTED, REJECTED, NOT_SUBMITTED', 'notSubmitted'],
  ['REJECTED, RETRO_REJECTED', 'retroRejected'],
  ['NOT_SUBMITTED, RETRO_NOT_SUBMITTED, RETRO_REJECTED', 'retroNotSubmitted'],
  ['APPROVED, SUBMITTED', 'approved'],
  ['PARTIALLY_APPROVED', 'partiallyApproved'],
])('a period of days that are %s', (statuses, expected) => {
  const days = statuses.split(', ').map((status) => ({ status }));
  expect(periodStatusKey({ days })).toBe(expected ? `wfm.ta.domain.timesheet.status.${expected}` : 'pellix.Loading');
});

test.each([null, {}, { days: [] }])('a period without days is still loading', (period) => {
  expect(periodStatusKey(period)).toBe('pellix.Loading');
});

const timeCode = { code: 'REG', currencyFormat: 'US', numericUnit: 'km' };
const hours = { startTime: '2026-05-04T08:00:00Z', endTime: '2026-05-04T16:00:00Z', duration: 480 };
const punch = { id: 'p1', type: 'CHECK_IN', time: '2026-05-04T08:00:00Z' };
type Part = NonNullable<DayWithItems['parts']>[number];
const day = (part: Part | null, over: Partial<DayWithItems> = {}): DayWithItems => ({
  date: '2026-05-04',
  type: 'TIME_CLOCK',
  notes: [],
  parts: part ? [part] : [],
  ...over,
});

// Each row gives the amounts, how a note tells them, and what only a target adds. A duration is
// told in a note only if it stands alone, but in a target whenever there are no times: 20 with 30
// minutes is a plain amount in the note, and has both as a target. The undefined duration passes
// because toEqual ignores such keys.
test.each([
  ['hours of the clock', hours, { ...hours, duration: undefined, timeCode: 'REG' }, null],
  ['a duration', { duration: 90 }, { duration: 90, timeCode: 'REG' }, null],
  ['a number', { numeric: 12 }, { numeric: 12, numericUnit: 'km', timeCode: 'REG' }, null],
  [
    'an amount with a duration',
    { currency: 20, duration: 30 },
    { currency: 20, currencyFormat: 'US', timeCode: 'REG' },
    { duration: 30 },
  ],
])('a time entry is told by %s', (_, amounts, note, alsoAsTarget) => {
  const edit = { id: 'e1', timeCode, notes: [{ text: 'one' }, { text: 'two' }], ...amounts };
  const shown = notesOfDay(day({ edits: [edit] }));
  expect(shown).toEqual([
    { note: { text: 'one' }, detail: { part: note } },
    { note: { text: 'two' }, detail: { part: note } },
  ]);
  expect(noteTargetsOfDay(day({ edits: [edit] }))).toEqual([
    { date: '2026-05-04' },
    { date: '2026-05-04', timesheetEditUuid: 'e1', ...note, ...alsoAsTarget },
  ]);
});

test('punches count only on the timesheet of a time clock', () => {
  const part = { punches: [{ ...punch, notes: [{ text: 'late' }] }] };
  const about = { punchType: 'CHECK_IN', time: punch.time };
  expect(notesOfDay(day(part))).toEqual([{ note: { text: 'late' }, detail: { part: about } }]);
  expect(noteTargetsOfDay(day(part))).toEqual([
    { date: '2026-05-04' },
    { date: '2026-05-04', punchUuid: 'p1', ...about },
  ]);
  // The same punches on a day of another type yield neither notes nor targets; only the day itself
  // remains.
  const typed = day(part, { type: 'TIME_ENTRY' });
  expect([notesOfDay(typed), noteTargetsOfDay(typed)]).toEqual([[], [{ date: '2026-05-04' }]]);
});

test('a day without a list of notes shows none, and an entry without a time code says nothing of itself', () => {
  const edits = [{ id: 'e1', duration: 60, notes: [{ text: 'why?' }] }];
  expect(notesOfDay(day({ edits }))).toEqual([{ note: { text: 'why?' }, detail: { part: {} } }]);
  // Without its own list of notes a day yields nothing at all, not even the note on its edit.
  expect(notesOfDay(day({ edits }, { notes: undefined }))).toEqual([]);
  expect(notesOfDay(day(null, { notes: [{ text: 'day' }] }))).toEqual([
    { note: { text: 'day' }, detail: { part: { timeCode: 'Day' } } },
  ]);
  expect([notesOfDay(null), noteTargetsOfDay(null)]).toEqual([[], []]);
});
