/** The menu's id among the page framework's menus. */
export const APP_MENU = 'app-menu';
