import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { NavigationService } from '../../core/navigation/navigation.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { WITHHOLDING_DETAILS_PAGE } from '../pay.pages';
import { WithholdingForm } from './withholding.model';

/** Submitted withholding forms; each opens with what was chosen in it. */
@Component({
  selector: 'pxa-withholding-form-rows',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul pxaRows>
      @for (form of forms(); track $index) {
        @let submitted =
          'mobile.forms.formSubmittedDate' | transloco: { submittedDate: (form.effectiveDate | pxaDate) };
        <li>
          <button
            pxaRow
            type="button"
            role="link"
            [attr.aria-label]="form.formName + ' ' + submitted"
            (click)="open(form)"
          >
            {{ form.formName }} <span rowLine>{{ submitted }}</span>
          </button>
        </li>
      }
    </ul>
  `,
})
export class WithholdingFormRowsComponent {
  private readonly navigation = inject(NavigationService);
  readonly forms = input.required<readonly WithholdingForm[]>();

  protected open({ id }: WithholdingForm): void {
    this.navigation.forward(WITHHOLDING_DETAILS_PAGE, { params: { formId: id } });
  }
}
