/*
 * Shows the date of the next pay in a card under its own heading, and nothing at all, not even the
 * heading, while the store has no such date.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { Store } from '@ngrx/store';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { getNextPayDate } from '../statements/pay-statements.selectors';

/** The day on which the next pay comes, once it is known. */
@Component({
  selector: 'pxa-next-regular-pay',
  imports: [IonCard, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (nextPayDate(); as date) {
      <pxa-section>
        <pxa-section-heading [label]="('mobile.pay.summary.nextRegularPay' | transloco).toLowerCase()" />
        <ion-card>
          <p>
            <orvo-icon name="calendar-outline" color="brand" aria-hidden="true" />
            {{ date | pxaDate }}
          </p>
        </ion-card>
      </pxa-section>
    }
  `,
  styles: `
    ion-card {
      margin-block: var(--orvo_sys_space_s) 0;
    }
    p {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_l);
      margin: 0;
      padding: var(--orvo_sys_space_l);
    }
  `,
})
export class NextRegularPayComponent {
  /**
   * This component only reads the store and dispatches nothing to fill it. The card appears when
   * the selector first gives a date, follows it when it changes, and goes away if it becomes
   * empty.
   */
  protected readonly nextPayDate = inject(Store).selectSignal(getNextPayDate);
}
