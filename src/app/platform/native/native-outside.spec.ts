import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { Subject } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { AppLifecycle } from '../app-lifecycle';
import { FileNotShown } from '../documents';
import { NativeFiles, NativeSystemBrowser } from './native-outside';

const written: { path: string; data: string }[] = [];
const removed: string[] = [];
let isFull = false;
vi.mock('@capacitor/filesystem', () => {
  const write = (slice: { path: string; data: string }) => {
    if (isFull) return Promise.reject(new Error('No space left'));
    written.push(slice);
    return Promise.resolve({ uri: `file:///cache/${slice.path}` });
  };
  const rmdir = ({ path }: { path: string }) => {
    removed.push(path);
    return Promise.reject(new Error('No such folder'));
  };
  return { Directory: { Cache: 'CACHE' }, Filesystem: { writeFile: write, appendFile: write, rmdir } };
});

const browser = vi.hoisted(() => ({ tellFinished: (): void => undefined }));
vi.mock('@capacitor/browser', () => ({
  Browser: {
    open: () => Promise.resolve(),
    addListener: (_: string, tell: () => void) => Promise.resolve((browser.tellFinished = tell)),
  },
}));

const open = vi.hoisted(() => vi.fn(() => Promise.resolve()));
vi.mock('./device-packages', () => ({ Opener: { open } }));

beforeEach(() => {
  written.length = 0;
  isFull = false;
  open.mockReset().mockResolvedValue();
});

it.each([
  [300_000, [104_448, 104_448, 91_104]],
  [0, [0]],
])('%i bytes are written in slices, each behind the last, and then opened', async (size, slices) => {
  const content = new Blob([new Uint8Array(size).fill(7)], { type: 'application/pdf' });
  await new NativeFiles().show('Guide.pdf', content);
  expect(written.map(({ data }) => atob(data).length)).toEqual(slices);
  expect(open).toHaveBeenCalledWith({ filePath: 'file:///cache/handed-out/Guide.pdf', contentType: 'application/pdf' });
});

it.each([
  ['../../a.pdf', '..-..-a.pdf'],
  ['..', 'file'],
])('a file called "%s" stays in its folder', async (name, path) => {
  await new NativeFiles().show(name, new Blob(['a']));
  expect(written[0].path).toBe(`handed-out/${path}`);
  // what was shown before goes first
  expect(removed.at(-1)).toBe('handed-out');
});

it('tells a device without room from one that can’t open the file', async () => {
  const reason = () =>
    new NativeFiles().show('a.xyz', new Blob(['a'])).then(
      () => null,
      (error: FileNotShown) => error.reason,
    );
  open.mockRejectedValue(new Error('no app'));
  expect(await reason()).toBe('support');
  isFull = true;
  expect(await reason()).toBe('storage');
});

it('counts Android’s browser as closed once the app is back, not while the user looks at another app', async () => {
  const platform = vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('android');
  const [resume, closed] = [new Subject<void>(), vi.fn()];
  TestBed.configureTestingModule({ providers: [NativeSystemBrowser, { provide: AppLifecycle, useValue: { resume } }] });
  const system = TestBed.inject(NativeSystemBrowser);
  system.closed.subscribe(closed);
  resume.next();
  await system.openForReturn('https://identity.example');
  browser.tellFinished();
  expect(closed).not.toHaveBeenCalled();
  resume.next();
  resume.next();
  expect(closed).toHaveBeenCalledOnce();
  platform.mockRestore();
});
