import { Subscription, take } from 'rxjs';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { OrgChartGrid, transformCellAvatar } from './org-chart-grid';
import { OrgChartCell, OrgChartCellState, OrgChartGhostRow, OrgChartRow, OrgChartRowState } from './org-chart.model';

const CELL_STATES = Object.values(OrgChartCellState);
const ROW_STATES = Object.values(OrgChartRowState);

/** The first letters of the first and of the last word. */
export function chartInitials(fullName: string): string {
  const pieces = fullName.toUpperCase().split(' ');
  const last = pieces.length > 1 ? pieces.at(-1)! : '';
  return [pieces[0], last].map((piece) => [...piece][0] ?? '').join('');
}

function setState(element: HTMLElement | null, states: readonly string[], state: string | null): void {
  element?.classList.remove(...states.filter((one) => one !== state));
  if (state) element?.classList.add(state);
}

const hint = (element: HTMLElement | null | undefined, what: string): void => {
  if (element) element.style.willChange = what;
};

/** Writes the rows and cells into their elements, past the framework: sixty times a second while something moves. */
export class OrgChartRenderer {
  private readonly photos = new Map<OrgChartCell, Subscription>();
  private rowWillChanges: (HTMLElement | null)[] = [];
  private sliderWillChanges: (HTMLElement | null)[] = [];

  constructor(
    private readonly grid: OrgChartGrid,
    private readonly people: Pick<PXEmployeeService, 'getEmployeePhoto'>,
    /** A screen reader says more than the number. */
    private readonly countReports: (count: number) => string,
  ) {}

  renderAll(): void {
    for (const row of this.grid.rows) this.renderRow(row);
    this.renderRowContainers();
  }

  renderRow(row: OrgChartRow): void {
    this.renderRowContainer(row);
    this.renderRowSlider(row);
    this.renderRowCells(row);
    this.renderRowNubs(row);
  }

  renderRowContainers(): void {
    for (const row of this.grid.rows) this.renderRowContainer(row);
    const { ghostManagerRow, ghostReportsRow } = this.grid.stage;
    for (const ghost of [ghostManagerRow, ghostReportsRow]) this.renderGhostRow(ghost);
  }

  renderRowContainer(row: OrgChartRow): void {
    const { rowHeight: h } = this.grid.stage;
    const { position, y, divider, centerCell } = row;
    this.translateElement(row.elementRef, 0, y);
    this.setOpacity(row.elementRef, row.opacity);
    this.updateRowStateClass(row);
    if (centerCell) this.renderCellAvatar(centerCell);
    this.setOpacity(divider, position === 0 ? 1 : Math.min(1, (2 * h - y) / h));
    const others = position === 0 ? y / h : Math.min(1, y / h);
    if (position === 2) return;
    for (const cell of this.grid.cellsOf(row)) {
      if (cell === centerCell || (position === 0 && cell.state === OrgChartCellState.HIDDEN)) continue;
      this.setOpacity(cell.elementRef, others);
    }
  }

  updateRowStateClass({ elementRef, state }: OrgChartRow): void {
    setState(elementRef, ROW_STATES, state);
  }

  renderRowSlider(row: OrgChartRow): void {
    if (row.sliderRef) row.sliderRef.style.width = `${row.width}px`;
    this.slideRow(row);
  }

  slideRow({ sliderRef, x }: OrgChartRow): void {
    this.translateElement(sliderRef, x, 0);
  }

  renderRowCells(row: OrgChartRow): void {
    for (const cell of this.grid.cellsOf(row)) this.renderCell(row, cell);
  }

  renderCell(row: OrgChartRow, cell: OrgChartCell): void {
    if (cell.avatarOffsetX !== 0 && cell !== row.leftNubCell && cell !== row.rightNubCell) {
      cell.avatarOffsetX = 0;
      cell.dirty = true;
    }
    if (cell.dirty) {
      setState(cell.elementRef, CELL_STATES, cell.state);
      this.renderPerson(cell);
      cell.elementRef?.classList.toggle('org-chart-cell-first', cell.position === 0);
      cell.elementRef?.classList.toggle('org-chart-cell-last', cell.position === row.totalCount - 1);
      this.translateElement(cell.elementRef, cell.x, 0);
      this.transformCellAvatar(cell);
      if (row.position !== 0) this.setOpacity(cell.elementRef, 1);
      cell.dirty = false;
    }
    if (row.position === 0) this.setOpacity(cell.elementRef, cell === row.centerCell ? 1 : 0);
  }

  renderRowNubs(row: OrgChartRow): void {
    if (row.position === 0) return;
    const { cellWidth, avatarToEdge, nubSize } = this.grid.stage;
    const moved = row.x - this.grid.restOffset(row);
    const edge = avatarToEdge + nubSize;
    const isFar = Math.abs(moved) >= cellWidth;
    if (row.leftNubCell) {
      row.leftNubCell.avatarOffsetX = isFar ? 0 : moved > 0 ? Math.max(0, edge - moved) : edge;
      this.renderCellAvatar(row.leftNubCell);
    }
    if (row.rightNubCell) {
      row.rightNubCell.avatarOffsetX = isFar ? 0 : moved < 0 ? Math.min(0, -edge - moved) : -edge;
      this.renderCellAvatar(row.rightNubCell);
    }
  }

