import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** The bar above a filled-in form: back to the answers, or on to the signature. */
@Component({
  selector: 'pxa-withholding-form-pdf-preview-toolbar',
  imports: [IonButton, IonButtons, IonHeader, IonTitle, IonToolbar, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header>
      <ion-toolbar color="primary">
        <ion-buttons slot="start">
          <ion-button
            data-automation="pdf-cancel-button"
            [attr.aria-label]="'pellix.CloseButton' | transloco"
            [disabled]="isBusy()"
            (click)="cancelled.emit()"
          >
            <orvo-icon name="close-sharp" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
        <ion-title role="heading" aria-level="1"
          ><span>{{ pdfTitle() }}</span></ion-title
        >
        @if (pdfBuffer()) {
          <ion-buttons slot="end">
            <ion-button data-automation="pdf-submit-button" [disabled]="isBusy()" (click)="submitted.emit()">{{
              'mobile.time.submit' | transloco
            }}</ion-button>
          </ion-buttons>
        }
      </ion-toolbar>
    </ion-header>
  `,
  styles: `
    orvo-icon {
      --orvo_sys_color_icon: currentColor;
    }
  `,
})
export class WithholdingFormPdfPreviewToolbarComponent {
  readonly pdfBuffer = input<ArrayBuffer | null>();
  readonly pdfTitle = input('');
  readonly isSigning = input(false);
  readonly isSubmitting = input(false);
  readonly isSubmitted = input(false);
  readonly cancelled = output();
  readonly submitted = output();

  protected readonly isBusy = computed(() => this.isSigning() || this.isSubmitting() || this.isSubmitted());
}
