import { EmploymentHistoryItem, EmploymentHistoryType } from './job-history.model';

/** A row of the timeline, with its pieces of the line that leads from each change down to the hire before it. */
export interface TimelineRow {
  /** Absent: the way to those that aren't drawn. */
  readonly item?: EmploymentHistoryItem;
  readonly lineAbove: boolean;
  readonly lineBelow: boolean;
}

/** More than this in a summary, and only the newest two and the first of all are drawn. */
const DRAWN_IN_SUMMARY = 3;

const beginsEmployment = ({ summaryType }: EmploymentHistoryItem): boolean =>
  summaryType === EmploymentHistoryType.Hire || summaryType === EmploymentHistoryType.Rehire;

/** Newest first. */
export function timelineRows(items: readonly EmploymentHistoryItem[], isSummary: boolean): TimelineRow[] {
  const isCondensed = isSummary && items.length > DRAWN_IN_SUMMARY;
  const drawn = isCondensed ? [...items.slice(0, 2), ...items.slice(-1)] : items;
  const rows = drawn.map((item, at): TimelineRow => ({
    item,
    lineAbove: at > 0 && !beginsEmployment(drawn[at - 1]),
    lineBelow: at < drawn.length - 1 && !beginsEmployment(item),
  }));
  if (!isCondensed) return rows;
  const goesOn = !beginsEmployment(drawn[1]);
  return [...rows.slice(0, 2), { lineAbove: goesOn, lineBelow: goesOn }, ...rows.slice(2)];
}
