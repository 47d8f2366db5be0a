import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { DatePipe } from '../../ui-kit/pipes/date.pipes';
import { SectionHeadingComponent } from '../../ui-kit/section/section-heading.component';
import { SectionComponent } from '../../ui-kit/section/section.component';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { getNextPayDate } from '../statements/pay-statements.selectors';

/** The day on which the next pay comes, once it is known. */
@Component({
  selector: 'pxa-next-regular-pay',
  imports: [DatePipe, IonCard, IonItem, IonList, OrvoIcon, SectionComponent, SectionHeadingComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (nextPayDate(); as date) {
      <pxa-section>
        <pxa-section-heading [label]="('mobile.pay.summary.nextRegularPay' | transloco).toLowerCase()" />
        <ion-card>
          <ion-list lines="none">
            <ion-item>
              <orvo-icon slot="start" name="calendar-outline" color="brand" aria-hidden="true" />
              {{ date | pxaDate }}
            </ion-item>
          </ion-list>
        </ion-card>
      </pxa-section>
    }
  `,
  styles: `
    ion-card {
      margin-block: var(--orvo_sys_space_s) 0;
    }
  `,
})
export class NextRegularPayComponent {
  protected readonly nextPayDate = inject(Store).selectSignal(getNextPayDate);
}
