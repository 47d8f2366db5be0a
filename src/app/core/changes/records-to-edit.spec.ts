import { computed, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../lists/remote-value';
import { Changes } from './changes.service';
import { RecordsToEdit } from './records-to-edit';

const change = 'People: change city';
const known = takeValue(startValue<string>(notLoaded), 'Tacoma');

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => {
  expect(vi.getTimerCount()).toBe(0);
  vi.useRealTimers();
});

function edit(state: RemoteValue<string>, isChanging = false, lastAt = 0) {
  const [kept, isRunning] = [signal(state), signal(isChanging)];
  TestBed.configureTestingModule({
    providers: [
      {
        provide: Changes,
        useValue: { lastAt, isRunning: (line: string) => (line === change ? isRunning : signal(true)) },
      },
    ],
  });
  const load = vi.fn(() => kept.update((before) => startValue(before)));
  const read = vi.fn(kept);
  let became: unknown;
  const take = (ended: unknown) => (became = ended);
  const tap = () => {
    became = undefined;
    const record = TestBed.inject(RecordsToEdit).newest(computed(read), { load, changedBy: [change] });
    void record.then(({ value }) => take(value), take);
  };
  tap();
  const turn = async (time = 0) => {
    TestBed.tick();
    await vi.advanceTimersByTimeAsync(time);
    return became;
  };
  return { kept, isRunning, load, read, tap, turn };
}

test('a record that nobody has changed is there at once', async () => {
  const { load, turn } = edit(known);
  expect(await turn()).toBe('Tacoma');
  expect(load).not.toHaveBeenCalled();
});

test('what came soon after a change, from a server whose reads lag behind, is asked for again', async () => {
  const since = Date.now() - 60_000;
  const { kept, turn } = edit({ ...known, since }, false, since - 1_000);
  expect(await turn()).toBeUndefined();
  kept.update((before) => takeValue(before, 'Olympia'));
  expect(await turn()).toBe('Olympia');
});

test('a record waits for the change that is on its way to it, and for what is loaded after that', async () => {
  const { kept, isRunning, load, turn } = edit(known, true);
  expect(await turn()).toBeUndefined();
  kept.update((before) => startValue(before));
  isRunning.set(false);
  expect(await turn()).toBeUndefined();
  kept.update((before) => takeValue(before, 'Olympia'));
  expect(await turn()).toBe('Olympia');
  expect(load).not.toHaveBeenCalled();
});

test.each([
  ['a failed load', failValue(known, 'down')],
  ['one whose page knows when it came last', { ...known, error: 'down' }],
  ['an hour, in which others may have changed it,', { ...known, since: Date.now() - 3_600_000 }],
])('what %s has left is asked for again; without an answer there is nothing to edit', async (_, left) => {
  const { kept, load, turn } = edit(left);
  expect(await turn()).toBeUndefined();
  expect(load).toHaveBeenCalledOnce();
  kept.update((before) => failValue(before, 'still down'));
  expect(await turn()).toBe('still down');
});

test('a record is watched only as long as somebody waits for it', async () => {
  const { kept, read, turn } = edit(startValue(known));
  await turn();
  kept.update((before) => takeValue(before, 'Olympia'));
  expect(await turn()).toBe('Olympia');
  read.mockClear();
  kept.update((before) => startValue(before));
  await turn();
  expect(read).not.toHaveBeenCalled();
});

test('a load that doesn’t end is given up, and asked for again at the next tap; a change may take its time', async () => {
  const { kept, isRunning, load, tap, turn } = edit(startValue(known), true);
  expect(await turn(60_000)).toBeUndefined();
  isRunning.set(false);
  expect(await turn(19_000)).toBeUndefined();
  expect(await turn(2_000)).toBeInstanceOf(Error);
  expect(load).not.toHaveBeenCalled();
  tap();
  expect(await turn()).toBeUndefined();
  expect(load).toHaveBeenCalledOnce();
  kept.update((before) => takeValue(before, 'Olympia'));
  expect(await turn()).toBe('Olympia');
});
