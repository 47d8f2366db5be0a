import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { gatewayPath } from '../../core/http/gateway-address';
import { HrsdGatewayService } from './hrsd-gateway.service';
import { HrsdPage } from './hrsd.records';
import { HrsdDataset, HrsdDatasetValue } from './request-form.records';

/** The choices that forms share, level by level. */
@Injectable({ providedIn: 'root' })
export class HrsdDatasetService extends HrsdGatewayService {
  getDatasetDetail(datasetId: string): Observable<HrsdDataset> {
    return this.get(gatewayPath`api/v2/employee/knowledge-base-datasets/${datasetId}`);
  }

  getDatasetValues(
    perPage: number,
    datasetId: string,
    dimensionId?: string,
    cursor?: string | null,
  ): Observable<HrsdPage<HrsdDatasetValue>> {
    return this.getPage(gatewayPath`api/v2/employee/knowledge-base-datasets/${datasetId}/values`, {
      perPage: perPage || undefined,
      cursor: cursor || undefined,
      dimensionId: dimensionId || undefined,
    });
  }
}
