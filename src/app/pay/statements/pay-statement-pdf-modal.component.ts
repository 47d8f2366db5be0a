import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { DocumentComponent } from '../../ui-kit/document/document.component';
import { DocumentModal } from '../../ui-kit/document/document-modal';
import { payActions } from './pay-statements.actions';
import { getPayStatementById, getPayStatementPdf } from './pay-statements.selectors';

/** The document of one statement, over the whole screen. */
@Component({
  selector: 'pxa-pay-statement-pdf-modal',
  imports: [DocumentComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-document
      [document]="pdf()"
      [documentTitle]="'mobile.pay.payStatementDetail' | transloco"
      [documentDate]="statement()?.payDate"
      (retry)="load(true)"
    />
  `,
})
export class PayStatementPdfModalComponent extends DocumentModal {
  readonly coid = input('');
  readonly payId = input('');

  protected readonly statement = computed(() =>
    this.store.selectSignal(getPayStatementById({ payId: this.payId() }))(),
  );
  protected readonly pdf = computed(() => this.store.selectSignal(getPayStatementPdf({ statementId: this.payId() }))());

  protected load(isSecondTry = false): void {
    const payload = { coid: this.coid(), payId: this.payId(), isSecondTry };
    this.store.dispatch(payActions.loadPayStatementPdf({ payload }));
  }
}
