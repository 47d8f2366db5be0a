import { inject } from '@angular/core';
import { Params } from '@angular/router';
import { Store } from '@ngrx/store';
import { HAS_ROOM_FOR_DETAIL } from './detail-pane';
import { navigationFeature } from './navigation.state';

/** For rows that open something beside their list: whether it stands there now, so that the row can be marked. */
export function shownBeside(): (pageId: string, params?: Params) => boolean {
  const routerState = inject(Store).selectSignal(navigationFeature.selectRouterState);
  const hasRoom = inject(HAS_ROOM_FOR_DETAIL);
  return (pageId, params = {}) => {
    const { componentTree, splitViewRoute } = routerState();
    const shown = componentTree.at(-1);
    if (!hasRoom() || splitViewRoute === undefined || shown?.component !== pageId) return false;
    return Object.entries(params).every(([name, value]) => shown.params[name] === String(value));
  };
}
