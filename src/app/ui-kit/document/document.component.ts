import {
  ChangeDetectionStrategy,
  Component,
  OnDestroy,
  OnInit,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
} from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { DateLike } from '../../core/dates/date-format';
import { showFailure } from '../../core/errors/toast.actions';
import { RemoteDocument } from '../../core/lists/remote-documents';
import { ModalController } from '../../core/overlays/modal-controller';
import { PdfViewerComponent } from '../pdf-viewer/pdf-viewer.component';
import { PayPdfToolbarComponent } from './pay-pdf-toolbar.component';

/** Marks the history entry of an open document. */
const STEP = 'openDocument';

/**
 * The content of a modal that shows one document: the way out, the way to other apps, the pages, and another try when
 * they don't come. Open the modal with the class "fullscreen-modal".
 */
@Component({
  selector: 'pxa-document',
  host: { '(window:popstate)': 'close()' },
  imports: [PayPdfToolbarComponent, PdfViewerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-pay-pdf-toolbar
      [pdfBuffer$]="pdfBuffer$"
      [pdfTitle]="documentTitle()"
      [pdfDate]="documentDate()"
      [canSave]="canSave()"
      (closeViewer)="close()"
      (pdfShareError)="tellShareFailed()"
    />
    <pxa-pdf-viewer
      errorLabel="mobile.pdf.pdfError"
      [pdfSource]="document()?.bytes"
      [showRetry]="!!document()?.error"
      [error]="document()?.error"
      (retry)="retry.emit()"
    />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
    pxa-pdf-viewer {
      flex: 1;
      min-height: 0;
    }
  `,
})
export class DocumentComponent implements OnInit, OnDestroy {
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);

  /** Absent until it has been asked for. */
  readonly document = input<RemoteDocument>();
  readonly documentTitle = input.required<string>();
  /** Stands in the name of the shared file. */
  readonly documentDate = input<DateLike | null>();
  /** For papers that people need outside: a browser offers them as a download. */
  readonly canSave = input(false, { transform: booleanAttribute });
  /** Load it again. */
  readonly retry = output();

  protected readonly pdfBuffer$ = toObservable(computed(() => this.document()?.bytes));

  /** A document fills the screen like a page: the browser's back button closes it, and nothing beneath. */
  ngOnInit(): void {
    history.pushState({ ...(history.state as object | null), [STEP]: true }, '');
  }

  ngOnDestroy(): void {
    // closed by other means; after a navigation the step lies behind and is left alone
    if ((history.state as Record<string, unknown> | null)?.[STEP]) history.back();
  }

  protected close(): void {
    void this.modals.dismiss();
  }

  protected tellShareFailed(): void {
    this.store.dispatch(showFailure('mobile.pdf.shareError'));
  }
}
