import {
  BehaviorSubject,
  Observable,
  Subscription,
  combineLatest,
  distinctUntilChanged,
  filter,
  forkJoin,
  map,
  share,
  take,
} from 'rxjs';
import { Employee } from '../../core/employee-data/people/employee.model';
import { isSameEmployeeId } from '../../core/ids/employee-id';
import { AnimationFrames } from './animation-frames';
import { OrgChartGrid, isSamePerson } from './org-chart-grid';
import { OrgChartPeople, RelationList, hasPerson } from './org-chart-people.service';
import { OrgChartRenderer } from './org-chart-renderer';
import { OrgChartRow, OrgChartRowState } from './org-chart.model';

export type ChartAnimation =
  | 'animateToCell'
  | 'snapToCell'
  | 'animateInNubs'
  | 'rowSlider'
  | 'verticalDrag'
  | 'verticalSnap'
  | 'animateFocusedEmployee'
  | 'redraw'
  | 'stage';

export const hasValuesForPage = ({ arrivedPages }: RelationList, page: number): boolean => arrivedPages.includes(page);

/** A manager's own count includes people whom the chart leaves out: the list itself knows better where it ends. */
const countOf = ({ length, people }: RelationList, manager: Employee | null): number =>
  length ?? Math.max(manager?.directReports ?? 0, people.length);

/** Brings people into the rows: the manager on top, the peers in the middle, the direct reports below. */
export class OrgChartLoader {
  readonly focusedEmployeeId$ = new BehaviorSubject<string | null>(null);
  readonly focusedEmployeeIdChanges$ = this.focusedEmployeeId$.pipe(filter(Boolean), distinctUntilChanged(), share());
  readonly stageReady$ = new BehaviorSubject(false);
  readonly initialDataLoaded$ = new BehaviorSubject(false);
  readonly loading$ = combineLatest([this.stageReady$, this.initialDataLoaded$]).pipe(
    map((steps) => steps.includes(false)),
    distinctUntilChanged(),
  );
  readonly error$ = new BehaviorSubject<unknown>(null);
  manager: Employee | null = null;
  /** While it is false people are being placed or something moves by itself: gestures are ignored. */
  readyForGestures = false;

  /** By manager: where the row with their people was left. */
  private readonly reportsPositionMemory = new Map<string, number>();
  private readonly waits = new Map<string, Subscription>();

  constructor(
    private readonly grid: OrgChartGrid,
    private readonly renderer: OrgChartRenderer,
    private readonly frames: AnimationFrames<ChartAnimation>,
    private readonly people: OrgChartPeople,
    /** Asks for the people around this employee. */
    private readonly askFor: (id: string) => void,
    /** Everything stands still again. */
    private readonly onRest: () => void,
  ) {}

  loadOrgChartForEmployee(id: string, tried: readonly string[] = []): void {
    this.stopWaiting();
    this.readyForGestures = false;
    this.initialDataLoaded$.next(false);
    this.error$.next(null);
    this.clearRows();
    this.focusOn(id);
    const around$ = combineLatest([
      this.people.getManagerFromStore(id),
      this.people.getPeersFromStore(id),
      this.stageReady$.pipe(filter(Boolean)),
    ]);
    this.waitFor('load', around$, ([manager, peers]) => {
      // who is left out of the chart is shown by their manager
      if (!hasPerson(peers, id) && manager && !tried.includes(manager.id)) {
        this.loadOrgChartForEmployee(manager.id, [...tried, id]);
      } else this.placeAll(id, manager, peers);
    });
  }

  isFocusedOn(id: string): boolean {
    return isSameEmployeeId(this.focusedEmployeeId$.value, id);
  }

  focusOn(id: string): void {
    this.focusedEmployeeId$.next(id);
    this.askFor(id);
  }

  updateStateWithManager(manager: Employee | null): void {
    const { stage, refs } = this.grid;
    const row = refs.topRow;
    this.manager = manager;
    stage.ghostManagerRow.state = manager ? OrgChartRowState.LOADING : OrgChartRowState.NO_MANAGER;
    if (!manager) {
      this.grid.clearRowState(row);
      row.state = OrgChartRowState.NO_MANAGER;
      this.renderer.updateRowStateClass(row);
      return;
    }
    if (row.loadedData.some((person) => isSamePerson(person, manager))) return;
    Object.assign(row, { loadedData: [manager], totalCount: 1, sliderAt: -stage.centerPosOffset, state: null });
    this.bindRowWithData(row);
  }

