/** Stands where nothing has been chosen yet, or nothing is left to do. */
export const EMPTY_ILLUSTRATION = './assets/images/inbox-page-empty-illustration.png';
