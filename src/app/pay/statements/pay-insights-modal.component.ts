import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PayInsight } from './pay-statements.model';

/** The notes of the payroll office on one statement. Their links lead out of the app. */
@Component({
  selector: 'pxa-pay-insights-modal',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet padded [sheetTitle]="'mobile.pay.payInsights' | transloco">
      @for (insight of insights(); track $index) {
        <section>
          <h2 class="lum-body-2">{{ insight.title }}</h2>
          <div class="insight-message" pxaOuterLinks [innerHTML]="insight.message | pxaSanitizeHtml"></div>
        </section>
      }
    </pxa-sheet>
  `,
  styles: `
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_heading);
    }
    section {
      margin-block-end: var(--orvo_sys_space_xl);
    }
  `,
})
export class PayInsightsModalComponent {
  readonly insights = input<readonly PayInsight[]>([]);
}
