import { createAction, props } from '@ngrx/store';

export const EnableQuicklink = createAction(
  '[Quicklinks] Enable',
  props<{ payload: { quicklinkId: string; employeeId: string } }>(),
);
export const DisableQuicklink = createAction(
  '[Quicklinks] Disable',
  props<{ payload: { quicklinkId: string; employeeId: string } }>(),
);
export const SortQuicklinks = createAction(
  '[Quicklinks] Sort',
  props<{ payload: { employeeId: string; sortedQuicklinkIds: readonly string[] } }>(),
);
