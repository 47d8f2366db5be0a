import {
  ChangeDetectionStrategy,
  Component,
  ViewContainerRef,
  effect,
  inject,
  untracked,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { ResetModelMyPay } from './model-my-pay.actions';
import { ModelMyPayDetailComponent } from './model-my-pay-detail.component';

/** Holds the page, and makes it anew on every reset: nothing of what was typed stays. */
@Component({
  selector: 'pxa-model-my-pay-detail-host',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `<ng-container #modelMyPayDetailHost />`,
})
export class ModelMyPayDetailHostComponent {
  private readonly modelMyPayDetailHost = viewChild.required('modelMyPayDetailHost', { read: ViewContainerRef });

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.ModelMyPay');
    // what was tried out on an earlier visit is of no paycheck that this page shows
    inject(Store).dispatch(ResetModelMyPay());
    const reset = toSignal(inject(Actions).pipe(ofType(ResetModelMyPay)), { equal: () => false });
    effect(() => {
      reset();
      const host = this.modelMyPayDetailHost();
      untracked(() => {
        host.clear();
        host.createComponent(ModelMyPayDetailComponent);
      });
    });
  }
}
