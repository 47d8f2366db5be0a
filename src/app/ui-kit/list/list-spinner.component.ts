import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslocoPipe } from '@jsverse/transloco';

/** The loading indicator of lists and sections. */
@Component({
  selector: 'pxa-list-spinner',
  imports: [IonCard, IonSpinner, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (wrapInCard()) {
      <ion-card><ion-spinner name="crescent" [attr.aria-label]="'mobile.common.loading' | transloco" /></ion-card>
    } @else {
      <ion-spinner name="crescent" [attr.aria-label]="'mobile.common.loading' | transloco" />
    }
  `,
  styles: `
    :host,
    ion-card {
      display: flex;
      justify-content: center;
    }
    ion-card {
      flex: 1;
      padding: 24px 0;
    }
    :host > ion-spinner {
      margin: 24px 0;
    }
  `,
})
export class ListSpinnerComponent {
  readonly wrapInCard = input(false, { transform: booleanAttribute });
}
