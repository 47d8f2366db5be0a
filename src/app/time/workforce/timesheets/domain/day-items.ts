import { WfmTimesheetType } from '../../shared/domain/timesheets';

/** Something written about a day, one of its time edits or one of its punches. */
export interface TimesheetNote {
  readonly id?: string | number;
  readonly text?: string | null;
}
/** What a time code says of the amounts that are booked on it. */
interface BookedTimeCode {
  readonly code: string;
  readonly currencyFormat?: string | null;
  readonly numericUnit?: string | null;
}
interface EditItem {
  readonly id: string | number;
  readonly timeCode?: BookedTimeCode | null;
  readonly startTime?: string | null;
  readonly endTime?: string | null;
  /** In minutes. */
  readonly duration?: number | null;
  readonly currency?: number | null;
  readonly numeric?: number | null;
}
interface PunchItem {
  readonly id: string | number;
  readonly type: string;
  readonly time: string;
}
interface WithNotes<N> {
  readonly notes?: readonly N[] | null;
}
/** What these rules read of a day. */
export interface DayWithItems<N = TimesheetNote> extends WithNotes<N> {
  readonly date: string;
  readonly type?: string | null;
  readonly parts?:
    | readonly {
        readonly edits?: readonly (EditItem & WithNotes<N>)[] | null;
        readonly punches?: readonly (PunchItem & WithNotes<N>)[] | null;
      }[]
    | null;
}

/** An edit by its amounts: only those that it has. */
export interface EditDescription {
  readonly timeCode?: string;
  readonly startTime?: string;
  readonly endTime?: string;
  readonly duration?: number;
  readonly currency?: number;
  readonly currencyFormat?: string | null;
  readonly numeric?: number;
  readonly numericUnit?: string | null;
}
interface PunchDescription {
  readonly punchType?: string;
  readonly time?: string;
}
/** What a note belongs to. */
export type NotePart = EditDescription & PunchDescription;
export interface NoteItem<N = TimesheetNote> {
  readonly note: N;
  readonly detail: { readonly part: NotePart };
}
/** What a note can be written about: the day itself has nothing but its date. */
export interface NoteTarget extends NotePart {
  readonly date: string;
  readonly timesheetEditUuid?: string | number;
  readonly punchUuid?: string | number;
}

/** In place of a time code, on what was written about the day as a whole. */
export const DAY_ITSELF = 'Day';

const isThere = <T>(value: T | null | undefined): value is T => value !== null && value !== undefined;

function describeEdit(edit: EditItem, isDurationAlone: (edit: EditItem) => boolean): EditDescription {
  const { timeCode, startTime, endTime, duration, currency, numeric } = edit;
  if (!timeCode) return {};
  const { code, currencyFormat, numericUnit } = timeCode;
  return {
    ...(isThere(duration) && startTime && endTime && { startTime, endTime, timeCode: code }),
    ...(isThere(duration) && isDurationAlone(edit) && { duration, timeCode: code }),
    ...(isThere(currency) && { currency, currencyFormat, timeCode: code }),
    ...(isThere(numeric) && { numeric, numericUnit, timeCode: code }),
  };
}
const hasNoTimes = ({ startTime, endTime }: EditItem): boolean => !startTime && !endTime;
const hasNothingElse = (edit: EditItem): boolean =>
  hasNoTimes(edit) && !isThere(edit.currency) && !isThere(edit.numeric);

/** Only a time clock's day shows its punches. */
const punchesOf = <N>({ type, parts }: DayWithItems<N>) =>
  type === WfmTimesheetType.TIME_CLOCK ? (parts?.[0]?.punches ?? []) : [];

/** All that was written about the day and what is on it. */
export function notesOfDay<N>(day: DayWithItems<N> | null | undefined): readonly NoteItem<N>[] {
  if (!day?.notes) return [];
  const itemsOf = ({ notes }: WithNotes<N>, part: NotePart) =>
    (notes ?? []).map((note): NoteItem<N> => ({ note, detail: { part } }));
  return [
    ...itemsOf(day, { timeCode: DAY_ITSELF }),
    ...(day.parts?.[0]?.edits ?? []).flatMap((edit) => itemsOf(edit, describeEdit(edit, hasNothingElse))),
    ...punchesOf(day).flatMap((punch) => itemsOf(punch, { punchType: punch.type, time: punch.time })),
  ];
}

/** What a new note can be about. */
export function noteTargetsOfDay(day: DayWithItems<unknown> | null | undefined): readonly NoteTarget[] {
  if (!day) return [];
  const { date } = day;
  const edits = (day.parts?.[0]?.edits ?? []).filter(({ duration, startTime, endTime, numeric, currency }) =>
    [duration, startTime, endTime, numeric, currency].some(isThere),
  );
  return [
    { date },
    ...edits.map((edit) => ({ date, timesheetEditUuid: edit.id, ...describeEdit(edit, hasNoTimes) })),
    ...punchesOf(day).map(({ id, type, time }) => ({ date, punchUuid: id, punchType: type, time })),
  ];
}
