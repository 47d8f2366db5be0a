import { Injectable, inject } from '@angular/core';
import { FormDialogs } from '../../../core/overlays/form-dialogs.service';

/** Opens the form in which people ask for time off, or change what they have asked for. */
@Injectable({ providedIn: 'root' })
export class TavroTimeOffForm {
  private readonly dialogs = inject(FormDialogs);

  open(componentProps: { readonly requestId: string } | { readonly payCodeId: string | undefined }): void {
    const load = async () => (await import('./tavro-request-form')).TavroTimeOffRequestFormComponent;
    void this.dialogs.open(load, { id: 'tavro-time-off-request', componentProps });
  }
}
