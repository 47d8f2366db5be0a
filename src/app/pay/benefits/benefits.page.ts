import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { TenantDataService } from '../../auth/tenant/tenant-data.service';
import { PageTitleService } from '../../core/browser/page-title.service';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PagesService } from '../../core/pages/pages.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { BENEFITS_PAGE } from '../pay.pages';
import { BenefitsArdentComponent, BenefitsListComponent } from './benefits-list';
import { selectBenefitsLoading, selectMayHaveBenefits } from './benefits.state';

/** What the employee is insured for, company by company. */
@Component({
  selector: 'pxa-benefits',
  imports: [BenefitsArdentComponent, BenefitsListComponent, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'pellix.Benefits' | transloco">
      <pxa-company-selector
        [companies]="companies()"
        [selectedCompanyId]="coid()"
        (companySelected)="onCompanyChanged($event)"
      />
    </pxa-app-bar>
    <ion-content class="lum-list">
      @if (showsCard()) {
        <pxa-benefits-ardent [hasBenefits]="mayHaveBenefits()" [baInitiationUrl]="enrollmentUrl()" />
      }
      @if (showsList()) {
        <pxa-benefits-list [coid]="coid()" />
      }
    </ion-content>
  `,
})
export class BenefitsPage {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly flags = inject(FeatureFlagsService);

  protected readonly coid = toSignal(
    inject(ActivatedRoute).queryParamMap.pipe(map((params) => params.get('coid') ?? '')),
    { initialValue: '' },
  );
  protected readonly companies = toSignal(inject(CompanyDataFacade).getAllCompanies());
  protected readonly enrollmentUrl = toSignal(inject(TenantDataService).getBenefitsArdentInitiationUrl());
  protected readonly mayHaveBenefits = this.store.selectSignal(selectMayHaveBenefits);
  private readonly loading = this.store.selectSignal(selectBenefitsLoading);
  private readonly seesBenefits = toSignal(this.flags.isOn(flag.CORE_MYSELF_CURRENT_BENEFITS_VIEW));
  private readonly mayEnroll = toSignal(this.flags.isOn(flag.BENEFITS_ARDENT_VIEW));

  protected readonly showsCard = computed(
    () => !!this.mayEnroll() && !!this.enrollmentUrl() && (!this.seesBenefits() || !this.loading()),
  );
  protected readonly showsList = computed(() => !!this.seesBenefits() && (this.mayHaveBenefits() || !this.showsCard()));

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Benefits');
    inject(PagesService).setupSearchKeywords(BENEFITS_PAGE);
  }

  protected onCompanyChanged(coid: string): void {
    this.navigation.replaceQueryParams({ coid });
  }
}
