import type { Type } from '@angular/core';

type Load = () => Promise<Type<unknown>>;

/** What the pages of a period open. They offer only what is here. */
export const PERIOD_MODALS: {
  readonly analytics?: Load;
  readonly teamAnalytics?: Load;
  readonly copyFrom?: Load;
  readonly viewChanges?: Load;
} = {};
