export const ONE_SECOND = 1_000;
export const ONE_MINUTE = 60 * ONE_SECOND;
export const ONE_HOUR = 60 * ONE_MINUTE;

/** A token taken for expired this much ahead reaches a server on a slow connection while it still counts. */
export const LONGEST_EXPIRY_MARGIN = 30 * ONE_SECOND;
/** A token this young that a server refuses is not cured by another renewal. */
export const RENEWAL_PAUSE = ONE_MINUTE;
