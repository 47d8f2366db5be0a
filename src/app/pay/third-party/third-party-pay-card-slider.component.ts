import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { filter, first } from 'rxjs';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { NavigationService } from '../../core/navigation/navigation.service';
import { whileOnPage } from '../../core/navigation/shown-page';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { THIRD_PARTY_PAY_DETAILS_PAGE, THIRD_PARTY_PAY_HUB_PAGE } from '../pay.pages';
import { PayStatement } from '../statements/pay-statements.model';
import { GenericPayCardSliderComponent } from '../summary/generic-pay-card-slider.component';
import { ThirdPartyPayFeatureFlagsService } from './third-party-pay-feature-flags.service';
import {
  selectThirdPartyPaySummaryError,
  selectThirdPartyPaySummaryLoading,
  selectThirdPartyPaySummaryStatements,
  thirdPartyPayActions,
} from './third-party-pay.state';

/** On the pay hub: the newest statements of outside providers, and the way to all. */
@Component({
  selector: 'pxa-third-party-pay-card-slider',
  imports: [GenericPayCardSliderComponent, IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section>
      <pxa-section-heading [label]="'mobile.pay.thirdPartyPayHistory' | transloco" />
      @if (statements().length > 0) {
        <pxa-generic-pay-card-slider
          [statements]="statements()"
          [showCompany]="showCompany() ?? false"
          (payStatementClicked)="goToStatementDetails($event)"
        />
        <div class="all">
          <ion-button
            fill="clear"
            shape="round"
            color="secondary"
            [attr.aria-label]="'mobile.pay.viewAllThirdPartyPays.a11y' | transloco"
            (click)="viewAll()"
            >{{ 'pellix.ViewAll' | transloco }}</ion-button
          >
        </div>
      } @else if (isLoading()) {
        <pxa-list-spinner />
      } @else if (error()) {
        <pxa-list-placeholder showRetry [error]="error()" (retry)="load()" />
      } @else {
        <pxa-list-placeholder kind="empty">{{ 'mobile.pay.noThirdPartyPayHistory' | transloco }}</pxa-list-placeholder>
      }
    </pxa-section>
  `,
  styles: `
    .all {
      display: flex;
      justify-content: center;
    }
  `,
})
export class ThirdPartyPayCardSliderComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly companies = inject(CompanyDataFacade);
  private readonly whileOnPage = whileOnPage();

  protected readonly statements = this.store.selectSignal(selectThirdPartyPaySummaryStatements);
  protected readonly isLoading = this.store.selectSignal(selectThirdPartyPaySummaryLoading);
  protected readonly error = this.store.selectSignal(selectThirdPartyPaySummaryError);
  protected readonly showCompany = toSignal(this.companies.getMyselfMulticompanyStatus());
  private readonly canViewDetailFlag = toSignal(inject(ThirdPartyPayFeatureFlagsService).getCanViewThirdPartyDetail(), {
    initialValue: false,
  });

  protected goToStatementDetails({ coid, payId }: PayStatement): void {
    if (this.canViewDetailFlag()) {
      this.navigation.forward(THIRD_PARTY_PAY_DETAILS_PAGE, { params: { coId: coid, payId } });
    }
  }

  protected viewAll(): void {
    this.companies
      .getMyHomeCompany()
      .pipe(
        filter((company) => company !== null),
        first(),
        this.whileOnPage,
      )
      .subscribe(({ id }) => this.navigation.forward(THIRD_PARTY_PAY_HUB_PAGE, { params: { coId: id } }));
  }

  protected load(): void {
    this.store.dispatch(thirdPartyPayActions.loadThirdPartyPaySummary());
  }
}
