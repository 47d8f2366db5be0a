import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { UrlOpenerService } from '../../core/browser/url-opener.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { ReportedMenuItem } from '../../core/pages/reported-pages';
import { QuillonPersistService } from '../../core/quillon/quillon-persist.service';
import { AppLifecycle, DeviceInformation, InstalledApps } from '../../platform';
import { FakeFlags, ORIGIN, fakeFrame, fakeLogger, hear, provideFakes } from '../embedded.fixtures';
import { QarnEmbeddedAppService } from '../frame/qarn-embedded-app.service';
import { QarnMenuNode } from './embedded-features';
import { QarnNavigationService } from './qarn-navigation.service';
import { QarnUrlProvider } from './qarn-url-provider';

let flags: FakeFlags;
let navigation: QarnNavigationService;
const forward = vi.fn();
const node = (symbolicId: string, menu?: QarnMenuNode[], uri: string | undefined = `/${symbolicId}`): QarnMenuNode => ({
  symbolicId,
  text: `The ${symbolicId}`,
  uri,
  menu,
});
const group = (symbolicId: string, ...menu: QarnMenuNode[]) => ({ ...node(symbolicId, menu), uri: undefined });

beforeEach(() => {
  vi.clearAllMocks();
  flags = new FakeFlags();
  TestBed.configureTestingModule({
    providers: [
      ...provideFakes(flags, fakeLogger()),
      { provide: NavigationService, useValue: { forward } },
      { provide: UrlOpenerService, useValue: {} },
      { provide: QarnUrlProvider, useValue: {} },
      { provide: QuillonPersistService, useValue: {} },
      { provide: DeviceInformation, useValue: {} },
      { provide: InstalledApps, useValue: {} },
      { provide: AppLifecycle, useValue: { ready: () => Promise.resolve('browser') } },
    ],
  });
  navigation = TestBed.inject(QarnNavigationService);
});

/** "id:level(children)" */
async function drawn(rows: readonly ReportedMenuItem[]): Promise<string> {
  const texts = rows.map(async ({ id, level, children$ }) => {
    const children = await firstValueFrom(children$);
    return `${id}:${level}${children ? `(${await drawn(children)})` : ''}`;
  });
  return (await Promise.all(texts)).join(' ');
}

test('tiles stand by themselves, groups hold what opens something, and no deeper', async () => {
  navigation.initializeMenuItems([
    group('TILES', node('MY CALENDAR'), group('empty')),
    group('TEAM', node('deep', [node('deeper')]), group('dropped')),
  ]);
  const rows = await firstValueFrom(navigation.getAllQarnMenuItems());
  expect(await drawn(rows)).toBe('qarn-MY CALENDAR:0 qarn-TEAM:0(qarn-deep:1)');
  rows[0].action();
  expect(forward).toHaveBeenCalledWith('QarnAppContainerPage', { params: { featureName: 'MY CALENDAR' } });
  expect(await firstValueFrom(navigation.isSupportedEmbeddedFeature('deeper'))).toBe(true);
  const [page] = navigation.generateSharedQARNMenuList([node('MY CALENDAR')]);
  expect(page).toMatchObject({ id: 'QarnMYCALENDAR', route: 'qarn/MY CALENDAR' });
});

test('whether a feature is there: by the menu, else by its flag', async () => {
  const isThere = (name: string) => firstValueFrom(navigation.isSupportedEmbeddedFeature(name));
  flags.on.next(['QARN_MYSELF_TIMECARD_VIEW']);
  expect(await isThere('timecard')).toBe(false);
  navigation.initializeMenuItems([node('timestamp')]);
  expect(await Promise.all(['timecard', 'punch', 'timestamp', 'controlCenter', 'unknown'].map(isThere))).toEqual([
    true,
    true,
    true,
    false,
    false,
  ]);
  expect(await firstValueFrom(navigation.getEmbeddedFeatureName('unknown'))).toBe('Orvo Meridane');
  navigation.forgetMenuItems();
  expect(await isThere('timestamp')).toBe(false);
});

test('the web sign-on is offered to whom nothing better is', async () => {
  const isOffered = () => firstValueFrom(navigation.shouldShowWebQuicklink());
  expect(await isOffered()).toBe(false);
  flags.on.next(['QARN_ATTENDANCE_VIEW']);
  expect(await isOffered()).toBe(true);
  flags.on.next(['QARN_ATTENDANCE_VIEW', 'QARN_TENANT_HAS_EMBEDDED_APP']);
  expect(await isOffered()).toBe(false);
});

test('flags follow the reported menu, and get back what an earlier one took', () => {
  const service = TestBed.inject(QarnEmbeddedAppService);
  flags.on.next(['QARN_MYSELF_PUNCH_VIEW', 'QARN_MYSELF_TIMECARD_VIEW']);
  const entry = (id: string) => ({ id, name: id, embeddable: true, url: '/' });
  service.disableUnavailableFeatures([entry('timestamp')]);
  expect(flags.on.value).toEqual(['QARN_MYSELF_PUNCH_VIEW']);
  service.disableUnavailableFeatures([]);
  expect(flags.on.value).toEqual([]);
  service.disableUnavailableFeatures(['timestamp', 'MYTIMECARD', 'MY CALENDAR'].map(entry));
  expect([...flags.on.value].sort()).toEqual(['QARN_MYSELF_PUNCH_VIEW', 'QARN_MYSELF_TIMECARD_VIEW']);
});

test('from the older menu a company can leave out what the app has pages for', () => {
  vi.useFakeTimers();
  const { frame, postMessage } = fakeFrame();
  flags.on.next(['QARN_LEGACY_KOVR_DISABLE_CALENDAR']);
  const kept = vi.fn();
  TestBed.inject(QarnEmbeddedAppService).initializeMenuItems(frame, ORIGIN, new Set()).subscribe(kept);
  vi.advanceTimersByTime(1);
  const { action, requestId } = postMessage.mock.calls[0][0];
  expect(action).toBe('getMenuItems');
  const items = ['MY CALENDAR', 'timestamp'].map((id) => ({ id, name: id, embeddable: true, url: '/' }));
  hear({ requestId, result: items });
  expect(kept).toHaveBeenCalledWith([items[1]]);
  vi.useRealTimers();
});
