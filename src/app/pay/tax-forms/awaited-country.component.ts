/*
 * Shows a spinner of six rows, or the error once the facade reports one. The country itself isn't
 * watched here, so the parent has to take this component away when it is known.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { identity } from 'rxjs';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** Stands there until the home country is known: without the companies it never will be. */
@Component({
  selector: 'pxa-awaited-country',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (error(); as failure) {
      <pxa-list-placeholder [error]="failure">{{ 'mobile.tax.formsDidntLoad' | transloco }}</pxa-list-placeholder>
    } @else {
      <pxa-list-spinner wrapInCard rows="6" />
    }
  `,
})
export class AwaitedCountryComponent {
  /**
   * `identity` returns the error unchanged. Before the first value the signal is undefined, which
   * shows the spinner.
   */
  protected readonly error = toSignal(inject(CompanyDataFacade).getError(identity));
}
