import { Provider } from '@angular/core';
import { BehaviorSubject, Observable, map } from 'rxjs';
import { vi } from 'vitest';
import { FeatureFlagsService } from '../core/flags/feature-flags.service';
import { LoggerService } from '../core/logging/logger.service';

export const ORIGIN = 'https://workforce.example';

/** What the workforce application in a frame says to this window. */
export const hear = (data: object, origin = ORIGIN): void =>
  void window.dispatchEvent(new MessageEvent('message', { origin, data }));

/** A frame's window that notes what it is told. */
export function fakeFrame() {
  const postMessage = vi.fn<(message: Record<string, unknown>, origin: string) => void>();
  return { frame: { postMessage } as unknown as Window, postMessage };
}

export const fakeLogger = () => ({
  debug: vi.fn(),
  info: vi.fn(),
  warn: vi.fn(),
  error: vi.fn(),
  message: vi.fn(),
});

/** Flags that a test turns, and that the code under test may set. */
export class FakeFlags {
  readonly on = new BehaviorSubject<readonly string[]>([]);
  readonly setFeatureFlags = vi.fn((changes: readonly { readonly id: string; readonly value: boolean }[]) => {
    const changed = changes.map(({ id }) => id);
    const kept = this.on.value.filter((id) => !changed.includes(id));
    this.on.next([...kept, ...changes.filter(({ value }) => value).map(({ id }) => id)]);
  });
  isOn = (id: string): Observable<boolean> => this.on.pipe(map((on) => on.includes(id)));
  hasAny = (ids: readonly string[]): Observable<boolean> =>
    this.on.pipe(map((on) => ids.some((id) => on.includes(id))));
  getEnabledFlags = (ids: readonly string[]): Observable<string[]> =>
    this.on.pipe(map((on) => ids.filter((id) => on.includes(id))));
}

export const provideFakes = (flags: FakeFlags, logger: ReturnType<typeof fakeLogger>): Provider[] => [
  { provide: FeatureFlagsService, useValue: flags },
  { provide: LoggerService, useValue: logger },
];
