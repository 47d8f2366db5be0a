import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { TranslocoPipe } from '@jsverse/transloco';
import { PageAction } from '../page-action/page-action';

/** A card that says what went wrong and retries that one thing. */
@Component({
  selector: 'pxa-list-item-action',
  imports: [IonCard, IonItem, IonList, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-card data-automation="list-item-action-component">
      <ion-list lines="none">
        <ion-item>
          <p data-automation="list-item-action-label">{{ action().label?.translationKey ?? '' | transloco }}</p>
        </ion-item>
        <ion-item button [detail]="false" data-automation="list-item-action-button" (click)="action().handler?.()">
          {{ 'mobile.common.tryAgain' | transloco }}
        </ion-item>
      </ion-list>
    </ion-card>
  `,
  styles: `
    p {
      margin-block: var(--orvo_sys_space_s);
    }
    [button] {
      --color: var(--orvo_sys_color_brand_onLight);
      font-weight: 600;
    }
  `,
})
export class ListItemActionComponent {
  readonly action = input.required<PageAction>();
}
