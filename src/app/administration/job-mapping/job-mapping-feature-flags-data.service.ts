import { Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { FeatureFlagsDataService } from '../../core/flags/feature-flags-data.service';

/** Pages of this topic know rights of their own; none of the app's flags says anything here. */
@Injectable()
export class JobMappingFeatureFlagsDataService implements FeatureFlagsDataService {
  readonly getFeatureFlagValues$ = of({});

  getQualifiedFeatureFlagByEmployeeId$(_employeeId: string, _flag: string): Observable<undefined> {
    return of(undefined);
  }
  getQualifiedFeatureFlagValueByEmployeeId$(_employeeId: string, _flag: string): Observable<boolean> {
    return of(false);
  }
}
