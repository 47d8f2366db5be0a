import { HOME_PAGE } from '../../core/navigation/navigation.model';
import { PageMetadata } from '../../core/pages/page-metadata';

export const HOME_PAGES: readonly PageMetadata[] = [
  { id: HOME_PAGE, route: 'home', label: { translationKey: 'pellix.HomePageShort' }, icon: 'home-sharp', tabOrder: 0 },
];
