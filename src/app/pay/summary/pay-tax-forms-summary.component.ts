/*
 * Offers the ways to the year-end forms, the withholding forms and the page of all tax forms. The
 * home company's country code picks an entry of `COUNTRIES`, which supplies the titles and the
 * year-end page; without such an entry, or without the tax hub page, nothing is rendered. After
 * that, flags decide on each row separately. Year-end forms and the full list open through the
 * navigation service, the withholding forms through a store action.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PagesService } from '../../core/pages/pages.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { TAX_HUB_PAGE, YEAR_END_PAGE_CANADA, YEAR_END_PAGE_USA } from '../pay.pages';
import { NavigateToWithholdingForms } from '../tax-forms/withholding.actions';

/** Each country has its own forms, and names for them. */
const COUNTRIES = {
  USA: {
    yearEndPage: YEAR_END_PAGE_USA,
    filing: { title: 'mobile.tax.titleW2', line: 'mobile.pay.keyword.w_2' },
    withholding: { title: 'mobile.tax.titleW4', line: 'mobile.tax.subTitleW4FederalState' },
  },
  CAN: {
    yearEndPage: YEAR_END_PAGE_CANADA,
    filing: { title: 'pellix.YearEndSlips', line: 'mobile.tax.subTitleT4' },
    withholding: { title: 'pellix.PersonalTaxCredits', line: 'mobile.tax.subTitleTD1FederalProvincial' },
  },
} as const;

/** The way to the tax forms of the employee's home country. */
@Component({
  selector: 'pxa-pay-tax-forms-summary',
  imports: [IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (hasTaxPages() && country(); as forms) {
      <pxa-section>
        <pxa-section-heading [label]="'pellix.MobilePayTax' | transloco" />
        <ul pxaRows>
          <li *pxaRequiredFlags="filingFlag">
            <button pxaRow type="button" (click)="navigateToYearEndForms(forms.yearEndPage)">
              {{ forms.filing.title | transloco }} <span rowLine>{{ forms.filing.line | transloco }}</span>
            </button>
          </li>
          <li *pxaHasAnyFlags="withholdingFlags">
            <button pxaRow type="button" (click)="navigateToWithholdingForms()">
              {{ forms.withholding.title | transloco }} <span rowLine>{{ forms.withholding.line | transloco }}</span>
            </button>
          </li>
        </ul>
        <ion-button
          fill="clear"
          shape="round"
          color="secondary"
          [attr.aria-label]="'mobile.tax.viewAllTaxes.a11y' | transloco"
          (click)="viewAll()"
          >{{ 'pellix.ViewAll' | transloco }}</ion-button
        >
      </pxa-section>
    }
  `,
  styles: `
    /* whoever may see neither kind of form gets no empty card */
    ul:not(:has(li)) {
      display: none;
    }
    ion-button {
      display: block;
      width: max-content;
      margin-inline: auto;
    }
  `,
})
export class PayTaxFormsSummaryComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  /**
   * Undefined until the facade first answers, so `country` is undefined too and the card stays
   * away until the country is known.
   */
  private readonly countryCode = toSignal(inject(CompanyDataFacade).getHomeCompanyCountryCode());

  protected readonly filingFlag = flag.CORE_MYSELF_FILING_FORMS_VIEW;
  /**
   * Either flag is enough for the row: someone who may create withholding forms but not view them
   * still finds the way.
   */
  protected readonly withholdingFlags = [
    flag.CORE_MYSELF_WITHHOLDING_FORMS_VIEW,
    flag.CORE_MYSELF_WITHHOLDING_FORMS_CREATE,
  ];
  /**
   * Undefined before the first answer, which the template treats like a no.
   */
  protected readonly hasTaxPages = toSignal(inject(PagesService).isPageEnabled(TAX_HUB_PAGE));
  /**
   * Only the exact codes 'USA' and 'CAN' have forms here; 'DEU', null or undefined give undefined
   * and so no card. The comparison also narrows the type, without which the lookup wouldn't
   * compile.
   */
  protected readonly country = computed(() => {
    const code = this.countryCode();
    return code === 'USA' || code === 'CAN' ? COUNTRIES[code] : undefined;
  });

  /**
   * The page comes from the same `COUNTRIES` entry as the row's title, so the two can't name
   * different countries.
   */
  protected navigateToYearEndForms(page: string): void {
    this.navigation.forward(page);
  }

  /**
   * No page is named here, unlike for the other two ways: whatever handles the action settles
   * where it leads.
   */
  protected navigateToWithholdingForms(): void {
    this.store.dispatch(NavigateToWithholdingForms());
  }

  /**
   * This is the very page that `hasTaxPages` asks about, so the button is only there when its
   * target is enabled.
   */
  protected viewAll(): void {
    this.navigation.forward(TAX_HUB_PAGE);
  }
}
