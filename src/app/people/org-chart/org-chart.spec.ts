import { BehaviorSubject, NEVER, Observable, Subject, map, of, throwError } from 'rxjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { Employee } from '../../core/employee-data/people/employee.model';
import { AnimationFrames, FrameSource } from './animation-frames';
import { OrgChartGrid } from './org-chart-grid';
import { ChartAnimation, OrgChartLoader } from './org-chart-loader';
import { OrgChartGestureIntent, OrgChartMotion, snapTargetOf } from './org-chart-motion';
import type { OrgChartPeople, RelationList } from './org-chart-people.service';
import { OrgChartRenderer, chartInitials } from './org-chart-renderer';
import { OrgChartCellState, OrgChartRowState } from './org-chart.model';
import type { Pan } from './pointer-gestures';

/** A screen whose frames and clock the test moves. */
class FakeFrames implements FrameSource {
  time = 0;
  isCalm = false;
  private readonly waiting = new Map<number, () => void>();
  private count = 0;

  now = () => this.time;
  isStill = () => this.isCalm;
  request = (frame: () => void) => {
    this.waiting.set(++this.count, frame);
    return this.count;
  };
  cancel = (handle: number) => void this.waiting.delete(handle);
  run(ms = 3000): void {
    for (const end = this.time + ms; this.time < end; this.time += 16) {
      const frames = [...this.waiting.values()];
      this.waiting.clear();
      for (const frame of frames) frame();
    }
  }
}

const person = (id: string, directReports = 0): Employee =>
  ({ id: `${id}|C1`, fullName: `${id} Doe`, lastName: 'Doe', photoUrl: null, directReports }) as Employee;
const team = (prefix: string, size: number) => Array.from({ length: size }, (_, i) => person(`${prefix}${i}`));

/** Boss leads Ann, Ben (who leads 40) and Cat; the chart of the company as the store would give it. */
const reports: Record<string, Employee[]> = {
  boss: [person('ann'), person('ben', 40), person('cat', 2)],
  ben: team('b', 40),
  cat: team('c', 2),
};
const everybody = [person('boss', 3), ...Object.values(reports).flat()];

class FakePeople {
  readonly pages = new BehaviorSubject<readonly number[]>([1]);
  isDown = false;

  private find = (id: string) => everybody.find((one) => one.id === id) ?? null;
  private managerOf = (id: string) => {
    const lead = Object.entries(reports).find(([, list]) => list.some((one) => one.id === id));
    return lead ? this.find(`${lead[0]}|C1`) : null;
  };
  private list(id: string, pages: readonly number[]): RelationList {
    const all = reports[id.split('|')[0]] ?? [];
    const people = all.map((one, place) => (pages.includes(Math.floor(place / 30) + 1) ? one : undefined));
    return { people, length: null, arrivedPages: pages };
  }
  private answer = <T>(value: T): Observable<T> => (this.isDown ? throwError(() => new Error('Down')) : of(value));

  getEmployeeFromStore = (id: string) => this.answer(this.find(id));
  getManagerFromStore = (id: string) => this.answer(this.managerOf(id));
  getDirectReportsFromStore = (id: string) => this.answer(this.list(id, [1]));
  getPeersFromStore = (id: string) => {
    const manager = this.managerOf(id);
    const alone = { people: [this.find(id)!], length: 1, arrivedPages: [1] };
    return this.answer(manager ? this.list(manager.id, this.pages.value) : alone);
  };
  getDirectReportsForEmployee = (id: string) => this.pages.pipe(map((pages) => this.list(id, pages)));
  loadDirectReport = vi.fn();
}

let frames: FakeFrames;
let people: FakePeople;
let grid: OrgChartGrid;
let loader: OrgChartLoader;
let motion: OrgChartMotion;
const openProfile = vi.fn();
const askFor = vi.fn();

const names = (row = grid.refs.centerRow) => {
  const { sliderAt } = row;
  return [0, 1, 2].map((slot) => row.loadedData[sliderAt + slot]?.id.split('|')[0] ?? null);
};
const focus = () => grid.focusedEmployee?.id.split('|')[0];

/** A drag on a row, by its position. */
function drag(position: number, way: Partial<Pan>, release: Partial<Pan> = {}): void {
  const element = document.createElement('div');
  element.dataset['rowId'] = String(grid.rows.find((row) => row.position === position)!.id);
  const pan: Pan = { target: element, deltaX: 0, deltaY: 0, speedX: 0, direction: 'left', isVertical: !way.deltaX };
  motion.handleDragStart(pan);
  motion.handleDrag({ ...pan, ...way });
  motion.handleDragRelease({ ...pan, ...way, ...release });
}
function tap(position: number, slot: number): void {
  const row = grid.rows.find((one) => one.position === position)!;
  const element = document.createElement('div');
  element.dataset['cellId'] = String(grid.cellsOf(row)[(row.sliderAt + slot) % 7].id);
  motion.handleTap(element);
}
function open(id: string): void {
  loader.loadOrgChartForEmployee(`${id}|C1`);
  frames.run();
}

