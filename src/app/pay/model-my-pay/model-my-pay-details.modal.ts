import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** All that the calculated pay consists of. */
@Component({
  selector: 'pxa-model-my-pay-details-modal',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: ``,
})
export class ModelMyPayDetailsModalComponent {
  readonly companyId = input.required<string>();
}
