import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { PopoverController } from '@ionic/angular/popover-controller';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoIcon } from '../../../ds/orvo-icon';

export interface PopoverItem {
  readonly name: string;
  readonly selected?: boolean;
  readonly icon?: string;
  readonly index?: number;
}

/** A short list in a popover; it closes with the chosen item, or with nothing. */
@Component({
  selector: 'pxa-popover',
  imports: [IonItem, IonLabel, IonList, IonListHeader, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-list lines="none" role="listbox" [attr.aria-label]="title() || null">
      @if (title()) {
        <ion-list-header
          ><ion-label>{{ title() }}</ion-label></ion-list-header
        >
      }
      @for (item of items(); track item) {
        <ion-item
          button
          [detail]="false"
          role="option"
          [attr.aria-selected]="item.selected ?? false"
          (click)="choose(item)"
        >
          <ion-label>{{ item.name }}</ion-label>
        </ion-item>
      }
      @if (showCancel()) {
        <ion-item button [detail]="false" class="cancel" (click)="choose()">
          <orvo-icon slot="start" name="close-sharp" />
          <ion-label>{{ 'pellix.Cancel' | transloco }}</ion-label>
        </ion-item>
      }
    </ion-list>
  `,
  styles: `
    .cancel {
      border-top: 1px solid var(--ion-border-color, #d9dcdc);
    }
  `,
})
export class PopoverComponent {
  private readonly popovers = inject(PopoverController);

  readonly title = input('');
  readonly items = input<readonly PopoverItem[]>([]);
  readonly showCancel = input(false);

  protected choose(item?: PopoverItem): void {
    void this.popovers.dismiss(item);
  }
}
