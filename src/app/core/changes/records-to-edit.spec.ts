import { computed, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../lists/remote-value';
import { Changes } from './changes.service';
import { RecordsToEdit } from './records-to-edit';

const change = 'People: change city';
const known = takeValue(startValue<string>(notLoaded), 'Tacoma');

function edit(state: RemoteValue<string>, isChanging = false) {
  const [kept, isRunning] = [signal(state), signal(isChanging)];
  TestBed.configureTestingModule({
    providers: [
      { provide: Changes, useValue: { isRunning: (line: string) => (line === change ? isRunning : signal(true)) } },
    ],
  });
  const load = vi.fn(() => kept.update((before) => startValue(before)));
  const read = vi.fn(kept);
  let became: unknown;
  const take = (ended: unknown) => (became = ended);
  void TestBed.inject(RecordsToEdit)
    .newest(computed(read), { load, changedBy: [change] })
    .then(({ value }) => take(value), take);
  const turn = async () => {
    TestBed.tick();
    await new Promise((resolve) => setTimeout(resolve));
    return became;
  };
  return { kept, isRunning, load, read, turn };
}

test('a record that nobody has changed is there at once', async () => {
  const { load, turn } = edit(known);
  expect(await turn()).toBe('Tacoma');
  expect(load).not.toHaveBeenCalled();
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