beforeEach(() => {
  vi.clearAllMocks();
  frames = new FakeFrames();
  people = new FakePeople();
  grid = new OrgChartGrid(() => undefined);
  const animations = new AnimationFrames<ChartAnimation>(frames);
  const renderer = new OrgChartRenderer(grid, { getEmployeePhoto: () => NEVER }, () => '');
  loader = new OrgChartLoader(grid, renderer, animations, people as unknown as OrgChartPeople, askFor, () => undefined);
  motion = new OrgChartMotion(grid, renderer, animations, loader, openProfile);
  loader.resizeStage(300, 600);
});

test('an employee stands between the manager, the peers and the direct reports', () => {
  open('ben');
  expect([focus(), names(grid.refs.topRow), names(), names(grid.refs.bottomRow)]).toEqual([
    'ben',
    [null, 'boss', null],
    ['ann', 'ben', 'cat'],
    ['b0', 'b1', 'b2'],
  ]);
  expect([loader.readyForGestures, loader.initialDataLoaded$.value]).toEqual([true, true]);
});

test('at the top somebody stands alone, and at the bottom nobody follows', () => {
  open('boss');
  expect([grid.refs.topRow.state, names()]).toEqual([OrgChartRowState.NO_MANAGER, [null, 'boss', null]]);
  open('ann');
  expect(grid.refs.bottomRow.state).toBe(OrgChartRowState.NO_REPORTS);
});

test('who is left out of the chart is shown by their manager, and alone when that one is, too', () => {
  const everyone = people.getPeersFromStore;
  const without =
    (...hidden: string[]) =>
    (id: string) =>
      everyone(id).pipe(
        map((list) => ({ ...list, people: list.people.filter((one) => !hidden.includes(one?.id ?? '')) })),
      );
  people.getPeersFromStore = without('b3|C1');
  open('b3');
  expect(focus()).toBe('ben');
  people.getPeersFromStore = without('b3|C1', 'ben|C1', 'boss|C1');
  open('b3');
  expect([focus(), names()]).toEqual(['boss', [null, 'boss', null]]);
});

test.each([
  ['hardly', -5, 'ben'],
  ['by a third of a row', -66, 'ben'],
  ['by more', -70, 'b1'],
  ['down by more', 70, 'boss'],
  ['too far', 900, 'boss'],
])('the stage dragged %s', (_, deltaY, expected) => {
  open('ben');
  drag(1, { deltaY });
  frames.run();
  expect([focus(), loader.readyForGestures, askFor.mock.lastCall]).toEqual([expected, true, [`${expected}|C1`]]);
  expect(grid.rows.map((row) => row.y).sort((a, b) => a - b)).toEqual([0, 200, 400]);
});

test('there is no way to somebody who isn’t there', () => {
  open('boss');
  drag(1, { deltaY: 150 });
  frames.run();
  open('ann');
  drag(1, { deltaY: -150 });
  frames.run();
  expect(focus()).toBe('ann');
});

test('down and up again: the people of a manager appear where they were left', () => {
  open('ben');
  drag(2, { deltaX: -400 });
  frames.run();
  expect(names(grid.refs.bottomRow)).toEqual(['b4', 'b5', 'b6']);
  drag(1, { deltaY: -150 });
  frames.run();
  expect([focus(), names(), names(grid.refs.topRow)[1]]).toEqual(['b5', ['b4', 'b5', 'b6'], 'ben']);
  drag(1, { deltaY: 150 });
  frames.run();
  expect([focus(), names(), names(grid.refs.bottomRow)]).toEqual(['ben', ['ann', 'ben', 'cat'], ['b4', 'b5', 'b6']]);
});

test('a slide of the centre row brings a peer into focus with their people', () => {
  open('ben');
  drag(1, { deltaX: -90 });
  frames.run();
  expect([focus(), names(grid.refs.bottomRow)]).toEqual(['cat', [null, 'c0', 'c1']]);
  expect(grid.refs.centerRow.centerCell?.avatarScale).toBe(1.6);
});

