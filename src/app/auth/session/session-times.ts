export const ONE_SECOND = 1_000;
export const ONE_MINUTE = 60 * ONE_SECOND;
export const ONE_HOUR = 60 * ONE_MINUTE;

/** A token counts as expired this long before it is: on a slow connection it would reach the server too late. */
export const LONGEST_EXPIRY_MARGIN = 30 * ONE_SECOND;
