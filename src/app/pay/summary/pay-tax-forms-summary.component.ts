import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store, createAction } from '@ngrx/store';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PagesService } from '../../core/pages/pages.service';
import { HasAnyFlagsDirective, RequiredFlagsDirective } from '../../ui-kit/flags/flag.directives';
import { SectionHeadingComponent } from '../../ui-kit/section/section-heading.component';
import { SectionComponent } from '../../ui-kit/section/section.component';

/** The tax forms know which page that is in the employee's home country. */
export const NavigateToWithholdingForms = createAction('[Navigation] Navigate To Withholding Forms');

const TAX_HUB_PAGE = 'TaxHubPage';

/** Each country has its own forms, and names for them. */
const COUNTRIES = {
  USA: {
    yearEndPage: 'YearEndFormsPageUSA',
    filing: { title: 'mobile.tax.titleW2', line: 'mobile.pay.keyword.w_2' },
    withholding: { title: 'mobile.tax.titleW4', line: 'mobile.tax.subTitleW4FederalState' },
  },
  CAN: {
    yearEndPage: 'YearEndFormsPageCanada',
    filing: { title: 'pellix.YearEndSlips', line: 'mobile.tax.subTitleT4' },
    withholding: { title: 'pellix.PersonalTaxCredits', line: 'mobile.tax.subTitleTD1FederalProvincial' },
  },
} as const;

/** The way to the tax forms of the employee's home country. */
@Component({
  selector: 'pxa-pay-tax-forms-summary',
  imports: [
    HasAnyFlagsDirective,
    IonButton,
    IonCard,
    RequiredFlagsDirective,
    SectionComponent,
    SectionHeadingComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (hasTaxPages() && country(); as forms) {
      <pxa-section>
        <pxa-section-heading [label]="'pellix.MobilePayTax' | transloco" />
        <ion-card>
          <button
            *pxaRequiredFlags="filingFlag"
            type="button"
            class="forms"
            (click)="navigateToYearEndForms(forms.yearEndPage)"
          >
            <strong>{{ forms.filing.title | transloco }}</strong>
            {{ forms.filing.line | transloco }}
          </button>
          <button *pxaHasAnyFlags="withholdingFlags" type="button" class="forms" (click)="navigateToWithholdingForms()">
            <strong>{{ forms.withholding.title | transloco }}</strong>
            {{ forms.withholding.line | transloco }}
          </button>
        </ion-card>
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
    ion-card {
      margin-block: var(--orvo_sys_space_s) 0;
    }
    .forms {
      display: flex;
      flex-direction: column;
      width: 100%;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_space_l);
      border: 0;
      background: none;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
      text-align: start;
      cursor: pointer;
    }
    .forms:focus-visible {
      outline-offset: -2px;
    }
    strong {
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
      font: var(--orvo_sys_type_heading);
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
  private readonly countryCode = toSignal(inject(CompanyDataFacade).getHomeCompanyCountryCode());

  protected readonly filingFlag = flag.CORE_MYSELF_FILING_FORMS_VIEW;
  protected readonly withholdingFlags = [
    flag.CORE_MYSELF_WITHHOLDING_FORMS_VIEW,
    flag.CORE_MYSELF_WITHHOLDING_FORMS_CREATE,
  ];
  protected readonly hasTaxPages = toSignal(inject(PagesService).isPageEnabled(TAX_HUB_PAGE));
  protected readonly country = computed(() => {
    const code = this.countryCode();
    return code === 'USA' || code === 'CAN' ? COUNTRIES[code] : undefined;
  });

  protected navigateToYearEndForms(page: string): void {
    this.navigation.forward(page);
  }

  protected navigateToWithholdingForms(): void {
    this.store.dispatch(NavigateToWithholdingForms());
  }

  protected viewAll(): void {
    this.navigation.forward(TAX_HUB_PAGE);
  }
}
