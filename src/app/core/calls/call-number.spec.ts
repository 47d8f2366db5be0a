/*
 * Follows a number from `callPXPhoneNumber` to the telephone or the `tel:` link, with device,
 * dialogs and browser replaced by mocks. Two mutable objects, `shell` and `device`, describe the
 * environment; `beforeEach` sets them back to a native Android shell, and a test changes them
 * midway to take another route.
 */
import { TestBed } from '@angular/core/testing';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { DeviceInformation, ShareSheet, Telephone } from '../../platform';
import { OpenUrlWindowService } from '../browser/open-url-window.service';
import { LoggerService } from '../logging/logger.service';
import { AlertsService } from '../overlays/alerts.service';
import { CallNumberService } from './call-number.service';

const shell = { isNative: true };

const [call, openInSystemBrowser, askAbout] = [vi.fn(), vi.fn(), vi.fn()];
const device = { platform: 'android' };
const phone = { number: '(206) 555-0100', extension: 'ext 12' };

beforeEach(() => {
  vi.clearAllMocks();
  Object.assign(shell, { isNative: true });
  // The stub reads `shell` at each call, so setting `isNative` later takes effect without stubbing
  // again.
  vi.stubGlobal('Capacitor', { isNativePlatform: () => shell.isNative });
  device.platform = 'android';
  call.mockResolvedValue('ok');
  TestBed.configureTestingModule({
    providers: [
      { provide: Telephone, useValue: { isSupported: () => Promise.resolve(true), call } },
      { provide: ShareSheet, useValue: {} },
      { provide: DeviceInformation, useValue: { details: () => Promise.resolve(device) } },
      { provide: OpenUrlWindowService, useValue: { openInSystemBrowser } },
      { provide: AlertsService, useValue: { askAbout } },
      { provide: LoggerService, useValue: { warn: vi.fn(), debug: vi.fn() } },
    ],
  });
});
afterAll(() => void vi.unstubAllGlobals());
const dial = () => TestBed.inject(CallNumberService).callPXPhoneNumber(phone);

test('Android asks first, and a "no" dials nothing', async () => {
  askAbout.mockResolvedValueOnce(false);
  await expect(dial()).rejects.toThrow('User canceled.');
  // The question shows the formatted number, whereas the telephone gets the bare digits, as the
  // last expectation of this test checks.
  expect(askAbout.mock.calls[0]?.[0]).toBe('(206) 555-0100; 12');
  expect(call).not.toHaveBeenCalled();
  askAbout.mockResolvedValueOnce(true);
  expect(await dial()).toBe('ok');
  // "Exactly once" covers both attempts: the declined one added no call.
  expect(call).toHaveBeenCalledExactlyOnceWith('2065550100; 12');
});

test('iOS dials at once; where the device can’t, a link does', async () => {
  device.platform = 'ios';
  call.mockRejectedValueOnce(new Error('no dialer'));
  // True comes from `browserCall`; the telephone itself would have answered 'ok'.
  expect(await dial()).toBe(true);
  // From here the telephone is passed over, though its mock would work again: the rejection was
  // for one call only.
  shell.isNative = false;
  expect(await dial()).toBe(true);
  expect(askAbout).not.toHaveBeenCalled();
  expect(openInSystemBrowser.mock.calls).toEqual([['tel:2065550100; 12'], ['tel:2065550100; 12']]);
  // Without an extension no semicolon is added, and the leading plus survives the reduction to
  // digits.
  await TestBed.inject(CallNumberService).callPXPhoneNumber({ number: '+46 8 123 45 67' });
  expect(openInSystemBrowser).toHaveBeenLastCalledWith('tel:+4681234567');
  await expect(TestBed.inject(CallNumberService).callPXPhoneNumber({ number: '' })).rejects.toThrow('parse');
});
