import { Injectable } from '@angular/core';
import { Observable, filter, fromEvent, map } from 'rxjs';

const KEY = 'orvo.lastActivity';

/** Whoever works in one tab is there for all of them. */
@Injectable({ providedIn: 'root' })
export class SharedActivity {
  /** When another tab was used. */
  readonly ofOthers: Observable<number> = fromEvent<StorageEvent>(window, 'storage').pipe(
    filter(({ key }) => key === KEY),
    map(() => this.last()),
  );

  tell(time: number): void {
    try {
      localStorage.setItem(KEY, String(time));
    } catch {
      // a browser that keeps no data of sites: each tab is on its own
    }
  }

  /** A tab that has slept hears of it only after it has looked at the clock. */
  last(): number {
    try {
      return Number(localStorage.getItem(KEY)) || 0;
    } catch {
      return 0;
    }
  }
}
