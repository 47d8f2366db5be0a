import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';

@Injectable({ providedIn: 'root' })
export class ThirdPartyPayFeatureFlagsService {
  private readonly flags = inject(FeatureFlagsService);

  getCanViewThirdPartyList(): Observable<boolean> {
    return this.flags.isOn(flag.CORE_MYSELF_PAY_THIRD_PARTY_PAY_VIEW);
  }
  getCanViewThirdPartyDetail(): Observable<boolean> {
    return this.flags.hasAny([
      flag.CORE_MYSELF_PAY_THIRD_PARTY_PAY_DETAIL,
      flag.CORE_MYSELF_PAY_THIRD_PARTY_PAY_DETAIL_YTD,
    ]);
  }
}
