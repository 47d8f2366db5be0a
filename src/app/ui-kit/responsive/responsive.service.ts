import { Injectable, computed, inject, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { DOCUMENT } from '@angular/common';
import { Observable, defer, distinctUntilChanged, fromEvent, map, startWith } from 'rxjs';
import { DeviceInformation } from '../../platform';

export type Breakpoint = 'xs' | 's' | 'm' | 'l' | 'xl';

/** Each name's rank: a larger rank is a wider screen. */
export const BREAKPOINT_RANK: Readonly<Record<Breakpoint, number>> = { xs: 0, s: 1, m: 2, l: 3, xl: 4 };

/** From which width on, in pixels, a breakpoint holds; widest first. */
const WIDTHS: readonly (readonly [Breakpoint, number])[] = [
  ['xl', 840],
  ['l', 715],
  ['m', 600],
  ['s', 480],
];

/** With larger letters in the browser's own settings there is room for less. */
const fromWidth = (pixels: number): string => `(min-width: ${pixels / 16}em)`;

/** The window's width as a named step, so that layouts change in the same places everywhere. */
@Injectable({ providedIn: 'root' })
export class ResponsiveService {
  private readonly window = inject(DOCUMENT).defaultView!;
  readonly current = signal(this.read());
  readonly breakpoint = toObservable(this.current);
  private readonly isTablet = signal(false);
  /** For a list and what was chosen in it, side by side. */
  readonly hasRoomForDetail = computed(() => this.isAtLeast(this.isTablet() ? 's' : 'm'));
  readonly isSplitViewSupported = toObservable(this.hasRoomForDetail);

  constructor() {
    void inject(DeviceInformation, { optional: true })
      ?.details()
      .then(({ isTablet }) => this.isTablet.set(isTablet));
    for (const [, width] of WIDTHS) {
      this.window.matchMedia(fromWidth(width)).addEventListener('change', () => this.current.set(this.read()));
    }
  }

  isAtLeast(breakpoint: Breakpoint): boolean {
    return BREAKPOINT_RANK[this.current()] >= BREAKPOINT_RANK[breakpoint];
  }

  isWidthLessThanOrEqualTo(breakpoint: Breakpoint): Observable<boolean> {
    return this.breakpoint.pipe(
      map((current) => BREAKPOINT_RANK[current] <= BREAKPOINT_RANK[breakpoint]),
      distinctUntilChanged(),
    );
  }

  isHeightGreaterThanOrEqualTo(pixels: number): Observable<boolean> {
    return defer(() => {
      const query = this.window.matchMedia(`(min-height: ${pixels}px)`);
      return fromEvent(query, 'change').pipe(
        startWith(null),
        map(() => query.matches),
      );
    });
  }

  private read(): Breakpoint {
    return WIDTHS.find(([, width]) => this.window.matchMedia(fromWidth(width)).matches)?.[0] ?? 'xs';
  }
}
