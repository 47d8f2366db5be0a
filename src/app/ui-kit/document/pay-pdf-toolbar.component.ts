import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslocoPipe, TranslocoService } from '@jsverse/transloco';
import { Observable, switchMap } from 'rxjs';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { DateLike, formatDate } from '../../core/dates/date-format';
import { DeviceFiles } from '../../platform';
import { OrvoIcon } from '../../../ds/orvo-icon';

/** The bar above a document: its name, the way out, and on a phone the way to other apps. */
@Component({
  selector: 'pxa-pay-pdf-toolbar',
  imports: [IonButton, IonButtons, IonHeader, IonTitle, IonToolbar, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button [attr.aria-label]="'pellix.CloseButton' | transloco" (click)="cancel()">
            <orvo-icon name="close-sharp" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
        <ion-title role="heading" aria-level="1"
          ><span>{{ pdfTitle() }}</span></ion-title
        >
        @if ((isNativeShell || canSave()) && bytes()) {
          <ion-buttons slot="end">
            <ion-button
              [attr.aria-label]="(isNativeShell ? 'mobile.pdf.share' : 'mobile.pdf.save') | transloco"
              (click)="sharePdf()"
            >
              <orvo-icon [name]="isNativeShell ? 'share-social-sharp' : 'download'" aria-hidden="true" />
            </ion-button>
          </ion-buttons>
        }
      </ion-toolbar>
    </ion-header>
  `,
})
export class PayPdfToolbarComponent {
  private readonly files = inject(DeviceFiles);
  private readonly texts = inject(TranslocoService);

  readonly pdfBuffer$ = input.required<Observable<ArrayBuffer | null | undefined>>();
  readonly pdfTitle = input('');
  readonly pdfDate = input<DateLike | null>();
  /** In a browser, which has no way to other apps. */
  readonly canSave = input(false);
  readonly closeViewer = output<true>();
  readonly pdfShared = output();
  readonly pdfShareError = output<unknown>();

  protected readonly isNativeShell = inject(OpenUrlWindowService).isNativeShell();
  protected readonly bytes = toSignal(toObservable(this.pdfBuffer$).pipe(switchMap((buffer$) => buffer$)));
  private isSharing = false;

  protected cancel(): void {
    this.closeViewer.emit(true);
  }

  /** A second tap while the first is being answered does nothing. */
  protected async sharePdf(): Promise<void> {
    const bytes = this.bytes();
    if (!bytes || this.isSharing) return;
    this.isSharing = true;
    try {
      await this.files.save(this.fileName(), new Blob([bytes], { type: 'application/pdf' }));
      this.pdfShared.emit();
    } catch (error) {
      this.pdfShareError.emit(error);
    } finally {
      this.isSharing = false;
    }
  }

  private fileName(): string {
    const date = formatDate(this.pdfDate(), this.texts.getActiveLang());
    return `${date ? `${date}-` : ''}${this.pdfTitle()}.pdf`;
  }
}
