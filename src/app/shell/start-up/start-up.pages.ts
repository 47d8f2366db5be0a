import { LOADING_PAGE } from '../../core/navigation/navigation.model';
import { PageMetadata } from '../../core/pages/page-metadata';

export const START_UP_PAGES: readonly PageMetadata[] = [{ id: LOADING_PAGE, route: 'loading' }];
