import { Instant } from '../../../core/dates/time-kinds';
import { clockTimeAt, dayAt, parseInstant } from '../../../core/dates/instant';

export interface HistoryQuery {
  readonly positionId: string;
  /** Empty for all of them. */
  readonly year: string;
  readonly filter: string;
  readonly startDate: string;
  readonly endDate: string;
  readonly fromEffectiveDate: string;
  readonly toEffectiveDate: string;
  readonly effectiveDate: string;
}

export interface HistoryRecord {
  readonly positionHistoryId: string;
  readonly metaData: { readonly changeEventType: string; readonly effectiveDate?: string };
  readonly header: { readonly headerTitle: string; readonly createdDate: string };
  readonly detail: {
    readonly reason?: string;
    readonly employees?: string;
    readonly currentPositionNumber?: string;
    readonly fte?: number;
    readonly alternatePositionNumber?: string;
    readonly statusCode?: string;
    readonly notes?: string;
    readonly currentPositionPath?: string;
    readonly previousPositionPath?: string;
    readonly previousPositionNumber?: string;
  };
}

export interface PositionHistory {
  readonly title: string;
  readonly positionNumber: string;
  readonly historyRecords: readonly { readonly year: number; readonly recordDetails: readonly HistoryRecord[] }[];
}

interface EventType {
  readonly label: string;
  /** What the position was like, in full. */
  readonly isDetailed?: true;
}
export const EVENT_TYPES: Readonly<Record<string, EventType>> = {
  CREATE_POSITION: { label: 'vemp.positionStructure.positionHistory.create', isDetailed: true },
  PUBLISH_POSITION: { label: 'vemp.positionStructure.positionHistory.publish', isDetailed: true },
  CREATE_POSITION_VERSION: { label: 'vemp.positionStructure.positionHistory.version', isDetailed: true },
  MOVE_POSITION: { label: 'vemp.positionStructure.positionHistory.move', isDetailed: true },
  ASSIGN_EMPLOYEES: { label: 'vemp.positionStructure.positionHistory.assign' },
  VACATE_EMPLOYEES: { label: 'vemp.positionStructure.positionHistory.vacate' },
  UPDATE_EMPLOYEES_FTE: { label: 'vemp.positionStructure.positionHistory.fte' },
  UPDATE_EMPLOYEES_JOB_TYPE: { label: 'vemp.positionStructure.positionHistory.jobtype' },
};
export const HISTORY_FILTERS = ['create', 'publish', 'version', 'move', 'assign', 'vacate', 'fte', 'jobtype'] as const;

const month = (day: string, language: string): string =>
  new Date(`${day}T12:00:00Z`).toLocaleDateString(language, { month: 'long', timeZone: 'UTC' });

/** "March, 8 2024 02:05:09", without a year "March, 8 02:05:09": by the user's clock, without AM or PM. */
export function timestamp(text: string, language: string, hasYear: boolean, zone?: string): string {
  const instant: Instant | null = parseInstant(text);
  if (!instant) return '';
  const day = dayAt(instant, zone);
  const [hours = '', minutes, seconds = '00'] = clockTimeAt(instant, zone).split(':');
  const time = [String(Number(hours) % 12 || 12).padStart(2, '0'), minutes, seconds.slice(0, 2)].join(':');
  return `${month(day, language)}, ${Number(day.slice(8))}${hasYear ? ` ${day.slice(0, 4)}` : ''} ${time}`;
}

/** "March, 8". */
export const shortDay = (day: string | undefined, language: string): string =>
  day ? `${month(day.slice(0, 10), language)}, ${Number(day.slice(8, 10))}` : '';
