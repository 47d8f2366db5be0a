import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { toDayOfServer, toLocalDate } from '../../core/dates/date-format';
import { DocumentComponent } from '../../ui-kit/document/document.component';
import { DocumentModal } from '../../ui-kit/document/document-modal';
import { selectThirdPartyPayPdf, selectThirdPartyStatementDetail, thirdPartyPayActions } from './third-party-pay.state';

/** The document of one statement, over the whole screen. */
@Component({
  selector: 'pxa-third-party-pay-pdf-modal',
  imports: [DocumentComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-document
      [document]="pdf()"
      [documentTitle]="'mobile.pay.thirdPartyPay.thirdPartyPayDetails' | transloco"
      [documentDate]="payDate()"
      (retry)="load()"
    />
  `,
})
export class ThirdPartyPayPdfModalComponent extends DocumentModal {
  readonly coid = input('');
  readonly payId = input('');

  private readonly detail = this.store.selectSignal(selectThirdPartyStatementDetail);
  protected readonly payDate = computed(() => {
    const statement = this.detail().value;
    return statement?.payId === this.payId() ? (toLocalDate(toDayOfServer(statement.payDate)) ?? undefined) : undefined;
  });
  protected readonly pdf = computed(() =>
    this.store.selectSignal(selectThirdPartyPayPdf({ statementId: this.payId() }))(),
  );

  protected load(): void {
    this.store.dispatch(thirdPartyPayActions.loadThirdPartyPayPdf({ payload: { payId: this.payId() } }));
  }
}
