import {
  EnvironmentProviders,
  FactoryProvider,
  Injectable,
  inject,
  makeEnvironmentProviders,
  provideEnvironmentInitializer,
} from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { Observable } from 'rxjs';
import { Company } from '../../core/employee-data/people/employee.model';
import { LocalTaxesEffects } from './forms/local-taxes.effects';
import { LevyraEffects } from './levyra.effects';
import { ModelMyPayEffects } from './model-my-pay.effects';
import { MODEL_MY_PAY_FEATURE, MODEL_MY_PAY_REDUCERS, modelMyPayReducers } from './model-my-pay.reducer';
import { LevyraTaxApiService, ModelMyPayTaxInputsService } from './model-my-pay.services';

/** Where the modeller runs. */
export abstract class ModelMyPayConfig {
  /** In a site of its own, which has a header already, and not on a page of the application. */
  abstract isWeb(): Observable<boolean>;
}

/** The companies of the employee, as the application knows them. */
export abstract class ModelMyPayCompanyDataService {
  abstract getDefaultCompanyId(): Observable<string | null>;
  abstract getAllCompanies(): Observable<readonly Company[]>;
  abstract getCompanyCountry(of: { readonly coid: string }): Observable<string | null>;
  abstract getLanguage(): Observable<string | null>;
}

type Recipe<T> = Omit<FactoryProvider, 'provide' | 'useFactory'> & { readonly useFactory: (...deps: never[]) => T };

export interface ModelMyPayOptions {
  readonly modelMyPayApi: Recipe<ModelMyPayTaxInputsService>;
  readonly levyraApi: Recipe<LevyraTaxApiService>;
  readonly config: Recipe<ModelMyPayConfig>;
  readonly companyDataApi: Recipe<ModelMyPayCompanyDataService>;
}

@Injectable()
class ModelMyPayIsLoaded {}

/** The paycheck modeller, with what the application supplies to it. */
export const ModelMyPayModule = {
  forRoot: ({ modelMyPayApi, levyraApi, config, companyDataApi }: ModelMyPayOptions): EnvironmentProviders =>
    makeEnvironmentProviders([
      ModelMyPayIsLoaded,
      provideEnvironmentInitializer(() => {
        if (!inject(ModelMyPayIsLoaded, { optional: true, skipSelf: true })) return;
        throw new Error('ModelMyPayModule is already loaded. Import it in the AppModule only');
      }),
      { ...modelMyPayApi, provide: ModelMyPayTaxInputsService },
      { ...levyraApi, provide: LevyraTaxApiService },
      { ...config, provide: ModelMyPayConfig },
      { ...companyDataApi, provide: ModelMyPayCompanyDataService },
      { provide: MODEL_MY_PAY_REDUCERS, useValue: modelMyPayReducers },
      provideState(MODEL_MY_PAY_FEATURE, MODEL_MY_PAY_REDUCERS),
      provideEffects(ModelMyPayEffects, LevyraEffects, LocalTaxesEffects),
    ]),
};
