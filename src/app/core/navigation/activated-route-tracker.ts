import { Injectable } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { BehaviorSubject, Observable, defer, filter, map, of, shareReplay, take } from 'rxjs';

export interface ActivatedPage {
  readonly component: object;
  readonly activatedRoute: ActivatedRoute;
}

/** What a page needs of the outlet of the split view that it sits in. */
export interface PageOutlet {
  readonly isActivated: boolean;
  readonly activatedRoute: ActivatedRoute;
  readonly activateEvents: Observable<unknown>;
}

/** Tells a page its own route, also when the page was made before its route was known. */
@Injectable({ providedIn: 'root' })
export class ActivatedRouteTracker {
  private readonly last = new BehaviorSubject<ActivatedPage | null>(null);

  /** Called by the root component each time that a page is activated. */
  update(component: object, activatedRoute: ActivatedRoute): void {
    this.last.next({ component, activatedRoute });
  }

  getCurrentState(): Observable<ActivatedPage> {
    return this.last.pipe(filter((state) => state !== null));
  }

  /** `page` is the page itself or its class. */
  getActivatedRoute(page: object, outlet?: PageOutlet): Observable<ActivatedRoute> {
    if (outlet) {
      return defer(() => (outlet.isActivated ? of(undefined) : outlet.activateEvents)).pipe(
        map(() => outlet.activatedRoute),
      );
    }
    return this.getCurrentState().pipe(
      filter(({ component }) => component === page || component.constructor === page),
      take(1),
      map(({ activatedRoute }) => activatedRoute),
      shareReplay(1),
    );
  }
}
