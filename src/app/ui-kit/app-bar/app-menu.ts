/** The menu's id, by which the headers of the pages open it. */
export const APP_MENU = 'app-menu';
