import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { DocumentComponent } from '../../ui-kit/document/document.component';
import { YearEndTaxForm } from './year-end.model';
import { getYearEndFormPdfById, yearEndActions } from './year-end.state';

/** A year-end form, over the whole screen. */
@Component({
  selector: 'pxa-year-end-form-pdf-modal',
  imports: [DocumentComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-document [document]="pdf()" [documentTitle]="taxForm().formType + ' ' + taxForm().year" (retry)="load()" />
  `,
})
export class YearEndFormPdfModal implements OnInit {
  private readonly store = inject(Store);
  readonly taxForm = input.required<YearEndTaxForm>();

  protected readonly pdf = computed(() =>
    this.store.selectSignal(getYearEndFormPdfById({ formId: this.taxForm().id }))(),
  );

  ngOnInit(): void {
    if (!this.pdf()?.bytes) this.load();
  }

  protected load(): void {
    this.store.dispatch(yearEndActions.loadYearEndFormPDF({ payload: this.taxForm() }));
  }
}
