import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { listIn } from '../../core/http/expected-answer';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { JobMappingImportSummary } from './job-mapping.model';

const IMPORTS = gatewayPath`/api/v1/job-imports`;

/** Files with job relationships. The server applies them by itself, some time after the upload. */
@Injectable({ providedIn: 'root' })
export class ImportJobMappingService {
  private readonly gateway = inject(GatewayRequest);

  /** Null where there has been none. */
  getLatestImportStatus(): Observable<JobMappingImportSummary | null> {
    return this.gateway
      .get<JobMappingImportSummary | null>(gatewayPath`/api/v1/job-imports/latest`, { noCache: true })
      .pipe(
        map((latest) => {
          if (latest && !latest.importStatus) throw new Error('Not an import');
          return latest;
        }),
      );
  }

  getImportSummaryHistory(): Observable<readonly JobMappingImportSummary[]> {
    return this.gateway
      .get<readonly JobMappingImportSummary[]>(IMPORTS, { caller: 'ImportJobMappingService.getImportSummaryHistory' })
      .pipe(map(listIn));
  }

  /** Fails with the answer as it came: it says what is wrong with the file. */
  uploadJobMappingsFile(file: File): Observable<unknown> {
    const form = new FormData();
    form.append('file', file, file.name);
    return this.gateway.post(IMPORTS, form, { keepError: true });
  }

  downloadTemplate(): Observable<Blob> {
    return this.gateway.getFile(gatewayPath`/api/v1/job-imports/template`, {
      caller: 'ImportJobMappingService.downloadTemplate',
    });
  }

  downloadImportResults(importId: string): Observable<Blob> {
    return this.gateway.getFile(gatewayPath`/api/v1/job-imports/${importId}/results`, {
      caller: 'ImportJobMappingService.downloadImportResults',
    });
  }

  updateAcknowledge({ importId }: { readonly importId: string }): Observable<{ readonly acknowledged: boolean }> {
    return this.gateway.post(gatewayPath`/api/v1/job-imports/${importId}/acknowledge`, {});
  }
}
