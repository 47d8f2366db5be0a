import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { ShowTranslatedToast, ToastType } from '../../core/errors/toast.actions';
import { PdfViewerComponent } from '../../ui-kit/pdf-viewer/pdf-viewer.component';
import { payActions } from './pay-statements.actions';
import { getPayStatementById, getPayStatementPdf } from './pay-statements.selectors';
import { PayPdfToolbarComponent } from './pay-pdf-toolbar.component';

/** The document of one statement, over the whole screen. */
@Component({
  selector: 'pxa-pay-statement-pdf-modal',
  imports: [PayPdfToolbarComponent, PdfViewerComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-pay-pdf-toolbar
      [pdfBuffer$]="pdfBuffer$"
      [pdfTitle]="'mobile.pay.payStatementDetail' | transloco"
      [pdfDate]="statement()?.payDate"
      (closeViewer)="close()"
      (pdfShareError)="tellShareFailed()"
    />
    <pxa-pdf-viewer
      errorLabel="mobile.pdf.pdfError"
      [pdfSource]="document()?.bytes"
      [showRetry]="!!document()?.error"
      (retry)="load()"
    />
  `,
  styles: `
    pxa-pdf-viewer {
      flex: 1;
      min-height: 0;
    }
  `,
})
export class PayStatementPdfModalComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);

  readonly coid = input('');
  readonly payId = input('');

  protected readonly statement = computed(() =>
    this.store.selectSignal(getPayStatementById({ payId: this.payId() }))(),
  );
  protected readonly document = computed(() =>
    this.store.selectSignal(getPayStatementPdf({ statementId: this.payId() }))(),
  );
  protected readonly pdfBuffer$ = toObservable(computed(() => this.document()?.bytes ?? null));

  ngOnInit(): void {
    if (!this.document()?.bytes) this.load();
  }

  protected load(): void {
    const payload = { coid: this.coid(), payId: this.payId() };
    this.store.dispatch(payActions.loadPayStatementPdf({ payload }));
  }

  protected close(): void {
    void this.modals.dismiss();
  }

  protected tellShareFailed(): void {
    const translationKey = 'mobile.pdf.shareError';
    const payload = { id: crypto.randomUUID(), translationKey, type: ToastType.Danger };
    this.store.dispatch(ShowTranslatedToast({ payload }));
  }
}
