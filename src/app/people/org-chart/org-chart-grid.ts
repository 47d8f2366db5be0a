/*
 * Keeps the geometry and contents of the org chart's three rows and decides which cell shows which
 * person while rows slide and change places. `measure` has to run first, since the later steps
 * calculate with its cell width and row height. After rows have changed position the references
 * are rebuilt, and then cells are filled from each row's `loadedData`; pages that aren't there yet
 * are returned for the caller to load. Apart from the avatar's transform this is plain state, with
 * changed cells marked `dirty`.
 */
import { Employee } from '../../core/employee-data/people/employee.model';
import { isSameEmployeeId } from '../../core/ids/employee-id';
import {
  CELLS_PER_ROW,
  OrgChartCell,
  OrgChartCellState,
  OrgChartRow,
  WIDE_STAGE_MIN_WIDTH,
  newCell,
  newRow,
  newStage,
} from './org-chart.model';

/**
 * Page numbers are worked out from this, so it must equal the size of the pages that are loaded.
 */
const PAGE_SIZE = 30;
/** Places are counted in widths that may be thirds of a pixel. */
const ALMOST = 0.001;

export const isSamePerson = (a: Employee | null | undefined, b: Employee | null | undefined): boolean =>
  isSameEmployeeId(a?.id, b?.id);

/** Three rows of seven cells each: enough for a list of any length, since a cell that has left the window shows the next. */
export class OrgChartGrid {
  /**
   * Stage, rows and cells are created once and changed in place, so references to them stay valid.
   */
  readonly stage = newStage();
  readonly rows: readonly OrgChartRow[] = [0, 1, 2].map(newRow);
  readonly cells: readonly (readonly OrgChartCell[])[] = this.rows.map(({ id }) =>
    Array.from({ length: CELLS_PER_ROW }, (_, index) => newCell(id, index)),
  );
  readonly refs = { topRow: this.rows[0], centerRow: this.rows[1], bottomRow: this.rows[2] };
  focusedEmployee: Employee | null = null;

  constructor(private readonly warn: (text: string) => void) {}

  measure(width: number, height: number): void {
    const { stage } = this;
    const cellsPerRow = width >= WIDE_STAGE_MIN_WIDTH ? 5 : 3;
    // A width of 390 with three cells gives cells of 130 and a centre offset of 1; with five cells
    // in a row the offset is 2.
    const [rowHeight, cellWidth] = [height / 3, width / cellsPerRow];
    Object.assign(stage, {
      width,
      height,
      cellsPerRow,
      centerPosOffset: (cellsPerRow - 1) / 2,
      rowHeight,
      cellWidth,
      verticalFadeOutTravelDistance: 0.66 * rowHeight,
      avatarToEdge: (cellWidth - stage.defaultAvatarSize) / 2,
    });
  }

  /**
   * Found by id and not by position: a row keeps its cells when it moves to another place.
   */
  cellsOf(row: OrgChartRow): readonly OrgChartCell[] {
    return this.cells[row.id];
  }

  /** The slider's offset at which the row stands still. */
  restOffset({ sliderAt }: OrgChartRow): number {
    // The slider moves left as the index grows: index 2 with cells of 130 gives -260. Zero is
    // handled apart because the product would be -0.
    return sliderAt === 0 ? 0 : -sliderAt * this.stage.cellWidth;
  }

  /**
   * Needs exactly one row at each of the positions 0, 1 and 2; call it after positions have
   * changed, or `topRow` and the others name the wrong rows.
   */
  setupRowReferencesBasedOnPositionValue(withCells = false): void {
    const at = (position: number) => this.rows.find((row) => row.position === position)!;
    Object.assign(this.refs, { topRow: at(0), centerRow: at(1), bottomRow: at(2) });
    if (withCells) for (const row of this.rows) this.setupCellReferencesInRow(row);
  }

  setupCellReferencesInRow(row: OrgChartRow): void {
    const { cellsPerRow, centerPosOffset } = this.stage;
    const { sliderAt, totalCount } = row;
    // Cells are reused in a circle, so entry 9 sits in cell 2. `sliderAt` may be negative, which
    // puts the first person in the middle: at -1 with three cells there is no left cell and the
    // centre shows entry 0.
    const cellOf = (entry: number) => (entry < 0 ? null : this.cellsOf(row)[entry % CELLS_PER_ROW]);
    row.leftCell = cellOf(sliderAt);
    row.centerCell = cellOf(sliderAt + centerPosOffset);
    row.rightCell = cellOf(sliderAt + cellsPerRow - 1);
    // The old neighbours are put back before the references change; afterwards a shifted avatar
    // could no longer be found here.
    for (const nub of [row.leftNubCell, row.rightNubCell]) {
      if (nub?.avatarOffsetX) {
        nub.avatarOffsetX = 0;
        transformCellAvatar(nub);
      }
    }
    row.leftNubCell = sliderAt > 0 ? cellOf(sliderAt - 1) : null;
    row.rightNubCell = sliderAt + cellsPerRow <= totalCount ? cellOf(sliderAt + cellsPerRow) : null;
  }

