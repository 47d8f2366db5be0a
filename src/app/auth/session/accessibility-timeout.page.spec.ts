import { TestBed } from '@angular/core/testing';
import { TranslocoTestingModule } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ModalController } from '../../core/overlays/modal-controller';
import { AccessibilityTimeoutComponent } from './accessibility-timeout.component';
import { authActions } from './auth.actions';

const NOW = Date.parse('2024-03-18T09:00:00Z');

beforeEach(() => void vi.useFakeTimers({ now: NOW }));
afterEach(() => void vi.useRealTimers());

it.each([
  [
    120,
    [
      [0, '2:00', ''],
      [1, '1:59', ''],
      [89, '0:30', '30'],
      [15, '0:15', '15'],
    ],
  ],
  [
    20,
    [
      [0, '0:20', '30'],
      [15, '0:05', '15'],
    ],
  ],
] as const)('counts %i seconds down, and speaks of the last', async (seconds, steps) => {
  const dispatch = vi.fn();
  TestBed.configureTestingModule({
    imports: [TranslocoTestingModule.forRoot({ langs: {} })],
    providers: [
      { provide: Store, useValue: { dispatch } },
      { provide: ModalController, useValue: { dismiss: () => Promise.resolve(true) } },
    ],
  });
  const fixture = TestBed.createComponent(AccessibilityTimeoutComponent);
  fixture.componentRef.setInput('timeOutTime', NOW + seconds * 1_000);
  const host = fixture.nativeElement as HTMLElement;
  const text = (selector: string) => host.querySelector(selector)?.textContent?.trim();
  for (const [passed, time, spoken] of steps) {
    fixture.detectChanges();
    await vi.advanceTimersByTimeAsync(passed * 1_000);
    fixture.detectChanges();
    expect([text('.time'), text('.spoken')]).toEqual([time, spoken && `0 minutes and ${spoken} seconds left`]);
  }
  expect(dispatch).not.toHaveBeenCalled();
  // the device slept over the end: one tick is enough
  vi.setSystemTime(NOW + 3_600_000);
  await vi.advanceTimersByTimeAsync(1_000);
  expect(dispatch).toHaveBeenCalledExactlyOnceWith(authActions.sessionTimedOut());
});
