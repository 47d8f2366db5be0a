import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Action, Store, provideStore } from '@ngrx/store';
import { expect, test, vi } from 'vitest';
import { provideSteadyState } from './steady-state';

test('an exception in a reducer is reported, and costs its own action only', () => {
  const failure = new Error('No such field');
  const handleError = vi.fn();
  const taps = (state = 0, { type }: Action): number => {
    if (type === 'broken') throw failure;
    return type === 'tap' ? state + 1 : state;
  };
  TestBed.configureTestingModule({
    providers: [provideStore({ taps }), provideSteadyState(), { provide: ErrorHandler, useValue: { handleError } }],
  });
  const store = TestBed.inject<Store<{ taps: number }>>(Store);
  for (const type of ['tap', 'broken', 'tap']) store.dispatch({ type });
  expect(store.selectSignal(({ taps }) => taps)()).toBe(2);
  expect(handleError.mock.calls).toEqual([[failure]]);
});
