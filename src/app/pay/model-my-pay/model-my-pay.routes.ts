import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { of } from 'rxjs';
import { AppBsPaContextService } from '../../core/employee-data/companies/app-bs-pa-context.service';
import { pageRoutes } from '../../core/pages/app-area';
import { MODEL_MY_PAY_PAGES } from '../pay.pages';
import { ModelMyPayModule } from './model-my-pay.module';
import { LevyraTaxApiService, ModelMyPayTaxInputsService } from './model-my-pay.services';

export const MODEL_MY_PAY_ROUTES: Routes = [
  {
    path: '',
    providers: [
      ModelMyPayModule.forRoot({
        modelMyPayApi: { useFactory: () => new ModelMyPayTaxInputsService() },
        levyraApi: { useFactory: () => new LevyraTaxApiService() },
        // a browser shows the pages of the application, too, with their headers
        config: { useFactory: () => ({ isWeb: () => of(false) }) },
        companyDataApi: { useFactory: () => inject(AppBsPaContextService) },
      }),
    ],
    children: pageRoutes(MODEL_MY_PAY_PAGES, {
      ModelMyPayDetailPage: () =>
        import('./model-my-pay-detail-host.component').then((module) => module.ModelMyPayDetailHostComponent),
    }),
  },
];
