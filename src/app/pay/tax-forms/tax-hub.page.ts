import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { homeCountry } from './home-country';
import { WithholdingFormsSummaryComponent } from './withholding-forms-summary.component';
import { YearEndFormsSummaryComponent } from './year-end-forms-summary.component';

/** Where the employee's tax forms begin. */
@Component({
  selector: 'pxa-tax-hub',
  imports: [IonContent, UiKitSharedModule, WithholdingFormsSummaryComponent, YearEndFormsSummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/pay" [pageTitle]="'pellix.MobilePayTax' | transloco" />
    @if (countryCode(); as code) {
      <pxa-hub [hasRefresher]="false">
        <pxa-taxes-year-end-forms-summary *pxaRequiredFlags="filingFlag" hubFact [countryCode]="code" />
        <pxa-taxes-withholding-forms-summary *pxaHasAnyFlags="withholdingFlags" [countryCode]="code" />
      </pxa-hub>
    } @else {
      <ion-content class="lum-hub"><pxa-list-spinner wrapInCard rows="6" /></ion-content>
    }
  `,
})
export class TaxHubPage {
  protected readonly countryCode = toSignal(homeCountry());
  protected readonly filingFlag = flag.CORE_MYSELF_FILING_FORMS_VIEW;
  protected readonly withholdingFlags = [
    flag.CORE_MYSELF_WITHHOLDING_FORMS_VIEW,
    flag.CORE_MYSELF_WITHHOLDING_FORMS_CREATE,
  ];

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.MobilePayTax');
  }
}
