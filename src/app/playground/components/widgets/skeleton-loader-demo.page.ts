/*
 * Shows three skeleton loaders around elements of different text sizes. They share one `loading`
 * signal, so all of them are switched at the same moment, three seconds after the page is created.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonCard } from '@ionic/angular/ion-card';
import { IonItem } from '@ionic/angular/ion-item';
import { map, timer } from 'rxjs';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

const LOAD_TIME = 3_000;

@Component({
  selector: 'pxa-skeleton-loader-demo-page',
  imports: [IonCard, IonItem, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list wrapInList [items]="items" [loading]="false" [hasMore]="false">
      <ion-card>
        <ion-item>
          <pxa-skeleton-loader [loading]="loading()"><h1>Loaded Content</h1></pxa-skeleton-loader>
        </ion-item>
        <ion-item>
          <pxa-skeleton-loader [loading]="loading()"><span>Loaded Content</span></pxa-skeleton-loader>
        </ion-item>
        <ion-item>
          <pxa-skeleton-loader [loading]="loading()"><h6>Loaded Content</h6></pxa-skeleton-loader>
        </ion-item>
      </ion-card>
    </pxa-infinite-list>
  `,
  styles: `
    pxa-skeleton-loader {
      width: 100%;
    }
  `,
})
export class SkeletonLoaderDemoPage {
  /**
   * One entry gives the list something to hold; the card in the template does not read its text.
   */
  protected readonly items = ['Loaded Content'];
  /**
   * The timer fires once and completes, after which the signal keeps false. Without the initial
   * value it would be undefined until then, which is not the true that the loaders need at the
   * start.
   */
  protected readonly loading = toSignal(timer(LOAD_TIME).pipe(map(() => false)), { initialValue: true });
}
