import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { combineLatest, map, of, switchMap } from 'rxjs';
import { UrlOpenerService } from '../../core/browser/url-opener.service';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { ErrorBannerFactory } from '../../core/errors/error-banner-factory';
import { NavigationService } from '../../core/navigation/navigation.service';
import { InfiniteListComponent } from '../../ui-kit/list/infinite-list.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { BENEFIT_DETAILS_PAGE } from '../pay.pages';
import { CompanyBenefit, CompanyBenefitsSummary } from './benefits.model';
import {
  LoadCompanyBenefitsDetails,
  selectBenefitsError,
  selectBenefitsLoading,
  selectCompanyBenefitsSummary,
} from './benefits.state';

/** The way to the site where benefits are chosen. */
@Component({
  selector: 'pxa-benefits-ardent',
  imports: [IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.alone]': '!hasBenefits()' },
  template: `
    @if (!hasBenefits()) {
      <orvo-icon class="picture" name="heart-outline" aria-hidden="true" />
      <p>{{ 'mobile.benefits.noBenefits' | transloco }}</p>
    }
    <ion-button shape="round" data-automation="update-benefits" (click)="openSite()">
      {{ 'mobile.benefits.update' | transloco }}
      <orvo-icon slot="end" name="open-outline" aria-hidden="true" />
    </ion-button>
    <p class="note">{{ 'mobile.benefits.signin' | transloco }}</p>
    <p class="note">
      {{ 'mobile.benefits.update.message' | transloco: { button: ('mobile.benefits.update' | transloco) } }}
    </p>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--orvo_sys_space_s);
      margin: var(--orvo_sys_space_m) var(--orvo_sys_page_side);
      padding: var(--orvo_sys_space_l);
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
      text-align: center;
    }
    :host(.alone) {
      padding-block: var(--orvo_sys_space_xl);
    }
    p {
      margin: 0;
    }
    .picture {
      font-size: 2.5rem;
    }
    ion-button orvo-icon {
      --orvo_sys_color_icon: currentColor;
      margin-inline-start: var(--orvo_sys_space_s);
    }
    .note {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
  `,
})
export class BenefitsArdentComponent {
  private readonly opener = inject(UrlOpenerService);
  readonly hasBenefits = input(false);
  readonly baInitiationUrl = input<string | null>();

  protected openSite(): void {
    // the app stays open beside it
    void this.opener.open(this.baInitiationUrl(), { external: true });
  }
}

@Component({
  selector: 'pxa-benefits-list-item',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button pxaRow type="button" (click)="selectedBenefit.emit(benefit())">
      {{ benefit().benefitType }}
      <span rowValue>{{ benefit().employeeLastAmount | pxaMoney }}</span>
      <span rowLine>{{ benefit().plan }}</span>
    </button>
  `,
})
export class BenefitsListItemComponent {
  readonly benefit = input.required<CompanyBenefit>();
  readonly selectedBenefit = output<CompanyBenefit>();
}

/** One company's benefits, and since when the employee counts there. */
@Component({
  selector: 'pxa-benefits-company-list',
  imports: [BenefitsListItemComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section-heading [label]="'pellix.CurrentBenefits' | transloco" />
    <ul pxaRows>
      @if (benefitSummary()?.seniorityDate; as date) {
        <li>
          <div pxaRow>
            {{ date | pxaDate }}
            <span rowLine>{{ 'pellix.SeniorityDate' | transloco }}</span>
          </div>
        </li>
      }
      @for (benefit of benefitSummary()?.benefits; track benefit.deductionCode) {
        <li><pxa-benefits-list-item [benefit]="benefit" (selectedBenefit)="onBenefitSelected($event)" /></li>
      }
    </ul>
  `,
})
export class BenefitsCompanyListComponent {
  private readonly navigation = inject(NavigationService);
  readonly benefitSummary = input<CompanyBenefitsSummary>();

  protected onBenefitSelected({ deductionCode }: CompanyBenefit): void {
    const companyId = this.benefitSummary()?.companyId ?? '';
    this.navigation.forward(BENEFIT_DETAILS_PAGE, { params: { companyId, id: deductionCode } });
  }
}

/** Benefits of the chosen company, with their loading, empty and failed states. */
@Component({
  selector: 'pxa-benefits-list',
  imports: [BenefitsCompanyListComponent, InfiniteListComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      [items]="benefits()"
      [loading]="isAwaited()"
      [lblEmptyToken]="emptyToken()"
      [error]="benefits().length > 0 ? loadError() : banners()[0]"
      [lblErrorToken]="banners()[0]?.errorMessage"
      [actions]="banners()"
      (refreshData)="refreshData()"
    >
      <pxa-benefits-company-list [benefitSummary]="summary()" />
    </pxa-infinite-list>
  `,
})
export class BenefitsListComponent extends ErrorBannerFactory {
  private readonly companies = inject(CompanyDataFacade);
  readonly coid = input('');

  private readonly loading = this.store.selectSignal(selectBenefitsLoading);
  /** Without a company nobody knows yet whether there are any. */
  protected readonly isAwaited = computed(() => this.loading() || !this.coid());
  protected readonly summary = computed(() =>
    this.store.selectSignal(selectCompanyBenefitsSummary({ companyId: this.coid() }))(),
  );
  protected readonly benefits = computed(() => this.summary()?.benefits ?? []);
  /** Benefits that are there are old only if this has failed, not because of their company. */
  protected readonly loadError = this.store.selectSignal(selectBenefitsError);
  private readonly hasSeveral = toSignal(this.companies.getMyselfMulticompanyStatus());
  protected readonly emptyToken = computed(() =>
    this.hasSeveral()
      ? 'mobile.benefitDetails.noEnrolledBenefitsForCompany'
      : 'mobile.benefitDetails.noEnrolledBenefits',
  );

  protected readonly banners = toSignal(
    toObservable(this.coid).pipe(
      switchMap((coid) =>
        coid
          ? combineLatest([
              this.companies.getError(this.createServerError()),
              this.store.select(selectBenefitsError).pipe(this.createServerError()),
              this.companies.getUserCompany(coid).pipe(this.createNotFoundError()),
            ])
          : of([]),
      ),
      map((found) => {
        const banner = found.find((one) => one !== undefined);
        return banner ? [banner] : [];
      }),
    ),
    { initialValue: [] },
  );

  refreshData(): void {
    this.store.dispatch(LoadCompanyBenefitsDetails({ payload: { companyId: this.coid() } }));
  }
}
