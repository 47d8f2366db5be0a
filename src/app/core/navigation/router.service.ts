import { Injectable, inject } from '@angular/core';
import { Params } from '@angular/router';
import { Store } from '@ngrx/store';
import { Observable, distinctUntilChanged, map } from 'rxjs';
import { ComponentNode, RouterState } from './navigation.model';
import { navigationFeature } from './navigation.state';

/** The router state as streams: the current value and every change. */
@Injectable({ providedIn: 'root' })
export class RouterService {
  private readonly routerState = inject(Store).select(navigationFeature.selectRouterState);
  readonly componentTree: Observable<readonly ComponentNode[]> = this.changesOf(({ componentTree }) => componentTree);
  readonly queryParams: Observable<Params> = this.changesOf(({ queryParams }) => queryParams);
  readonly splitViewRoute: Observable<string | undefined> = this.changesOf(({ splitViewRoute }) => splitViewRoute);

  private changesOf<T>(part: (state: RouterState) => T): Observable<T> {
    return this.routerState.pipe(
      map(part),
      distinctUntilChanged((before, now) => JSON.stringify(before) === JSON.stringify(now)),
    );
  }
}
