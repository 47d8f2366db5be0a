import { Signal, inject, linkedSignal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TimesheetDay } from './timesheet.records';
import { getWfmCurrentTimesheetDay } from './timesheet.selectors';

/**
 * The day on show, for a form over its page. It stays while its period is loaded anew, and when that fails: what is
 * typed is read by its clocks.
 */
export function keptDay(): Signal<TimesheetDay | null> {
  const day = linkedSignal<TimesheetDay | null, TimesheetDay | null>({
    source: inject(Store).selectSignal(getWfmCurrentTimesheetDay),
    computation: (shown, before) => shown ?? before?.value ?? null,
  });
  // it may go before anybody else has read it
  day();
  return day;
}
