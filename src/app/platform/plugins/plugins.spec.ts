import { afterEach, expect, test, vi } from 'vitest';
import { NativeExec } from './native-call';
import { PositionError, UnmockedGeolocation } from './unmocked-geolocation';
import { meridaneOffline, qarnPunchMap, taldorDatabase, taldorWifiLocation } from './workforce-plugin';

const exec = vi.fn<NativeExec>();
const answers = (given: Readonly<Record<string, unknown>>) =>
  exec.mockImplementation((ok, _failed, _service, action) => ok?.(given[action]));
Object.assign(window, { cordova: { exec } });
afterEach(() => exec.mockReset());

test('each operation crosses the bridge with its own arguments alone', () => {
  const [ok, failed] = [vi.fn(), vi.fn()];
  meridaneOffline.getOfflinePunches(ok, failed);
  taldorDatabase.getStringPropertyValue('GLOBAL_PROPERTY', 'KEY', ok, failed);
  taldorWifiLocation.getWiFiLocation(ok, failed);
  taldorWifiLocation.setAddresFormatDash(ok);
  expect(exec.mock.calls).toEqual([
    [ok, failed, 'OfflinePunch', 'getPunches', []],
    [ok, failed, 'DatabaseAccess', 'getStringPropertyValue', ['GLOBAL_PROPERTY', 'KEY']],
    [ok, failed, 'WifiLocation', 'performCommand', ['{"type":"READ","action":"WIFI_LOC"}']],
    [ok, undefined, 'WifiLocation', 'performCommand', ['{"type":"WRITE","action":"ADDR_FORMAT","value":"AF_DASH"}']],
  ]);
});

test('a missing punch map rejects instead of throwing', async () => {
  exec.mockImplementation(() => {
    throw new Error('no such service');
  });
  await expect(qarnPunchMap.launchMap('1', true)).rejects.toThrow('no such service');
});

const own = () => ({ getCurrentPosition: vi.fn(), watchPosition: vi.fn(() => 7), clearWatch: vi.fn() });
const position = { timestamp: 1 } as GeolocationPosition;

test('a faked position ends the watch, and its owner learns why', async () => {
  answers({ isAnyLocationProviderMocked: true });
  const device = own();
  const [success, failure] = [vi.fn(), vi.fn(() => expect(device.clearWatch).toHaveBeenCalledWith(7))];
  new UnmockedGeolocation(device).watchPosition(success, failure);
  await vi.waitFor(() => expect(device.watchPosition).toHaveBeenCalled());
  (device.watchPosition.mock.calls as unknown as [[PositionCallback]])[0][0](position);
  await vi.waitFor(() =>
    expect(failure).toHaveBeenCalledWith(expect.objectContaining({ code: PositionError.POSITION_UNAVAILABLE })),
  );
  expect(success).not.toHaveBeenCalled();
});

test('a watch that is ended at once never delivers', async () => {
  answers({});
  const device = own();
  const location = new UnmockedGeolocation(device);
  const success = vi.fn();
  const id = location.watchPosition(success);
  location.clearWatch(id);
  await new Promise((resolve) => setTimeout(resolve));
  for (const [deliver] of device.watchPosition.mock.calls as unknown as [PositionCallback][]) deliver(position);
  await new Promise((resolve) => setTimeout(resolve));
  expect(success).not.toHaveBeenCalled();
  expect(device.clearWatch).toHaveBeenCalledTimes(device.watchPosition.mock.calls.length);
});
