import { Directive, OnInit, Signal, effect, inject, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { RemoteDocument } from '../../core/lists/remote-documents';

/** A modal around `pxa-document`, whose document is in the store, or is loaded when the modal opens. */
@Directive()
export abstract class DocumentModal implements OnInit {
  protected readonly store = inject(Store);
  protected abstract readonly pdf: Signal<RemoteDocument | undefined>;

  constructor() {
    // it gives way when its record comes anew
    effect(() => {
      if (!this.pdf()) untracked(() => this.load());
    });
  }

  ngOnInit(): void {
    if (!this.pdf()?.bytes) this.load();
  }

  protected abstract load(): void;
}
