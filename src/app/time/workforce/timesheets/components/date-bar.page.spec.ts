import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { afterEach, expect, test, vi } from 'vitest';
import { provideKeysAsTexts } from '../../../../core/text/text.fixtures';
import { DeviceInformation } from '../../../../platform';
import { WfmDateBarHelper } from './wfm-date-bar-helper';
import { WfmTeamScheduleDateBarComponent } from './wfm-team-schedule-date-bar.component';

const focus$ = new BehaviorSubject(0);
const days$ = new BehaviorSubject<readonly unknown[] | null>([{}]);
const store = vi.fn();
const device = { isTablet: false };

async function show(start: string | null, end: string | null) {
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      { provide: DeviceInformation, useValue: { details: () => Promise.resolve(device) } },
      {
        provide: WfmDateBarHelper,
        useValue: {
          getDateBarFocus: () => focus$,
          getCurrentTeamScheduleDays: () => days$,
          loadWfmTeamScheduleDateBarFocusUpdate: store,
        },
      },
    ],
  });
  const fixture = TestBed.createComponent(WfmTeamScheduleDateBarComponent);
  fixture.componentRef.setInput('dateRange', { start, end });
  await fixture.whenStable();
  const bar = fixture.nativeElement as HTMLElement;
  const cells = () => [...bar.querySelectorAll<HTMLElement>('[data-automation=date-bar-date]')];
  const focused = () => cells().findIndex((cell) => cell.ariaCurrent === 'date');
  return { fixture, bar, cells, focused };
}

afterEach(() => {
  vi.useRealTimers();
  store.mockClear();
  focus$.next(0);
});

test.each([
  ['a week', '2026-05-03T00:00', '2026-05-09T00:00', '3 4 5 6 7 8 9', 2],
  ['an end that comes earlier in the day', '2026-05-04T08:00', '2026-05-10T00:00', '4 5 6 7 8 9', 2],
  ['an end before the start', '2026-05-04T08:00', '2026-05-01T00:00', '', 2],
  ['no end', '2026-05-04T08:00', null, '', 0],
])('the days of %s', async (_, start, end, days, arrows) => {
  const { bar, cells } = await show(start, end);
  expect(
    cells()
      .map((cell) => cell.querySelector('.number')?.textContent)
      .join(' '),
  ).toBe(days);
  expect(bar.querySelectorAll('ion-button')).toHaveLength(arrows);
});

test('the tapped day stays marked while the list scrolls past the others', async () => {
  const { fixture, cells, focused } = await show('2026-05-03T00:00', '2026-05-09T00:00');
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  cells()[4]?.click();
  cells()[6]?.click();
  focus$.next(2);
  fixture.detectChanges();
  expect([focused(), store.mock.calls]).toEqual([4, [[4]]]);
  vi.advanceTimersByTime(500);
  focus$.next(3);
  fixture.detectChanges();
  expect(focused()).toBe(3);
  days$.next(null);
  fixture.detectChanges();
  expect(focused()).toBe(-1);
});
