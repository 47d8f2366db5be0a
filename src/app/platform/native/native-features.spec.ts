import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { PictureOptions, PictureSource } from '../camera';
import { PositionError } from '../plugins/unmocked-geolocation';
import { WatchedPosition } from './device-packages';
import { WatchedGeolocation, nativeCamera, nativeScanner } from './native-features';
import { NativeBiometrics, rootCheck } from './native-services';

const PHOTO: PictureOptions = {
  sourceType: PictureSource.Camera,
  destinationType: 'DATA_URL',
  encodingType: 'JPEG',
  mediaType: 'PICTURE',
  correctOrientation: true,
};

type Tell = (position?: unknown, error?: unknown) => void;
interface Device {
  platform: string;
  found: Partial<Record<string, boolean>>;
  tell: Tell | null;
  asked: boolean[];
}
const device = vi.hoisted((): Device => ({ platform: 'android', found: {}, tell: null, asked: [] }));
const [scan, getPhoto, remove] = vi.hoisted(() => [vi.fn(), vi.fn(), vi.fn(() => Promise.resolve())]);
vi.mock('@capacitor/core', async (original) => ({
  ...(await original<object>()),
  Capacitor: { getPlatform: () => device.platform },
}));
vi.mock('@aparajita/capacitor-secure-storage', () => ({
  SecureStorage: { get: () => Promise.reject(new Error('An OS error occurred')) },
}));
vi.mock('./device-packages', () => {
  const finding = (name: string) => () => Promise.resolve({ result: device.found[name] === true });
  return {
    Camera: { getPhoto },
    Biometry: { internalAuthenticate: () => Promise.resolve() },
    Scanner: { scanBarcode: scan },
    Watcher: {
      addWatcher: ({ requestPermissions }: { requestPermissions: boolean }, tell: Tell) => {
        device.asked.push(requestPermissions);
        device.tell = tell;
        return Promise.resolve('watch-1');
      },
      removeWatcher: remove,
    },
    Root: Object.fromEntries(
      ['isRooted', 'isExistSUPath', 'doesSuperuserApkExist'].map((name) => [name, finding(name)]),
    ),
  };
});
beforeEach(() => void vi.clearAllMocks());
afterEach(() => void vi.useRealTimers());

it('delivers places until one is faked, and says why the watch has ended', async () => {
  const [success, failure] = [vi.fn(), vi.fn()];
  void new WatchedGeolocation().watchPosition(success, failure);
  const place: WatchedPosition = { latitude: 47, longitude: -122, accuracy: 8, simulated: false, time: 5 };
  device.tell!(place);
  device.tell!({ ...place, simulated: true });
  device.tell!(place);
  expect(success.mock.calls).toEqual([[{ coords: { latitude: 47, longitude: -122, accuracy: 8 }, timestamp: 5 }]]);
  expect(failure).toHaveBeenCalledExactlyOnceWith(new PositionError(PositionError.POSITION_UNAVAILABLE));
  await vi.waitFor(() => expect(remove).toHaveBeenCalledWith({ id: 'watch-1' }));
});

it('says when no place is found, and waits no longer once there was one', () => {
  vi.useFakeTimers();
  const place = { latitude: 47, longitude: -122, accuracy: 8, simulated: false, time: 5 };
  const [success, failure] = [vi.fn(), vi.fn()];
  const watch = () => new WatchedGeolocation().watchPosition(success, failure, { timeout: 30_000 });
  watch();
  vi.advanceTimersByTime(30_000);
  expect(failure).toHaveBeenCalledExactlyOnceWith(new PositionError(PositionError.TIMEOUT));
  // one that comes late counts all the same
  device.tell!(place);
  watch();
  device.tell!(place);
  watch()();
  vi.advanceTimersByTime(60_000);
  expect([success.mock.calls.length, failure.mock.calls.length]).toEqual([2, 1]);
});

it('has the user asked for the place only once: the question itself makes the app look for it again', () => {
  device.asked = [];
  const location = new WatchedGeolocation();
  for (let i = 0; i < 2; i++) location.watchPosition(vi.fn(), vi.fn());
  expect(device.asked).toEqual([true, false]);
});

it('ends no watch where the plug-in’s service doesn’t run, which would end the app', async () => {
  const failure = vi.fn();
  const location = new WatchedGeolocation();
  const watch = location.watchPosition(vi.fn(), failure);
  device.tell!(null, { message: 'Service not running.' });
  location.clearWatch(watch);
  await new Promise((resolve) => setTimeout(resolve));
  expect(failure).toHaveBeenCalledOnce();
  expect(remove).not.toHaveBeenCalled();
});

it('gives no photo where the user closes the camera, and fails where it may not be used', async () => {
  getPhoto.mockRejectedValueOnce(new Error('User cancelled photos app'));
  expect(await nativeCamera.getPicture(PHOTO)).toBeNull();
  getPhoto.mockRejectedValueOnce(new Error('User denied access to camera'));
  await expect(nativeCamera.getPicture(PHOTO)).rejects.toThrow('denied');
  // else a photo of the library comes in full size, which servers refuse
  expect(getPhoto).toHaveBeenLastCalledWith(expect.objectContaining({ width: 2048, height: 2048 }));
});

it('takes a camera that the user closes for no code, and any other error for one', async () => {
  scan.mockRejectedValueOnce({ code: 'OS-PLUG-BARC-0006' }).mockRejectedValueOnce({ code: 'OS-PLUG-BARC-0007' });
  expect(await nativeScanner.scan('qr', '')).toEqual({ text: '' });
  await expect(nativeScanner.scan('qr', '')).rejects.toEqual({ code: 'OS-PLUG-BARC-0007' });
});

test.each([
  ['android', { isRooted: true }, 0],
  ['android', { isExistSUPath: true }, 1],
  ['ios', { isRooted: true }, true],
  ['ios', {}, false],
])('on %s the findings %o count as %s', async (platform, found, answer) => {
  Object.assign(device, { platform, found });
  expect(await rootCheck()).toBe(answer);
});

it('takes a secret that the device can no longer read for one that is gone', async () => {
  expect(await new NativeBiometrics().open('', '')).toBeNull();
});
