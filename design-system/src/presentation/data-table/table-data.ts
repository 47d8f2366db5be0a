import type { RowRange } from './data-table';
import type { SortDirection } from './sorting';
import type { Side } from './sticky-columns';

type Align = 'left' | 'center' | 'right';

/** A library element in a cell. */
export interface CellRecord {
  component?: string;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- whatever properties that element has
  props?: Record<string, any>;
  id?: string;
  text?: string;
  children?: CellRecord[];
  cssStyles?: Record<string, string>;
}

export interface ColumnRecord {
  label: string;
  align?: Align;
  /** Only `false` keeps the column from being sorted. */
  sortable?: boolean;
  sticky?: Side;
  visible?: boolean;
  /** how the table starts */
  sortDirection?: SortDirection;
}

export type ColumnNames = Record<string, string | ColumnRecord>;

export interface RowRecord {
  data: Record<string, unknown>;
  selected?: boolean;
  index?: number;
}

export interface TableRow extends RowRecord {
  selected: boolean;
  index: number;
}

export interface Column extends ColumnRecord {
  key: string;
  /** its place among all columns, those not shown included */
  place: number;
}

export function columnsOf(names: ColumnNames | undefined, rows: readonly RowRecord[]): Column[] {
  const keys = names ? Object.keys(names) : [...new Set(rows.flatMap(({ data }) => Object.keys(data)))];
  return keys
    .filter((key) => key !== 'avatar') // drawn apart
    .map((key, place) => {
      const entry = names?.[key] ?? key;
      return { ...(typeof entry === 'string' ? { label: entry } : entry), key, place };
    });
}

/**
 * Rows without an index of their own are counted: from the first of the page on when they are that page, else from the
 * first of the list.
 */
export function numberRows(rows: readonly RowRecord[], page: RowRange | undefined): TableRow[] {
  const isWholeList = !!page && rows.length > page.end + 1 - page.start;
  const first = page && !isWholeList ? page.start : 0;
  return rows.map((row, place) => ({
    data: row.data,
    selected: !!row.selected,
    index: row.index !== undefined && row.index > -1 ? row.index : first + place,
  }));
}

export const isCellRecord = (value: unknown): value is CellRecord =>
  typeof value === 'object' && value !== null && ('component' in value || 'text' in value);

/** What a cell says, for sorting and for the name of the row. */
export function cellText(value: unknown): unknown {
  if (!isCellRecord(value)) return value;
  return value.text ?? value.props?.['value'] ?? value.props?.['label'] ?? value.props?.['checked'];
}
