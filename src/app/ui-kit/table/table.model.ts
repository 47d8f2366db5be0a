/** One column, in the order of the screen. */
export interface TableColumn<T> {
  readonly key: string;
  /** The key of its text. */
  readonly label: string;
  /** What a cell says. The first column's text names the row wherever it has to be told from others. */
  readonly text?: (value: T) => string;
  readonly isSortable?: boolean;
  /** Figures stand at the end of their column. */
  readonly isNumber?: boolean;
  /** A day, a code, a status: it never goes on in a second line. */
  readonly isOneLine?: boolean;
  /**
   * Its place where the table is a list. Without it the first column is the title, the next two are lines below it, and
   * the others are left out. "end" is for a status or a button.
   */
  readonly onPhone?: 'line' | 'end' | 'nowhere';
}

interface Placed {
  /** Never the same for two rows, and the same for a row that comes again. */
  readonly id: string;
  /** 1 for what lies below a row of level 0. */
  readonly level?: number;
}

export interface ValueRow<T> extends Placed {
  readonly value: T;
  /** Whether the rows below it are shown; absent where it has none. The page gives only the rows that are to be seen. */
  readonly isOpen?: boolean;
}

/** Says something in place of rows: that they are on their way (null), or why there are none (the key of a text). */
export interface NoteRow extends Placed {
  readonly note: string | null;
}

export type TableRow<T> = ValueRow<T> | NoteRow;

export interface TableSort {
  readonly key: string;
  readonly isDescending: boolean;
}

export interface TablePage {
  /** From 1 on. */
  readonly page: number;
  readonly rowsPerPage: number;
}

/** What a tap on a header usually asks for: upwards, downwards, then the server's own order. */
export function sortAfterTap(sort: TableSort | null, key: string): TableSort | null {
  if (sort?.key !== key) return { key, isDescending: false };
  return sort.isDescending ? null : { key, isDescending: true };
}

/** Rows of a table without levels. */
export const plainRows = <T>(values: readonly T[], idOf: (value: T) => string): ValueRow<T>[] =>
  values.map((value) => ({ id: idOf(value), value }));
