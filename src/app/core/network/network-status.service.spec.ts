import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { Subject } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppLifecycle, NetworkInformation } from '../../platform';
import { LoggerService } from '../logging/logger.service';
import { NetworkStatusService } from './network-status.service';

describe('NetworkStatusService', () => {
  const seen: boolean[] = [];
  const warn = vi.fn();
  let service: NetworkStatusService;

  const start = async (changes: Subject<void> | null, connectionType: () => Promise<string | null>) => {
    const dispatch = ({ online }: { online: boolean }) => seen.push(online);
    TestBed.configureTestingModule({
      providers: [
        { provide: AppLifecycle, useValue: { ready: () => Promise.resolve('browser') } },
        { provide: NetworkInformation, useValue: { changes, connectionType } },
        { provide: Store, useValue: { dispatch } },
        { provide: LoggerService, useValue: { debug: () => undefined, warn } },
      ],
    });
    service = TestBed.inject(NetworkStatusService);
    await vi.advanceTimersByTimeAsync(0);
  };

  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    seen.length = 0;
    warn.mockReset();
  });

  it('follows the native shell, where an unknown connection counts as one', async () => {
    const changes = new Subject<void>();
    const types = ['wifi', 'NONE', 'Unknown'];
    await start(changes, () => Promise.resolve(types.shift()!));
    for (const _ of [1, 2]) {
      changes.next();
      await vi.advanceTimersByTimeAsync(0);
    }
    expect(seen).toEqual([true, false, true]);
    expect(warn).toHaveBeenCalledOnce();
  });

  it('follows the events of a browser and evaluates when asked', async () => {
    const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
    await start(null, () => Promise.resolve(null));
    online.mockReturnValue(false);
    window.dispatchEvent(new Event('offline'));
    await vi.advanceTimersByTimeAsync(0);
    service.refreshNetworkStatus();
    await vi.advanceTimersByTimeAsync(0);
    expect(seen).toEqual([true, false, false]);
  });

  it('asks every 1.5 s where the web view has no events', async () => {
    const { ononline: _, onoffline: __, ...bare } = Object.getOwnPropertyDescriptors(window);
    vi.stubGlobal('window', Object.defineProperties({}, { document: bare.document }));
    await start(null, () => Promise.resolve(null));
    await vi.advanceTimersByTimeAsync(3_000);
    expect(seen).toHaveLength(3);
  });
});
