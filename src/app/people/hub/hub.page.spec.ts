import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideMockStore } from '@ngrx/store/testing';
import { BehaviorSubject, of } from 'rxjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { HAS_ROOM_FOR_DETAIL } from '../../core/navigation/detail-pane';
import { NavigationService } from '../../core/navigation/navigation.service';
import { RouterService } from '../../core/navigation/router.service';
import { PagesService } from '../../core/pages/pages.service';
import { PERSON_LINKS, PersonLink } from '../../core/pages/person-links';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { AnalyticsAgentService } from '../../platform';
import { PersonHubComponent } from './person-hub.component';

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

const link = (pageId: string, rest: Partial<PersonLink> = {}): PersonLink => ({
  pageId,
  icon: '',
  label: { value: pageId },
  target: ({ id }) => ({ params: { id } }),
  ...rest,
});
const forManagers = { isForManagers: true };
const viewed = { myself: { defaultId: '1|C1' }, team: { associations: { '7|C1': { sources: ['CORE'] } } } };
const isFlagOn = new BehaviorSubject(false);
/** What stands beside the hub, or would if there were room. */
const routerState = { componentTree: [{ component: 'PersonHubPage' }, { component: 'Personal' }], splitViewRoute: 'a' };
const forward = vi.fn();
const track = vi.fn();
const hasRoom = signal(true);
const isPayEnabled = new BehaviorSubject(true);

async function open(links: readonly PersonLink[], inputs: Record<string, unknown> = {}) {
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideMockStore({ initialState: { employeeData: viewed, navigation: { routerState } } }),
      { provide: FeatureFlagsService, useValue: { hasAny: () => isFlagOn } },
      { provide: PERSON_LINKS, useValue: links, multi: true },
      { provide: HAS_ROOM_FOR_DETAIL, useValue: hasRoom },
      {
        provide: PagesService,
        useValue: { isPageEnabled: (id: string) => (id === 'Pay' ? isPayEnabled : of(id !== 'Off')) },
      },
      { provide: PersonRights, useValue: { has: () => of(true) } },
      { provide: NavigationService, useValue: { forward } },
      { provide: RouterService, useValue: { componentTree: of([{ component: 'PersonHubPage' }]) } },
      { provide: AnalyticsAgentService, useValue: { track } },
    ],
  });
  const fixture = TestBed.createComponent(PersonHubComponent);
  const set = async (changes: Record<string, unknown>) => {
    for (const [name, value] of Object.entries(changes)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
  };
  await set({ employeeId: '7|C1', isForManager: true, tavroEmpId: null, ...inputs });
  const rows = () =>
    [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')].map(({ textContent }) => textContent.trim());
  const marked = () => (fixture.nativeElement as HTMLElement).querySelector('[aria-current]')?.textContent.trim();
  return { rows, marked, set };
}

beforeEach(() => {
  vi.clearAllMocks();
  hasRoom.set(true);
});

test('a wide screen shows the first link that a manager may open, once for each person', async () => {
  const links = [link('Personal'), link('Off', forManagers), link('Time', forManagers), link('Pay', forManagers)];
  const { rows, marked, set } = await open(links);
  expect(rows()).toEqual(['Time', 'Pay', 'Personal']);
  expect(marked()).toBe('Personal');
  expect(forward.mock.calls).toEqual([['Time', { params: { id: '7|C1' }, queryParams: undefined, inSplit: true }]]);
  isPayEnabled.next(false);
  isPayEnabled.next(true);
  await set({ tavroEmpId: 'T7' });
  expect(forward).toHaveBeenCalledOnce();
  await set({ employeeId: '8|C1' });
  expect(forward).toHaveBeenCalledTimes(2);
  // three options hang on rights of their own, and each visit tells of them
  expect(track).toHaveBeenCalledTimes(3);
});

test('a narrow screen opens nothing by itself, and others than managers see no such links', async () => {
  hasRoom.set(false);
  const { rows, marked, set } = await open([link('Time', forManagers), link('Personal')]);
  expect(rows()).toEqual(['Time', 'Personal']);
  expect(marked()).toBeUndefined();
  await set({ isForManager: false });
  expect([rows(), forward.mock.calls]).toEqual([['Personal'], []]);
});

test.each([
  ['the user', '1|C1', false, true],
  ['somebody on the team', '7|C1', false, true],
  ['somebody else', '8|C1', false, false],
  ['somebody else, with the flag', '8|C1', true, true],
])('a row for people near the user is there for %s', async (_, employeeId, isOn, isThere) => {
  isFlagOn.next(isOn);
  const { rows } = await open([link('Career', { flagsForOthers: ['ANY'] })], { employeeId });
  expect(rows()).toEqual(isThere ? ['Career'] : []);
});
