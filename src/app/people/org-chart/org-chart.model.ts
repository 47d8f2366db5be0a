import { Employee } from '../../core/employee-data/people/employee.model';

export const CELLS_PER_ROW = 7;
/** From this width on five people stand side by side, else three. */
export const WIDE_STAGE_MIN_WIDTH = 600;

/** Each state is also the class that its element carries. */
export enum OrgChartCellState {
  /** No entry. */
  HIDDEN = 'org-chart-cell-hidden',
  /** An entry whose page has not come. */
  GHOST = 'org-chart-cell-ghost',
  HAS_DATA = 'org-chart-cell-has-data',
}

export enum OrgChartRowState {
  LOADING = 'org-chart-row-loading',
  NO_MANAGER = 'org-chart-row-no-manager',
  NO_REPORTS = 'org-chart-row-no-reports',
}

/** Stands in for the row that is about to come in. */
export interface OrgChartGhostRow {
  elementRef: HTMLElement | null;
  state: OrgChartRowState | null;
  y: number;
}

/** Sizes in pixels. */
export interface OrgChartStage {
  width: number;
  height: number;
  rowHeight: number;
  cellWidth: number;
  /** Over this way a row that leaves the stage fades out. */
  verticalFadeOutTravelDistance: number;
  readonly ghostManagerRow: OrgChartGhostRow;
  readonly ghostReportsRow: OrgChartGhostRow;
  cellsPerRow: number;
  /** The slot of the window that is its middle. */
  centerPosOffset: number;
  readonly defaultAvatarSize: number;
  readonly focusedAvatarScale: number;
  /** How much of a neighbour's avatar shows inside the window's edge. */
  readonly nubSize: number;
  /** The gap between an avatar and the side of its cell. */
  avatarToEdge: number;
}

export interface OrgChartCell {
  readonly id: number;
  readonly rowId: number;
  /** The place of the person in the row's list. */
  position: number | null;
  state: OrgChartCellState;
  /** Its elements have to be written anew. */
  dirty: boolean;
  data: Employee | null;
  x: number;
  isFocused: boolean;
  avatarScale: number;
  avatarOffsetX: number;
  elementRef: HTMLElement | null;
  avatarRef: HTMLElement | null;
  avatarImageRef: HTMLElement | null;
  avatarInitialsRef: HTMLElement | null;
  labelRef: HTMLElement | null;
  nameRef: HTMLElement | null;
  jobTitleRef: HTMLElement | null;
  directReportsRef: HTMLElement | null;
  spokenRef: HTMLElement | null;
}

export interface OrgChartRow {
  readonly id: number;
  /** 0 top, 1 centre, 2 bottom. Rows trade places when the focus moves up or down. */
  position: number;
  state: OrgChartRowState | null;
  elementRef: HTMLElement | null;
  sliderRef: HTMLElement | null;
  divider: HTMLElement | null;
  x: number;
  y: number;
  initialX: number;
  initialY: number;
  initialSliderAt: number;
  width: number;
  opacity: number;
  /** The manager whose people it lists: a late page for another list must not land here. */
  listOf: string | null;
  loadedData: readonly (Employee | undefined)[];
  totalCount: number;
  /** The place of the person in the window's first slot; negative when the window begins before the first one. */
  sliderAt: number;
  leftCell: OrgChartCell | null;
  centerCell: OrgChartCell | null;
  rightCell: OrgChartCell | null;
  leftNubCell: OrgChartCell | null;
  rightNubCell: OrgChartCell | null;
}

const newGhostRow = (): OrgChartGhostRow => ({ elementRef: null, state: null, y: 0 });

export const newStage = (): OrgChartStage => ({
  width: 0,
  height: 0,
  rowHeight: 0,
  cellWidth: 0,
  verticalFadeOutTravelDistance: 0,
  ghostManagerRow: newGhostRow(),
  ghostReportsRow: newGhostRow(),
  cellsPerRow: 3,
  centerPosOffset: 1,
  defaultAvatarSize: 50,
  focusedAvatarScale: 1.6,
  nubSize: 8,
  avatarToEdge: 0,
});

export const newRow = (id: number): OrgChartRow => ({
  id,
  position: id,
  state: null,
  elementRef: null,
  sliderRef: null,
  divider: null,
  x: 0,
  y: 0,
  initialX: 0,
  initialY: 0,
  initialSliderAt: 0,
  width: 0,
  opacity: 1,
  listOf: null,
  loadedData: [],
  totalCount: 0,
  sliderAt: 0,
  leftCell: null,
  centerCell: null,
  rightCell: null,
  leftNubCell: null,
  rightNubCell: null,
});

export const newCell = (rowId: number, index: number): OrgChartCell => ({
  id: rowId * CELLS_PER_ROW + index,
  rowId,
  position: null,
  state: OrgChartCellState.HIDDEN,
  dirty: true,
  data: null,
  x: 0,
  isFocused: false,
  avatarScale: 1,
  avatarOffsetX: 0,
  elementRef: null,
  avatarRef: null,
  avatarImageRef: null,
  avatarInitialsRef: null,
  labelRef: null,
  nameRef: null,
  jobTitleRef: null,
  directReportsRef: null,
  spokenRef: null,
});
