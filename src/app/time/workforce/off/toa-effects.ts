import { Injectable, inject } from '@angular/core';
import { Actions } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { LoggerService } from '../../../core/logging/logger.service';

/** What the effects of the workforce's time off share. */
@Injectable()
export abstract class WfmToaEffects {
  protected readonly actions$ = inject(Actions);
  protected readonly store = inject(Store);
  protected readonly pageSize = inject(ENVIRONMENT).defaultPageSize;
  protected readonly logger = inject(LoggerService);
}
