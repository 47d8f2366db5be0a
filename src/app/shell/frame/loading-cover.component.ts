import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslocoPipe } from '@jsverse/transloco';

/** Covers the pages while the application starts or lets somebody in. */
@Component({
  selector: 'pxa-loading-page',
  imports: [IonSpinner, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ion-spinner name="crescent" [attr.aria-label]="'mobile.common.loading' | transloco" />`,
  styles: `
    :host {
      position: absolute;
      z-index: 10;
      inset: 0;
      display: flex;
      align-items: center;
      justify-content: center;
      background: var(--orvo_sys_color_page);
    }
    ion-spinner {
      width: 2rem;
      height: 2rem;
    }
  `,
})
export class LoadingCoverComponent {}
