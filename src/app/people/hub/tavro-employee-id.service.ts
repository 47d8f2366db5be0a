import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of, switchMap, take } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { splitEmployeeId } from '../../core/ids/employee-id';

/** Under which number the Tavro time product knows a person. */
@Injectable({ providedIn: 'root' })
export class TavroEmployeeIdService {
  private readonly gateway = inject(GatewayRequest);
  private readonly flags = inject(FeatureFlagsService);

  /** Null: nobody has one here, or it isn't the user's business. */
  find(employeeId: string): Observable<string | null> {
    const { eeid, coid } = splitEmployeeId(employeeId);
    return this.flags.hasAny([flag.TAVRO_TEAM_VIEW]).pipe(
      take(1),
      switchMap((isOn) =>
        isOn
          ? this.gateway
              .get<{ empId?: string | number | null }>(gatewayPath`/api/v1/tavro/getEmpIdByEeid`, {
                params: { eeid, coid },
              })
              .pipe(map(({ empId }) => (empId ? String(empId) : null)))
          : of(null),
      ),
      // the hub is complete without it
      catchError(() => of(null)),
    );
  }
}
