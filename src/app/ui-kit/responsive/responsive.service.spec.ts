import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { ResponsiveService } from './responsive.service';

it('follows the window’s width and height', () => {
  const size = { width: 390, height: 700 };
  const queries: EventTarget[] = [];
  vi.stubGlobal('matchMedia', (text: string) => {
    const [, side, least, unit] = /min-(width|height): ([\d.]+)(px|em)/.exec(text)!;
    const matches = () => size[side as 'width' | 'height'] >= Number(least) * (unit === 'em' ? 16 : 1);
    const query = Object.defineProperty(new EventTarget(), 'matches', { get: matches });
    queries.push(query);
    return query;
  });
  const window = TestBed.inject(ResponsiveService);
  const seen = { narrow: [] as boolean[], high: [] as boolean[] };
  window.isWidthLessThanOrEqualTo('s').subscribe((value) => seen.narrow.push(value));
  window.isHeightGreaterThanOrEqualTo(1_080).subscribe((value) => seen.high.push(value));
  const resize = (width: number, height: number) => {
    Object.assign(size, { width, height });
    queries.forEach((query) => query.dispatchEvent(new Event('change')));
    TestBed.tick();
  };
  TestBed.tick();
  resize(479, 1_080);
  resize(600, 1_080);
  expect(seen.narrow).toEqual([true, false]);
  expect(seen.high.at(0)).toBe(false);
  expect(seen.high.at(-1)).toBe(true);
  vi.unstubAllGlobals();
});