test.each<[string, { x: number; speedX: number; direction: Pan['direction'] }, number]>([
  ['a slow one stops at the nearest person', { x: -240, speedX: 0.4, direction: 'left' }, -200],
  ['a quick one goes on', { x: -240, speedX: 1, direction: 'left' }, -600],
  ['the last person stops in the middle', { x: -2000, speedX: 9, direction: 'left' }, -3800],
  ['so does the first', { x: 90, speedX: 9, direction: 'right' }, 100],
])('of slides, %s', (_, { x, speedX, direction }, expected) => {
  expect(snapTargetOf({ x, totalCount: 40 }, grid.stage, { speedX, direction })).toBe(expected);
});

test('places whose page is missing are asked for, and have no focus before it comes', () => {
  open('b28');
  expect(people.loadDirectReport).toHaveBeenCalledWith('ben|C1', 2);
  drag(1, { deltaX: -300 });
  frames.run();
  expect([focus(), grid.refs.centerRow.centerCell?.state]).toEqual(['b28', OrgChartCellState.GHOST]);
  people.pages.next([1, 2]);
  frames.run();
  expect([focus(), loader.readyForGestures]).toEqual(['b31', true]);
});

test('a slide that runs out can be caught; until then the other row waits', () => {
  open('b10');
  drag(1, { deltaX: -60 }, { speedX: 1 });
  frames.run(48);
  drag(2, { deltaY: 150 });
  expect(motion.gesture).toMatchObject({ started: false, intent: OrgChartGestureIntent.SLIDE_CENTER });
  const caughtAt = grid.refs.centerRow.x;
  drag(1, { deltaX: 0 });
  frames.run();
  expect(Math.abs(grid.refs.centerRow.x - caughtAt)).toBeLessThanOrEqual(50);
  expect([motion.gesture.intent, loader.readyForGestures]).toEqual([null, true]);
});

test('the keyboard goes along a row by one person, and not beyond its end', () => {
  open('ben');
  for (const expected of ['cat', 'cat']) {
    motion.stepInRow(grid.refs.centerRow, 1);
    frames.run();
    expect(focus()).toBe(expected);
  }
});

test('a late page doesn’t land among other people', () => {
  open('b28');
  open('ann');
  people.pages.next([1, 2]);
  frames.run();
  expect(names()).toEqual([null, 'ann', 'ben']);
});

test('nor do people who were awaited below somebody else', () => {
  const late = new Subject<RelationList>();
  const { getDirectReportsFromStore } = people;
  open('ann');
  people.getDirectReportsFromStore = () => late;
  drag(1, { deltaX: -90 });
  frames.run();
  people.getDirectReportsFromStore = getDirectReportsFromStore;
  drag(1, { deltaY: 150 });
  frames.run();
  late.next({ people: reports['ben'], length: 40, arrivedPages: [1] });
  frames.run();
  expect([focus(), names(grid.refs.bottomRow)]).toEqual(['boss', ['ann', 'ben', 'cat']]);
});

test('a tap brings a person into the middle; in the middle it opens the profile', () => {
  open('ben');
  tap(1, 1);
  expect(openProfile).toHaveBeenCalledWith(expect.objectContaining({ id: 'ben|C1' }));
  tap(1, 2);
  frames.run();
  expect(focus()).toBe('cat');
  tap(2, 2);
  frames.run();
  expect([focus(), names()]).toEqual(['c1', ['c0', 'c1', null]]);
  tap(0, 1);
  frames.run();
  expect([focus(), names(grid.refs.topRow)[1]]).toEqual(['cat', 'boss']);
});

test('the chart can be used again after a failure', () => {
  open('ben');
  people.isDown = true;
  drag(1, { deltaY: 150 });
  frames.run();
  expect([focus(), loader.readyForGestures, loader.error$.value]).toEqual(['boss', true, new Error('Down')]);
  people.isDown = false;
  open('boss');
  expect([loader.error$.value, grid.refs.topRow.state]).toEqual([null, OrgChartRowState.NO_MANAGER]);
});

test('whoever wants no motion gets to the same places at once', () => {
  frames.isCalm = true;
  open('ben');
  drag(1, { deltaY: -150 });
  frames.run(100);
  expect(focus()).toBe('b1');
});

test('a wider stage shows five, around the same people', () => {
  open('ben');
  loader.resizeStage(600, 600);
  frames.run();
  expect([grid.stage.cellsPerRow, grid.refs.centerRow.sliderAt, focus()]).toEqual([5, -1, 'ben']);
});

test.each([
  ['Madonna', 'M'],
  ['Ana de la Cruz', 'AC'],
  ['Ana ', 'A'],
])('the initials of "%s"', (name, expected) => expect(chartInitials(name)).toBe(expected));
