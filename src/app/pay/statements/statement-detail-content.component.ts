import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslocoPipe } from '@jsverse/transloco';
import { MoneyPipe, NumberPipe } from '../../ui-kit/pipes/number.pipes';
import { OrvoBanner } from '../../../ds/orvo-banner';
import { OrvoButton } from '../../../ds/orvo-button';
import { FigureLinesComponent } from './figure-lines.component';
import { PayAmountType, PayStatement, StatementViewType } from './pay-statements.model';

/** The figures of one view of a statement. */
@Component({
  selector: 'pxa-statement-detail-content',
  imports: [FigureLinesComponent, MoneyPipe, OrvoBanner, OrvoButton, NumberPipe, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './statement-detail-content.component.html',
  styleUrl: './statement-detail-content.component.scss',
})
export class StatementDetailContentComponent {
  private readonly modals = inject(ModalController);

  readonly viewType = input.required<StatementViewType>();
  readonly payStatement = input.required<PayStatement>();

  protected readonly view = computed(() => this.payStatement().details?.[this.viewType()]);
  protected readonly insights = computed(() => this.payStatement().details?.insights ?? []);
  protected readonly currency = computed(() => this.payStatement().currencyCode);
  protected readonly balances = computed(() => {
    const lines = this.view()?.timeOff ?? [];
    return lines.map((line) => ({ ...line, isMoney: line.type === PayAmountType.Currency }));
  });

  protected async openInsightsModal(): Promise<void> {
    const { PayInsightsModalComponent } = await import('./pay-insights-modal.component');
    const componentProps = { insights: this.insights() };
    const modal = await this.modals.create({ component: PayInsightsModalComponent, componentProps });
    await modal.present();
  }
}
