export type * from './components';
export { keepIcons } from './presentation/icon/icon-image';