  updateStateWithPeers(peers: RelationList, manager: Employee | null): void {
    const { stage, refs, focusedEmployee } = this.grid;
    const row = refs.centerRow;
    const place = peers.people.findIndex((person) => isSamePerson(person, focusedEmployee));
    const isAlone = !manager || place < 0;
    row.loadedData = isAlone ? [focusedEmployee ?? undefined] : peers.people;
    row.totalCount = isAlone ? 1 : countOf(peers, manager);
    row.listOf = isAlone ? null : manager.id;
    row.sliderAt = (isAlone ? 0 : place) - stage.centerPosOffset;
    row.state = null;
    this.rememberPosition(row);
    this.bindRowWithData(row);
  }

  updateStateWithReports(reports: RelationList, done?: () => void): void {
    const { stage, refs, focusedEmployee } = this.grid;
    const row = refs.bottomRow;
    const id = focusedEmployee?.id ?? null;
    const totalCount = countOf(reports, focusedEmployee);
    const isEmpty = reports.people.length === 0;
    const fromStart = totalCount < stage.cellsPerRow ? -stage.centerPosOffset : 0;
    Object.assign(row, {
      loadedData: reports.people,
      totalCount: isEmpty ? 0 : totalCount,
      opacity: 1,
      state: isEmpty ? OrgChartRowState.NO_REPORTS : null,
      listOf: id,
      sliderAt: this.reportsPositionMemory.get(id ?? '') ?? fromStart,
    });
    this.rememberPosition(row);
    this.bindRowWithData(row);
    this.updateGhostReportsRowState();
    done?.();
  }

  /** Below the bottom row there would be the people of whoever stands in its middle. */
  updateGhostReportsRowState(person = this.grid.refs.bottomRow.centerCell?.data): void {
    this.grid.stage.ghostReportsRow.state = person?.directReports
      ? OrgChartRowState.LOADING
      : OrgChartRowState.NO_REPORTS;
  }

  /** The people of the focused employee, as soon as they are there. */
  awaitReports(done?: () => void): void {
    const { refs, focusedEmployee } = this.grid;
    this.grid.clearRowState(refs.bottomRow);
    refs.bottomRow.state = OrgChartRowState.LOADING;
    if (!focusedEmployee) return;
    this.waitFor('reports', this.people.getDirectReportsFromStore(focusedEmployee.id), (reports) => {
      this.updateStateWithReports(reports, done);
      this.redraw();
    });
  }

  /** Who stands above the focused employee, and beside them. */
  awaitManagerAndPeers(done: () => void): void {
    // the bottom row has its people: those who were awaited there belong to somebody else
    this.waits.get('reports')?.unsubscribe();
    const { id } = this.grid.focusedEmployee!;
    const around$ = forkJoin([
      this.people.getManagerFromStore(id).pipe(take(1)),
      this.people.getPeersFromStore(id).pipe(take(1)),
    ]);
    this.waitFor('load', around$, ([manager, peers]) => {
      this.updateStateWithManager(manager);
      this.updateStateWithPeers(peers, manager);
      done();
    });
  }

  /**
   * Whoever stands in the middle of the centre row is the focus now. While their page is missing nobody is: the one who
   * was stays in the address. Returns whether the focus has moved to somebody.
   */
  focusCenterPerson(): boolean {
    const { centerRow, bottomRow } = this.grid.refs;
    const person = centerRow.centerCell?.data ?? null;
    bottomRow.opacity = 1;
    if (!person) {
      this.grid.clearRowState(bottomRow);
      bottomRow.state = OrgChartRowState.LOADING;
      return false;
    }
    if (person.id === bottomRow.listOf) return false;
    this.grid.focusedEmployee = person;
    this.focusOn(person.id);
    this.awaitReports();
    return true;
  }

  bindRowWithData(row: OrgChartRow): void {
    row.x = this.grid.restOffset(row);
    row.width = row.totalCount * this.grid.stage.cellWidth;
    this.grid.setupCellReferencesInRow(row);
    for (const page of this.grid.updateVisibleCellsWithData(row)) {
      if (row.position === 1 && this.manager) this.loadPeersPage(page);
      if (row.position === 2 && this.grid.focusedEmployee) this.loadReportsPage(page);
    }
  }

  loadPeersPage(page: number): void {
    this.loadPage(this.grid.refs.centerRow, this.manager!, page);
  }

  loadReportsPage(page: number): void {
    this.loadPage(this.grid.refs.bottomRow, this.grid.focusedEmployee!, page);
  }

  /** Its people appear there again when their manager comes back into focus. */
  rememberPosition({ listOf, sliderAt }: OrgChartRow): void {
    if (listOf) this.reportsPositionMemory.set(listOf, sliderAt);
  }

