import { ChangeDetectionStrategy, Component, Signal, computed, input } from '@angular/core';
import { PdfViewerComponent } from '../../../ui-kit/pdf-viewer/pdf-viewer.component';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

/** The Form W-4 with its instructions, to read. */
@Component({
  selector: 'pxa-model-my-pay-w4-pdf-modal',
  imports: [PdfViewerComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="pdfTitle() | transloco">
      @if (pdfArray() === null) {
        <pxa-list-placeholder kind="unknown">{{ 'mobile.pdf.pdfError' | transloco }}</pxa-list-placeholder>
      } @else {
        <pxa-pdf-viewer errorLabel="mobile.pdf.pdfError" [pdfSource]="pdfArray()" />
      }
    </pxa-sheet>
  `,
})
export class ModelMyPayW4PdfModalComponent {
  /** The key of a text. */
  readonly pdfTitle = input.required<string>();
  readonly pdf = input.required<Signal<ArrayBuffer | null | undefined>>();
  protected readonly pdfArray = computed(() => this.pdf()());
}
