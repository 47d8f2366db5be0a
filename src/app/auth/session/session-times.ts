export const ONE_SECOND = 1_000;
export const ONE_MINUTE = 60 * ONE_SECOND;
export const ONE_HOUR = 60 * ONE_MINUTE;

/** A token counts as expired this long before it is: on a slow connection it would reach the server too late. */
export const LONGEST_EXPIRY_MARGIN = 30 * ONE_SECOND;

/** A session that nobody uses ends after this. */
export const LONGEST_SILENCE = 20 * ONE_MINUTE;
/** Once there is a connection again, what was done without one has so long to be sent, another try included. */
export const LONGEST_DELIVERY = 5 * ONE_MINUTE;
/** So long before, the app asks whether somebody is there. */
export const WARNING_TIME = 3 * ONE_MINUTE;
/** Whoever can't see the count-down hears the last of it. */
export const SPOKEN_TIME = 30 * ONE_SECOND;
/** Signs of life are noted as often as this. */
export const ACTIVITY_PAUSE = 30 * ONE_SECOND;

/** A company that doesn't say in time what it wants holds up no sign-in, nor what needs a recent one. */
export const SETTINGS_LIMIT = 3 * ONE_SECOND;
