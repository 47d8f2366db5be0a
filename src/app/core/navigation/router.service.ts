import { Injectable } from '@angular/core';
import { Params } from '@angular/router';
import { NEVER, Observable } from 'rxjs';
import { ComponentNode } from './navigation.model';

/** The router state as streams: the current value and every change. */
@Injectable({ providedIn: 'root' })
export class RouterService {
  readonly componentTree: Observable<readonly ComponentNode[]> = NEVER;
  readonly queryParams: Observable<Params> = NEVER;
  readonly splitViewRoute: Observable<string | undefined> = NEVER;
}
