import { Injectable, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { RecordsToEdit } from '../../../core/changes/records-to-edit';
import { ofOwner } from '../../../core/lists/remote-value';
import { FormDialogs } from '../../../core/overlays/form-dialogs.service';
import { CHANGES_OWN_TIME_OFF, LoadTavroTimeOffRequest, selectTavroRequestDetail } from './tavro-time-off.state';

/** Opens the form in which people ask for time off, or change what they have asked for. */
@Injectable({ providedIn: 'root' })
export class TavroTimeOffForm {
  private readonly dialogs = inject(FormDialogs);
  private readonly records = inject(RecordsToEdit);
  private readonly store = inject(Store);
  private readonly detail = this.store.selectSignal(selectTavroRequestDetail);

  open(componentProps: { readonly requestId: string } | { readonly payCodeId: string | undefined }): void {
    const load = async () => {
      if ('requestId' in componentProps) await this.newest(componentProps.requestId);
      return (await import('./tavro-request-form')).TavroTimeOffRequestFormComponent;
    };
    void this.dialogs.open(load, { id: 'tavro-time-off-request', componentProps });
  }

  /** The form sends the whole request: it begins with what the last change has made of that. */
  private newest(id: string): Promise<unknown> {
    return this.records.newest(
      computed(() => ofOwner(this.detail(), id)),
      {
        load: () => this.store.dispatch(LoadTavroTimeOffRequest({ payload: { id } })),
        changedBy: [CHANGES_OWN_TIME_OFF],
      },
    );
  }
}
