/*
 * Lists the year-end forms it is given as buttons and opens the chosen one in a full-screen modal.
 * The way there leads through the authentication service, which is handed the opening as a task.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { AuthManagementService } from '../../auth/reauthentication/auth-management.service';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { YearEndTaxForm } from './year-end.model';

/** Year-end forms; each opens as a document. */
@Component({
  selector: 'pxa-year-end-form-rows',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul pxaRows>
      @for (form of forms(); track form.id) {
        <li>
          <button
            pxaRow
            type="button"
            [attr.aria-label]="form.formType + ' ' + form.year + ' ' + form.companyName"
            (click)="open(form)"
          >
            {{ form.formType }} {{ form.year }} <span rowLine>{{ form.companyName }}</span>
          </button>
        </li>
      }
    </ul>
  `,
})
export class YearEndFormRowsComponent {
  private readonly overlays = inject(OverlayOpener);
  private readonly authentication = inject(AuthManagementService);
  readonly forms = input.required<readonly YearEndTaxForm[]>();

  /** The document holds the social security number: its server wants a fresh sign-in. */
  protected open(taxForm: YearEndTaxForm): void {
    this.authentication.performHighRiskTask(() => {
      // The import loads the modal's code only when a form is opened. The key taxForm must match
      // the modal's required input of that name. Nothing waits for the promise, hence the void.
      void this.overlays.openModal(async () => ({
        component: (await import('./year-end-form-pdf.modal')).YearEndFormPdfModal,
        componentProps: { taxForm },
        cssClass: 'fullscreen-modal',
      }));
    });
  }
}
