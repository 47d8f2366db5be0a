import { Directive, OnInit, Signal, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { RemoteDocument } from '../../core/lists/remote-documents';
import { AuthDataService } from '../../core/session/session';

/** A modal around `pxa-document`, whose document is in the store, or is loaded when the modal opens. */
@Directive()
export abstract class DocumentModal implements OnInit {
  protected readonly store = inject(Store);
  protected abstract readonly pdf: Signal<RemoteDocument | undefined>;

  constructor() {
    const isLoggedIn = toSignal(inject(AuthDataService).getIsLoggedIn());
    // it gives way when its record comes anew, and with all else when the user leaves
    effect(() => {
      if (!this.pdf() && isLoggedIn()) untracked(() => this.load());
    });
  }

  ngOnInit(): void {
    if (!this.pdf()?.bytes) this.load();
  }

  protected abstract load(): void;
}
