import { EnvironmentInjector, Injectable, inject, runInInjectionContext } from '@angular/core';
import { Observable, from, switchMap, tap } from 'rxjs';
import { Outcome } from '../../core/changes/change';
import { Changes } from '../../core/changes/changes.service';
import { today } from '../../core/dates/instant';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { Poller } from '../../core/http/poll';
import { StructureDataService, readImportStatus } from './structure-data.service';
import { IMPORT_IN_PROGRESS, ImportStatusRecord } from './structure-records';

/** Files with the positions of a structure. The server applies them by itself, some time after the upload. */
@Injectable({ providedIn: 'root' })
export class ImportPositionsApiService {
  private readonly gateway = inject(GatewayRequest);
  private readonly changes = inject(Changes);
  private readonly data = inject(StructureDataService);
  private readonly poller = inject(Poller);
  private readonly injector = inject(EnvironmentInjector);

  /** What became of the last import, or the empty template. */
  getTemplateData(structureId: string, wantsResults: boolean): Observable<Blob> {
    const path = wantsResults
      ? gatewayPath`api/pa/BEFE/downloadResults/v1/structures/${structureId}/on-date/${today()}`
      : gatewayPath`api/pa/BEFE/template/v1/structures/${structureId}/on-date/${today()}`;
    return this.gateway.getFile(path, { caller: 'ImportPositionsApiService.getTemplateData' });
  }

  /** The server's own words about the last import; empty where there has been none. */
  getImportDate(structureId: string): Observable<string> {
    const path = gatewayPath`api/pa/v1/import-summary/structures/${structureId}`;
    return this.gateway
      .getFile(path, { caller: 'ImportPositionsApiService.getImportDate' })
      .pipe(switchMap((summary) => from(summary.text())));
  }

  upload(structureId: string, file: File, isShown: () => boolean): Observable<Outcome> {
    const path = gatewayPath`api/orchestrator/upload/v1/structures/${structureId}/on-date/${today()}`;
    const form = new FormData();
    form.append('file', file, file.name);
    return this.changes.run('PS Import Positions', [structureId, file.name, file.size, file.lastModified], {
      send: () => this.gateway.post(path, form, { caller: 'ImportPositionsApiService.upload' }),
      // as long as it is open, the modal tells, with the way to try again
      refused: () => (isShown() ? null : 'vemp.positionStructure.importPage.notImported'),
      lookAt: 'vemp.positionStructure.positions.title',
      // the page below follows what is running
      loadAnew: () => this.data.load('importStatus', structureId),
    });
  }

  /** Keeps the pages' import status true until the import has ended. */
  follow(structureId: string): Observable<ImportStatusRecord> {
    return this.poller
      .follow({
        read: () => runInInjectionContext(this.injector, () => readImportStatus(structureId)),
        until: ({ status }) => status !== IMPORT_IN_PROGRESS,
        limit: Infinity,
      })
      .pipe(tap((status) => this.data.put('importStatus', [structureId], status)));
  }
}
