import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { RecordsToEdit } from '../../core/changes/records-to-edit';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { failureKind } from '../../core/errors/failure-kind';
import { NavigationService } from '../../core/navigation/navigation.service';
import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { RETIREMENT_HUB_PAGE } from '../pay.pages';
import { RetirementPlanDetailsComponent } from './retirement-plans';
import { RetirementPlanRules } from './retirement.model';
import {
  EditRetirementPlanEmployee,
  LoadPlanDetails,
  selectIsRetirementPlanChanging,
  selectRetirementPlanByKey,
  selectRetirementPlanLoad,
} from './retirement.state';

/** One plan, and the way to change one's own share of it. */
@Component({
  selector: 'pxa-retirement-detail',
  imports: [IonContent, RetirementPlanDetailsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/pay/retirement" [pageTitle]="'pellix.PlanDetails' | transloco" [actions]="actions()">
      <pxa-company-selector [companies]="companies()" [selectedCompanyId]="key.companyId" [disabled]="true" />
    </pxa-app-bar>
    <ion-content class="lum-list">
      <pxa-infinite-list
        lblEmptyToken="mobile.common.serverError.404"
        [items]="plan()"
        [loading]="loading()"
        [error]="error()"
        [lblErrorToken]="isMissing() ? 'mobile.common.serverError.404' : 'mobile.common.communicationHiccup'"
        [actions]="isMissing() ? goBack : null"
        (refreshData)="refreshData()"
        (reload)="refreshData()"
      >
        @if (plan(); as shown) {
          <pxa-retirement-plan-details [plan]="shown" />
        }
      </pxa-infinite-list>
    </ion-content>
  `,
})
export class RetirementDetailPage {
  private readonly store = inject(Store);
  private readonly dialogs = inject(FormDialogs);
  private readonly records = inject(RecordsToEdit);
  private readonly params = inject(ActivatedRoute).snapshot.paramMap;
  protected readonly key = {
    companyId: this.params.get('companyId') ?? '',
    deductionCode: this.params.get('deductionCode') ?? '',
  };

  protected readonly companies = toSignal(inject(CompanyDataFacade).getAllCompanies());
  private readonly known = this.store.selectSignal(selectRetirementPlanByKey(this.key));
  /** The list's record lacks what this page is about. */
  protected readonly plan = computed(() => (this.known()?.deductionCountryCode ? this.known() : null));
  private readonly load = this.store.selectSignal(selectRetirementPlanLoad(this.key));
  protected readonly loading = computed(() => this.load().loading);
  protected readonly error = computed(() => this.load().error);
  /** An old link, or a plan that has ended: another try wouldn't find it either. */
  protected readonly isMissing = computed(() => failureKind(this.error()) === 'not found');
  protected readonly goBack: readonly PageAction[];
  private readonly isEditOpen = signal(false);
  private readonly isChanging = this.store.selectSignal(selectIsRetirementPlanChanging);

  protected readonly actions = computed((): readonly PageAction[] => {
    const plan = this.plan();
    if (!plan || !RetirementPlanRules.isContributionEditable(plan)) return [];
    return [
      {
        label: { translationKey: 'pellix.Edit' },
        isPrimary: true,
        disabled: this.isEditOpen() || this.isChanging(),
        handler: () => void this.editRetirementPlanDetail(),
      },
    ];
  });

  constructor() {
    const navigation = inject(NavigationService);
    this.goBack = [
      { label: { translationKey: 'mobile.common.goBack' }, handler: () => navigation.back(RETIREMENT_HUB_PAGE) },
    ];
    inject(PageTitleService).setTitleByKey('pellix.PlanDetails');
  }

  protected refreshData(): void {
    this.store.dispatch(LoadPlanDetails({ payload: this.key }));
  }

  private async editRetirementPlanDetail(): Promise<void> {
    this.isEditOpen.set(true);
    await this.dialogs.open(
      async () => {
        // whether a change without an answer was made is known once the plan has come anew
        await this.records.newest(this.load, {
          load: () => this.refreshData(),
          changedBy: [EditRetirementPlanEmployee.type],
        });
        return (await import('./retirement-plan-edit')).RetirementPlanEditModal;
      },
      { id: 'retirement-plan-edit', componentProps: { key: this.key } },
    );
    this.isEditOpen.set(false);
  }
}
