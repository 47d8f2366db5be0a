import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';

@Injectable({ providedIn: 'root' })
export class ModelMyPayAccessService {
  private readonly flags = inject(FeatureFlagsService);

  canViewModelMyPay(): Observable<boolean> {
    return this.flags.isOn(flag.CORE_MYSELF_PAY_MODEL_MY_PAY_VIEW);
  }
}