  renderCellAvatar(cell: OrgChartCell): void {
    this.transformCellAvatar(cell);
  }

  transformCellAvatar(cell: OrgChartCell): void {
    transformCellAvatar(cell);
  }

  translateElement(element: HTMLElement | null, x: number, y: number): void {
    if (element) element.style.transform = `translate(${x}px, ${y}px)`;
  }

  setOpacity(element: HTMLElement | null, value: number): void {
    if (element) element.style.opacity = String(Math.max(0, value));
  }

  /** Only who is in the window can be reached by keyboard and screen reader, each row by one stop. */
  updateReach(): void {
    for (const row of this.grid.rows) {
      row.elementRef?.setAttribute('data-position', String(row.position));
      for (const cell of this.grid.cellsOf(row)) {
        const element = cell.elementRef;
        if (!element) continue;
        const isInWindow = this.grid.isInWindow(row, cell);
        element.tabIndex = isInWindow && cell === row.centerCell ? 0 : -1;
        element.ariaHidden = isInWindow ? null : 'true';
        element.ariaCurrent = isInWindow && row.position === 1 && cell === row.centerCell ? 'true' : null;
      }
    }
  }

  setRowWillChanges(): void {
    const { ghostManagerRow, ghostReportsRow } = this.grid.stage;
    for (const row of this.grid.rows) {
      hint(row.elementRef, row.position === 1 ? 'transform' : 'transform, opacity');
      if (row.position === 1) {
        const others = this.grid.cellsOf(row).filter((cell) => cell !== row.centerCell);
        for (const { elementRef } of others) this.hintRow(elementRef, 'opacity');
      }
      this.hintRow(row.centerCell?.avatarRef, 'transform');
    }
    hint(ghostManagerRow.elementRef, 'transform');
    hint(ghostReportsRow.elementRef, 'transform');
  }

  clearRowWillChanges(): void {
    const { ghostManagerRow, ghostReportsRow } = this.grid.stage;
    const own = [...this.grid.rows, ghostManagerRow, ghostReportsRow].map(({ elementRef }) => elementRef);
    for (const element of [...own, ...this.rowWillChanges]) hint(element, '');
    this.rowWillChanges = [];
  }

  setRowSliderWillChanges(row: OrgChartRow): void {
    hint(row.sliderRef, 'transform');
    const nubs = [row.leftNubCell, row.rightNubCell].flatMap((nub) => (nub ? [nub.avatarRef, nub.labelRef] : []));
    for (const element of nubs) hint(element, 'transform');
    this.sliderWillChanges = [...this.sliderWillChanges, ...nubs];
  }

  clearRowSliderWillChanges(row: OrgChartRow): void {
    for (const element of [row.sliderRef, ...this.sliderWillChanges]) hint(element, '');
    this.sliderWillChanges = [];
  }

  destroy(): void {
    for (const photo of this.photos.values()) photo.unsubscribe();
    this.photos.clear();
  }

  private hintRow(element: HTMLElement | null | undefined, what: string): void {
    hint(element, what);
    this.rowWillChanges.push(element ?? null);
  }

  private renderGhostRow({ elementRef, state, y }: OrgChartGhostRow): void {
    this.translateElement(elementRef, 0, y);
    setState(elementRef, ROW_STATES, state);
  }

  private renderPerson(cell: OrgChartCell): void {
    const { elementRef, nameRef, jobTitleRef, directReportsRef, labelRef, data } = cell;
    this.photos.get(cell)?.unsubscribe();
    this.photos.delete(cell);
    const lastName = data?.lastName ?? 'null';
    elementRef?.setAttribute('data-automation', `org-cell-${lastName}`);
    if (!data || !elementRef || !labelRef || !nameRef || !jobTitleRef || !directReportsRef) return;
    nameRef.setAttribute('data-automation', `org-cell-name-${lastName}`);
    jobTitleRef.setAttribute('data-automation', `org-cell-title-${lastName}`);
    directReportsRef.setAttribute('data-automation', `org-cell-direct-reports-${lastName}`);
    nameRef.textContent = data.fullName;
    jobTitleRef.textContent = data.jobTitle ?? '';
    directReportsRef.textContent = String(data.directReports ?? 0);
    directReportsRef.classList.toggle('no-reports', !data.directReports);
    if (cell.spokenRef) cell.spokenRef.textContent = this.countReports(data.directReports ?? 0);
    if (cell.avatarInitialsRef) cell.avatarInitialsRef.textContent = chartInitials(data.fullName);
    this.showPhoto(cell, data.photoUrl);
    if (data.photoUrl) return;
    const photo$ = this.people.getEmployeePhoto(data.id, data.photoId).pipe(take(1));
    this.photos.set(
      cell,
      photo$.subscribe((photoUrl) => {
        // meanwhile the cell may show somebody else
        if (cell.data?.id === data.id) this.showPhoto(cell, photoUrl);
      }),
    );
  }

  private showPhoto({ avatarImageRef }: OrgChartCell, photoUrl: string | null): void {
    if (avatarImageRef) avatarImageRef.style.backgroundImage = photoUrl ? `url("${photoUrl}")` : '';
  }
}
