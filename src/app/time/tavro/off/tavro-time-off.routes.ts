import { Routes } from '@angular/router';
import { providePeople } from '../../../core/employee-data/people.providers';
import { pageRoutes } from '../../../core/pages/app-area';
import { TAVRO_TIME_OFF_PAGES } from '../../shared/off/time-off.pages';
import { TAVRO_TIME_OFF_PROVIDERS } from './tavro-time-off.product';

export const TAVRO_TIME_OFF_ROUTES: Routes = [
  {
    path: '',
    providers: [providePeople(), ...TAVRO_TIME_OFF_PROVIDERS],
    children: pageRoutes(TAVRO_TIME_OFF_PAGES, {
      TavroTimeOffPage: () => import('./tavro-time-off.page').then((module) => module.TavroTimeOffPage),
      TavroEmployeeTimeOffPage: () =>
        import('./tavro-employee-time-off.page').then((module) => module.TavroEmployeeTimeOffSummaryComponent),
    }),
  },
];