  /** Lays the whole stage out anew. */
  renderStage(): void {
    const { grid } = this;
    const { centerPosOffset, cellWidth } = grid.stage;
    this.readyForGestures = false;
    for (const row of grid.rows) {
      const centered = [this.manager, grid.focusedEmployee, null][row.position];
      const place = centered ? row.loadedData.findIndex((person) => isSamePerson(person, centered)) : -1;
      if (place >= 0) row.sliderAt = place - centerPosOffset;
      this.bindRowWithData(row);
      grid.determineRowOffset(row);
      for (const cell of grid.cellsOf(row)) {
        cell.x = (cell.position ?? 0) * cellWidth;
        cell.dirty = true;
      }
    }
    this.comeToRest();
  }

  resizeStage(width: number, height: number): void {
    const { stage, refs } = this.grid;
    const { centerPosOffset } = stage;
    this.stageReady$.next(false);
    this.grid.measure(width, height);
    if (centerPosOffset !== stage.centerPosOffset) {
      // positions count from the window's first slot, which is another one now
      this.reportsPositionMemory.clear();
      refs.bottomRow.sliderAt += centerPosOffset - stage.centerPosOffset;
    }
    this.stageReady$.next(true);
    if (this.initialDataLoaded$.value) this.renderStage();
  }

  /** Shows in the next frame what has changed. */
  redraw(): void {
    this.frames.next('redraw', () => {
      this.renderer.renderAll();
      this.renderer.updateReach();
    });
  }

  /** Shows it as well, and takes gestures again. */
  comeToRest(): void {
    this.frames.next('stage', () => {
      this.renderer.renderAll();
      this.renderer.clearRowWillChanges();
      this.renderer.updateReach();
      this.readyForGestures = true;
      this.onRest();
    });
  }

  stopWaiting(): void {
    for (const wait of this.waits.values()) wait.unsubscribe();
    this.waits.clear();
  }

  private placeAll(id: string, manager: Employee | null, peers: RelationList): void {
    const data$ = forkJoin([
      this.people.getEmployeeFromStore(id).pipe(take(1)),
      this.people.getDirectReportsFromStore(id).pipe(take(1)),
    ]);
    this.waitFor('load', data$, ([employee, reports]) => {
      if (!employee) {
        this.fail(new Error('The employee can’t be shown.'));
        return;
      }
      this.grid.focusedEmployee = employee;
      this.updateStateWithManager(manager);
      this.updateStateWithReports(reports);
      this.updateStateWithPeers(peers, manager);
      this.renderStage();
      // written before the stage is shown: the next frame can be late
      this.renderer.renderAll();
      this.initialDataLoaded$.next(true);
    });
  }

  private loadPage(row: OrgChartRow, manager: Employee, page: number): void {
    this.people.loadDirectReport(manager.id, page);
    const arrived$ = this.people
      .getDirectReportsForEmployee(manager.id)
      .pipe(filter((list) => hasValuesForPage(list, page)));
    this.waitFor(`page ${page} of ${manager.id}`, arrived$, (list) => {
      // the row may list the people of somebody else by now
      if (row.listOf !== manager.id) return;
      row.loadedData = list.people;
      row.totalCount = countOf(list, manager);
      this.takePlace(row);
      this.redraw();
    });
  }

  /** Somebody may stand now where the row had come to rest on empty places, or the list may have ended before. */
  private takePlace(row: OrgChartRow): void {
    const { centerPosOffset } = this.grid.stage;
    const last = row.totalCount - 1 - centerPosOffset;
    if (row.sliderAt > last) {
      row.sliderAt = last;
      this.bindRowWithData(row);
    } else this.grid.updateVisibleCellsWithData(row);
    const isMoving = row.x !== this.grid.restOffset(row);
    if (row.position !== 1 || isMoving) return;
    if (this.focusCenterPerson() && row.centerCell) row.centerCell.avatarScale = this.grid.stage.focusedAvatarScale;
  }

  private clearRows(): void {
    for (const row of this.grid.rows) this.grid.clearRowState(row);
  }

  /** One wait of each kind: a newer one ends the older. */
  private waitFor<T>(kind: string, source$: Observable<T>, then: (value: T) => void): void {
    this.waits.get(kind)?.unsubscribe();
    const wait = new Subscription();
    this.waits.set(kind, wait);
    wait.add(source$.pipe(take(1)).subscribe({ next: then, error: (error: unknown) => this.fail(error) }));
  }

  /** What is on the stage stays, and can be used. */
  private fail(error: unknown): void {
    this.error$.next(error ?? true);
    for (const row of this.grid.rows) if (row.state === OrgChartRowState.LOADING) row.state = null;
    if (this.initialDataLoaded$.value) this.comeToRest();
  }
}
