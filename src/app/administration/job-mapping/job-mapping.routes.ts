import { Routes } from '@angular/router';
import { pageRoutes } from '../../core/pages/app-area';
import { JOB_MAPPING_PAGES } from './job-mapping.pages';

export const JOB_MAPPING_ROUTES: Routes = [{ path: '', children: pageRoutes(JOB_MAPPING_PAGES, {}) }];
