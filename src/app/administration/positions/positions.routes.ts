import { Routes } from '@angular/router';
import { pageRoutes } from '../../core/pages/app-area';
import { POSITION_PAGES } from './positions.pages';

export const POSITION_ROUTES: Routes = [{ path: '', children: pageRoutes(POSITION_PAGES, {}) }];
