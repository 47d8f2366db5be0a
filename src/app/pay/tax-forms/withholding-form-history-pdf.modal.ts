import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { DocumentComponent } from '../../ui-kit/document/document.component';
import { DocumentModal } from '../../ui-kit/document/document-modal';
import { taxFormsActions } from './withholding.actions';
import { TypeOfTax } from './withholding.model';
import { getWithholdingFormHistoryPdf } from './withholding.selectors';

/** A submitted withholding form, over the whole screen. */
@Component({
  selector: 'pxa-withholding-form-history-pdf-modal',
  imports: [DocumentComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `<pxa-document canSave [document]="pdf()" [documentTitle]="title()" (retry)="load()" />`,
})
export class WithholdingFormHistoryPdfModal extends DocumentModal {
  readonly id = input.required<string>();
  readonly typeOfTax = input.required<TypeOfTax>();
  readonly title = input('');

  protected readonly pdf = computed(() =>
    this.store.selectSignal(getWithholdingFormHistoryPdf({ historyId: this.id() }))(),
  );

  protected load(): void {
    const payload = { id: this.id(), typeOfTax: this.typeOfTax() };
    this.store.dispatch(taxFormsActions.loadWithholdingFormHistoryPDF({ payload }));
  }
}
