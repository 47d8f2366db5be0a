import { Routes } from '@angular/router';
import { pageRoutes } from '../../core/pages/app-area';
import { STRUCTURE_PAGES } from './structures.pages';

export const STRUCTURE_ROUTES: Routes = [{ path: '', children: pageRoutes(STRUCTURE_PAGES, {}) }];
