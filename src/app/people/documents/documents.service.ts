import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { Change } from '../../core/changes/change';
import { LoadPendingWorkflowItemsCount } from '../../core/changes/pending-workflow.actions';
import { Approver } from '../../core/changes/workflow-response';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { CodeDescription } from '../../core/lists/list-state-helper';
import { PeopleConstants } from '../people-constants';
import { documentUploadActions } from './document-upload.state';
import { EmployeeDocument, EmployeeDocumentInfo } from './documents.model';

/** The papers in people's records. */
@Injectable({ providedIn: 'root' })
export class DocumentsService {
  private readonly gateway = inject(GatewayRequest);

  getCategories(employeeId: string): Observable<readonly CodeDescription[]> {
    const { eeid } = splitEmployeeId(employeeId);
    return this.gateway
      .get<CodeDescription[]>(gatewayPath`api/v1/employees/${eeid}/document-categories`, {
        caller: 'DocumentsService.getCategories',
      })
      .pipe(map((categories) => [...categories]));
  }

  getDocuments(employeeId: string): Observable<readonly EmployeeDocument[]> {
    const { eeid } = splitEmployeeId(employeeId);
    return this.gateway
      .get<EmployeeDocument[]>(gatewayPath`api/v1/employees/${eeid}/documents`, {
        caller: 'DocumentsService.getDocuments',
      })
      .pipe(map((documents) => [...documents]));
  }

  upload(employeeId: string, file: File, info: EmployeeDocumentInfo): Change {
    return {
      send: (approvers) => this.sendFile(employeeId, file, info, approvers),
      mayNeedApproval: true,
      saved: 'mobile.people.document.saved',
      refused: 'mobile.people.document.error',
      lookAt: 'mobile.people.documents',
      loadAnew: () => [
        documentUploadActions.loadDocuments({ payload: { employeeId } }),
        LoadPendingWorkflowItemsCount({ payload: { employeeId, jobCode: PeopleConstants.Documents } }),
      ],
    };
  }

  private sendFile(
    employeeId: string,
    file: File,
    info: EmployeeDocumentInfo,
    approvers: readonly Approver[],
  ): Observable<unknown> {
    const { eeid } = splitEmployeeId(employeeId);
    const form = new FormData();
    form.append('file', file, file.name);
    form.append('employeeDocumentInfo', JSON.stringify(info));
    form.append('approvers', JSON.stringify(approvers));
    return this.gateway.post(gatewayPath`api/v1/employees/${eeid}/documents`, form, { keepError: true });
  }
}
