/*
 * Turns one view of a pay statement into headed lists of label and value rows, and opens the
 * statement's insights in a modal. The two inputs pick the `view`, `sections` maps its lines to
 * rows, and `money` formats an amount with the statement's currency and the active language.
 * `money` reads its signals while `sections` is being computed, so another language rebuilds the
 * amounts too.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { ValueRow } from '../../ui-kit/value-rows/value-rows.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { formatPay } from './format-pay';
import { PayAmountType, PayLine, PayStatement, StatementViewType, TimeOffLine } from './pay-statements.model';

/** The figures of one view of a statement. */
@Component({
  selector: 'pxa-statement-detail-content',
  imports: [IonCard, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './statement-detail-content.component.html',
  styleUrl: './statement-detail-content.component.scss',
})
export class StatementDetailContentComponent {
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  readonly viewType = input.required<StatementViewType>();
  readonly payStatement = input.required<PayStatement>();

  /**
   * Undefined while the statement has no details, or none for this view type; `sections` is then
   * an empty list, without headings.
   */
  protected readonly view = computed(() => this.payStatement().details?.[this.viewType()]);
  protected readonly insights = computed(() => this.payStatement().details?.insights ?? []);

  protected readonly sections = computed(() => {
    const view = this.view();
    if (!view) return [];
    const toRow = ({ name, amount }: PayLine): ValueRow => ({
      label: name,
      value: this.money(amount),
    });
    // Hours are the fallback: a line without a type counts as hours too. A Currency line of 62.5
    // goes through `toRow` and becomes money, while an untyped 49 becomes the text for 49 hours.
    const toBalance = (line: TimeOffLine): ValueRow =>
      line.type === PayAmountType.Currency
        ? toRow(line)
        : {
            label: line.name,
            value: this.texts.translate('mobile.pay.totalHours', { hours: line.amount }),
          };
    // A list without lines still yields its section, with no rows, which is why each section
    // brings an `empty` text of its own.
    return [
      { heading: 'pellix.Earnings', empty: 'mobile.pay.noEarnings', rows: view.earnings.map(toRow) },
      { heading: 'pellix.Deductions', empty: 'mobile.pay.noDeductions', rows: view.deductions.map(toRow) },
      { heading: 'mobile.pay.summary.taxes', empty: 'mobile.pay.noTaxes', rows: view.taxes.map(toRow) },
      { heading: 'pellix.DirectDeposit', empty: 'mobile.pay.noDirectDeposit', rows: view.directDeposit.map(toRow) },
      {
        heading: 'mobile.pay.timeOffBalances',
        empty: 'mobile.pay.noTimeOffBalances',
        rows: view.timeOff.map(toBalance),
      },
    ];
  });

  protected money(amount: number): string {
    return formatPay(amount, this.payStatement(), this.language());
  }

  protected openInsightsModal(): Promise<void> {
    // The modal's code is loaded when it is first opened, not with this component. The insights
    // are read after that import, so the modal gets the list as it is then.
    return this.overlays.open(async () => {
      const { PayInsightsModalComponent } = await import('./pay-insights-modal.component');
      return this.modals.create({
        component: PayInsightsModalComponent,
        componentProps: { insights: this.insights() },
      });
    });
  }
}
