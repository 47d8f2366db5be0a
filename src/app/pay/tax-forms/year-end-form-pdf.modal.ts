/*
 * Shows the document of one year-end form, read from the store by the form's id, and asks for it
 * again when the user retries.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { DocumentComponent } from '../../ui-kit/document/document.component';
import { DocumentModal } from '../../ui-kit/document/document-modal';
import { YearEndTaxForm } from './year-end.model';
import { getYearEndFormPdfById, yearEndActions } from './year-end.state';

/** A year-end form, over the whole screen. */
@Component({
  selector: 'pxa-year-end-form-pdf-modal',
  imports: [DocumentComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-document
      canSave
      [document]="pdf()"
      [documentTitle]="taxForm().formType + ' ' + taxForm().year"
      (retry)="load()"
    />
  `,
})
export class YearEndFormPdfModal extends DocumentModal {
  readonly taxForm = input.required<YearEndTaxForm>();

  /**
   * The selector is made inside computed because a required input cannot be read while the fields
   * are being set up, and so that another form leads to another document.
   */
  protected readonly pdf = computed(() =>
    this.store.selectSignal(getYearEndFormPdfById({ formId: this.taxForm().id }))(),
  );

  protected load(): void {
    this.store.dispatch(yearEndActions.loadYearEndFormPDF({ payload: this.taxForm() }));
  }
}
