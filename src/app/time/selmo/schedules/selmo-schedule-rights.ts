import { Signal, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SelmoFormPermissionService } from '../context/selmo-form-permission.service';
import { SelmoForm, SelmoFormPermissions } from '../foundation/selmo-records';

/** What can be done on the schedule's pages, by the element that allows it. */
export const SCHEDULE_ACTIONS = {
  coworkers: 'FIELD_MYSCHEDULE_TAB_COWORKERS_SCHEDULES',
  share: 'ACTION_MYSCHEDULE_TAB_MYSCHEDULE_SHARE_BTN',
  swap: 'ACTION_MYSCHEDULE_TAB_MYSCHEDULE_SWAP_SHIFT',
  openShifts: 'ACTION_MYSCHEDULE_TAB_MYSCHEDULE_OPEN_SHIFTS',
} as const;

/** Empty until they are known: what needs a right comes last. */
export function scheduleRights(): Signal<SelmoFormPermissions> {
  const permissions = inject(SelmoFormPermissionService);
  return toSignal(permissions.getAccessibleElementsForForm(SelmoForm.SCHEDULE), { initialValue: {} });
}
