import { ChangeDetectionStrategy, Component } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslocoPipe } from '@jsverse/transloco';
import { map, timer } from 'rxjs';

const PATIENCE = 10_000;

/** Covers the pages while the application starts or lets somebody in. */
@Component({
  selector: 'pxa-loading-page',
  imports: [IonSpinner, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-spinner name="crescent" [attr.aria-label]="'mobile.common.loading' | transloco" />
    <p role="status">{{ isLong() ? ('mobile.core.takesLonger' | transloco) : '' }}</p>
  `,
  styles: `
    :host {
      position: absolute;
      z-index: 10;
      inset: 0;
      display: grid;
      place-content: center;
      justify-items: center;
      background: var(--orvo_sys_color_page);
    }
    ion-spinner {
      width: 2rem;
      height: 2rem;
    }
    /* the spinner stays in the middle */
    p {
      height: 0;
      margin: 0;
      padding-top: var(--orvo_sys_space_m);
    }
  `,
})
export class LoadingCoverComponent {
  protected readonly isLong = toSignal(timer(PATIENCE).pipe(map(() => true)));
}
