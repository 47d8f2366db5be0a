import { Injectable, inject } from '@angular/core';
import { Observable, filter, map, merge } from 'rxjs';
import { QuillonCommonHelperService } from '../../core/quillon/quillon-common-helper.service';
import { QuillonStorageKey } from '../../platform/quillon';

const { LOCAL_AUTH_ENABLED, LOCAL_AUTH_SKIPPED } = QuillonStorageKey;

/** Whether the user opens the host application with finger or face. The host keeps the choice, and asks by it. */
@Injectable({ providedIn: 'root' })
export class HostLocalAuth {
  private readonly helper = inject(QuillonCommonHelperService);

  readonly isEnabled$: Observable<boolean> = this.helper.watchUserData(LOCAL_AUTH_ENABLED).pipe(map(Boolean));
  /** The user has decided, one way or the other. */
  readonly decided$: Observable<boolean> = merge(
    this.isEnabled$,
    this.helper.watchUserData(LOCAL_AUTH_SKIPPED).pipe(map(Boolean)),
  ).pipe(filter(Boolean));

  setEnabled(value: boolean): void {
    this.helper.setUserData({ key: LOCAL_AUTH_ENABLED, value });
  }
  skip(): void {
    this.helper.setUserData({ key: LOCAL_AUTH_SKIPPED, value: true });
  }
  /** An earlier refusal no longer counts. */
  reconsider(): void {
    this.helper.setUserData({ key: LOCAL_AUTH_SKIPPED, value: false });
  }
  disable(): void {
    this.setEnabled(false);
    this.skip();
  }
}
