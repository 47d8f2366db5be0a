import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { drawnInTurn } from './drawn-in-turn';

afterEach(() => vi.useRealTimers());

it('draws some more rows in each frame, those of a later page too, and none of them twice', () => {
  vi.useFakeTimers();
  const total = signal(0);
  const drawn = TestBed.runInInjectionContext(() => drawnInTurn(total, 10));
  const seen = [25, 25, 25, 40, 40, 30, 40].map((rows) => {
    total.set(rows);
    TestBed.tick();
    const now = drawn();
    vi.advanceTimersToNextFrame();
    return now;
  });
  expect(seen).toEqual([10, 20, 25, 30, 40, 30, 40]);
});