  /** Gives the people in view, and their neighbours, a cell each. Returns the pages that are missing for it. */
  updateVisibleCellsWithData(row: OrgChartRow): readonly number[] {
    const { cellWidth, cellsPerRow } = this.stage;
    // `x` runs against the index: -260 with cells of 130 is place 2, at rest, so filling starts at
    // entry 1. At -325 the place is 2.5 and filling starts at entry 2.
    const place = -row.x / cellWidth;
    const nearest = Math.round(place);
    const isAtRest = Math.abs(place - nearest) < ALMOST;
    // at rest the neighbour to the left peeks in
    const first = Math.max(isAtRest ? nearest - 1 : Math.floor(place), 0);
    const missing = new Set<number>();
    // Covers two entries more than fit in the row. With five in a row that makes seven, as many as
    // there are cells, so no two entries compete for one.
    for (let entry = first; entry <= first + cellsPerRow + 1 && entry < row.totalCount; entry++) {
      this.updateCellContentsWith(row, this.cellsOf(row)[entry % CELLS_PER_ROW], entry);
      // Pages count from 1: entry 29 gives page 1, entry 30 gives page 2. The set keeps a page
      // from being asked for once per cell.
      if (!row.loadedData[entry]) missing.add(Math.ceil((entry + 1) / PAGE_SIZE));
    }
    // Cells can still hold entries from when the list was longer; the loop above doesn't reach
    // those.
    for (const cell of this.cellsOf(row)) {
      const isPastEnd = cell.position !== null && cell.position >= row.totalCount;
      if (isPastEnd && cell.state !== OrgChartCellState.HIDDEN) this.clearCellState(cell);
    }
    return [...missing];
  }

  updateCellContentsWith(row: OrgChartRow, cell: OrgChartCell, entry: number): void {
    if (entry >= row.totalCount) {
      this.warn('OrgChartSwiper: Trying to update a cell to a data index thats out of bounds.');
      if (cell.state !== OrgChartCellState.HIDDEN) this.clearCellState(cell);
      return;
    }
    const data = row.loadedData[entry] ?? null;
    // Stands before the early return, so a cell that was enlarged for the focus shrinks again even
    // if its contents stay the same.
    if (!isSamePerson(data, this.focusedEmployee)) cell.avatarScale = 1;
    const state = data ? OrgChartCellState.HAS_DATA : OrgChartCellState.GHOST;
    // People are compared by id. A cell that already shows this entry isn't marked `dirty` again,
    // which matters as this runs for each visible cell on every update.
    const isShown = cell.state === state && cell.position === entry && (!data || isSamePerson(cell.data, data));
    if (isShown) return;
    // `x` follows the entry, not the cell's own index: entry 9 lies at 1170 with cells of 130,
    // though it uses cell 2.
    Object.assign(cell, { state, data, position: entry, x: entry * this.stage.cellWidth, dirty: true });
  }

  clearCellState(cell: OrgChartCell): void {
    Object.assign(cell, {
      state: OrgChartCellState.HIDDEN,
      data: null,
      position: null,
      isFocused: false,
      avatarScale: 1,
      dirty: true,
    });
  }

  /**
   * Empties what the row lists; its position and slider index are left alone.
   */
  clearRowState(row: OrgChartRow): void {
    Object.assign(row, { listOf: null, loadedData: [], totalCount: 0, state: null });
    for (const cell of this.cellsOf(row)) this.clearCellState(cell);
  }

  /** Where the row stands between two gestures. */
  determineRowOffset(row: OrgChartRow): void {
    // Reads the centre cell, so the references must be up to date. With rows of 200 the top row
    // lies at 0 and the ghost manager row at -200, the bottom row at 400 and the ghost reports row
    // at 600, each just outside the stage.
    const { rowHeight, focusedAvatarScale, ghostManagerRow, ghostReportsRow } = this.stage;
    row.y = row.position * rowHeight;
    row.opacity = 1;
    if (row.centerCell) row.centerCell.avatarScale = row.position === 1 ? focusedAvatarScale : 1;
    if (row.position === 0) ghostManagerRow.y = row.y - rowHeight;
    if (row.position === 2) ghostReportsRow.y = row.y + rowHeight;
  }

  determineRowOffsets(): void {
    for (const row of this.rows) this.determineRowOffset(row);
  }

  /** Where a gesture or an animation begins. */
  setRowInitialPositions(): void {
    for (const row of this.rows) {
      Object.assign(row, { initialX: row.x, initialY: row.y, initialSliderAt: row.sliderAt });
    }
  }

  /** The people in the window; the top row shows the manager alone. */
  isInWindow(row: OrgChartRow, cell: OrgChartCell): boolean {
    // Ghosts, which have a position but no person yet, don't count.
    if (cell.state !== OrgChartCellState.HAS_DATA || cell.position === null) return false;
    if (row.position === 0) return cell === row.centerCell;
    // The end is exclusive: index 2 with three cells takes in entries 2, 3 and 4 but not the
    // neighbours that peek in.
    return cell.position >= row.sliderAt && cell.position < row.sliderAt + this.stage.cellsPerRow;
  }
}

/** Moves the avatar within its cell. */
export function transformCellAvatar({ avatarRef, avatarOffsetX, avatarScale }: OrgChartCell): void {
  // The shift is written before the scale, so its pixels aren't scaled along. Without an element
  // nothing is drawn, but the values stay in the cell for a later call.
  if (avatarRef) avatarRef.style.transform = `translateX(${avatarOffsetX}px) scale(${avatarScale})`;
}
