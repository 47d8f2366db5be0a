export { APP_MENU } from '../../ui-kit/app-bar/app-menu';
