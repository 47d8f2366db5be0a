import type { Type } from '@angular/core';

export type ModalLoad = () => Promise<Type<unknown>>;

/** What the pages of a period open. They offer only what is here. */
export const PERIOD_MODALS: {
  readonly analytics?: ModalLoad;
  readonly teamAnalytics?: ModalLoad;
  readonly copyFrom?: ModalLoad;
  readonly viewChanges?: ModalLoad;
} = {};

/** The same for the page of a day. */
export const DAY_MODALS: {
  readonly addNote?: ModalLoad;
  readonly issueResolution?: ModalLoad;
  readonly issues?: ModalLoad;
  readonly viewAllNotes?: ModalLoad;
  readonly scheduleShift?: ModalLoad;
  readonly viewTime?: ModalLoad;
} = {};
