import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { DocumentComponent } from '../../ui-kit/document/document.component';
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
export class PayStatementPdfModalComponent implements OnInit {
  private readonly store = inject(Store);

  readonly coid = input('');
  readonly payId = input('');

  protected readonly statement = computed(() =>
    this.store.selectSignal(getPayStatementById({ payId: this.payId() }))(),
  );
  protected readonly pdf = computed(() => this.store.selectSignal(getPayStatementPdf({ statementId: this.payId() }))());

  ngOnInit(): void {
    if (!this.pdf()?.bytes) this.load();
  }

  protected load(isSecondTry = false): void {
    const payload = { coid: this.coid(), payId: this.payId(), isSecondTry };
    this.store.dispatch(payActions.loadPayStatementPdf({ payload }));
  }
}
