import { ChangeDetectionStrategy, Component, computed, effect, inject, input, output, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { formChange } from '../../core/changes/form-change';
import { FieldMessages } from '../../ui-kit/forms/field-messages';
import { FormMessages } from '../../ui-kit/forms/nested-form.directive';
import { oneOf } from '../../ui-kit/selector/fixed-options';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { AMOUNT_FORM, DepositAmount, DirectDepositEditAmountFormComponent } from './direct-deposit-amount-form';
import { DETAILS_FORM, DirectDepositEditDetailsFormComponent } from './direct-deposit-details-form';
import { directDepositActions } from './direct-deposit.actions';
import {
  CompanyDepositTypes,
  DIRECT_DEPOSIT_EMPLOYEE,
  DirectDeposit,
  DirectDepositAllocationType,
  DirectDepositTypeOption,
  NewDirectDeposit,
} from './direct-deposit.model';
import {
  getAccountTypes,
  getCompanies,
  getValidDepositTypesByCompanyForEmployee,
  getValidDirectDepositsForEmployee,
} from './direct-deposit.state';

interface Company {
  readonly id: string;
  readonly name: string;
  readonly country: string;
}
interface CompanyDeposits {
  readonly companyId: string;
  readonly directDeposits: readonly DirectDeposit[];
}

/** Asks for the company where there are several, the account's numbers, and its share. */
@Component({
  selector: 'pxa-direct-deposit-add-form',
  imports: [DirectDepositEditAmountFormComponent, DirectDepositEditDetailsFormComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      [title]="'mobile.pay.directDeposit.addNewAccount' | transloco"
      [saving]="loading()"
      [hideSubmitButton]="companies().length === 0"
    >
      @if (loading()) {
        <pxa-list-spinner />
      }
      @if (companies().length === 0) {
        <pxa-list-placeholder kind="empty">{{
          'mobile.pay.directDeposit.noCompanyToAddFor' | transloco
        }}</pxa-list-placeholder>
      }
      <!-- it stays while the account is being added: after a failure everything typed is still there -->
      <form
        nestedForm
        [hidden]="loading() || companies().length === 0"
        [formGroup]="form"
        [messages]="messages()"
        (ngSubmit)="submit()"
      >
        @if (companies().length > 1) {
          <pxa-form-row>
            <pxa-form-item>
              <pxa-select
                formControlName="company"
                required
                [label]="'pellix.Company' | transloco"
                [config]="companyOptions()"
              />
            </pxa-form-item>
          </pxa-form-row>
        }
        <pxa-direct-deposit-edit-details-form
          [countryCode]="selectedCompany()?.country"
          [accountTypes]="accountTypes()"
        />
        @for (entry of selectedDepositTypes(); track entry.companyId) {
          <pxa-direct-deposit-edit-amount-form
            [depositTypes]="entry.depositTypes"
            [directDeposits]="getDirectDepositsForCompany(entry.companyId)"
            [currentSumOfPercent]="getCurrentSumOfPercent(entry.companyId)"
          />
        }
      </form>
    </pxa-form>
  `,
})
export class DirectDepositAddFormComponent {
  private readonly say = inject(FieldMessages);

  readonly loading = input(false);
  readonly accountTypes = input<readonly DirectDepositTypeOption[]>([]);
  readonly companies = input<readonly Company[]>([]);
  readonly directDepositsByCompanies = input<readonly CompanyDeposits[]>([]);
  readonly validDepositTypesByCompany = input<readonly CompanyDepositTypes[]>([]);
  readonly companyIdSelected = input<string | null>();
  readonly directDepositSubmitted = output<NewDirectDeposit>();

  protected readonly form = new FormGroup<Record<string, AbstractControl>>({});
  private readonly company = new FormControl<string | null>(null, Validators.required);
  private readonly companyId = toSignal(this.company.valueChanges, { initialValue: null });
  protected readonly selectedCompany = computed(() => {
    const companies = this.companies();
    return companies.length > 1 ? companies.find(({ id }) => id === this.companyId()) : companies[0];
  });
  protected readonly selectedDepositTypes = computed(() =>
    this.validDepositTypesByCompany().filter(({ companyId }) => companyId === this.selectedCompany()?.id),
  );

  protected readonly companyOptions = computed(() =>
    oneOf(
      'pellix.Company',
      this.companies().map(({ id, name }) => ({ value: id, label: { value: name } })),
    ),
  );
  protected readonly messages = computed((): FormMessages => ({
    company: { required: this.say.required('pellix.Company') },
  }));

  constructor() {
    effect(() => {
      const [companies, preselected] = [this.companies(), this.companyIdSelected()];
      untracked(() => {
        if (companies.length < 2) this.form.removeControl('company');
        else if (!this.form.contains('company')) {
          this.form.addControl('company', this.company);
          if (preselected) this.company.setValue(preselected);
        }
      });
    });
  }

  protected getDirectDepositsForCompany(companyId: string): readonly DirectDeposit[] {
    return this.directDepositsByCompanies().find((entry) => entry.companyId === companyId)?.directDeposits ?? [];
  }

  protected getCurrentSumOfPercent(companyId: string): number {
    return sumOfPercent(this.getDirectDepositsForCompany(companyId));
  }

  protected submit(): void {
    const companyId = this.selectedCompany()?.id;
    if (this.form.invalid || this.loading() || !companyId) return;
    const value = this.form.value as Readonly<Record<string, unknown>>;
    const { depositType, amountOrPercent } = value[AMOUNT_FORM] as DepositAmount;
    const details = value[DETAILS_FORM] as object;
    this.directDepositSubmitted.emit({ companyId, ...details, depositType, amount: amountOrPercent });
  }
}

export const sumOfPercent = (deposits: readonly DirectDeposit[]): number =>
  deposits
    .filter(({ allocation }) => allocation.type === DirectDepositAllocationType.Percent)
    .reduce((sum, { allocation }) => sum + (allocation.value ?? 0), 0);

@Component({
  selector: 'pxa-direct-deposit-add-modal',
  imports: [DirectDepositAddFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-direct-deposit-add-form
      [loading]="change.isSaving()"
      [accountTypes]="accountTypes()"
      [companies]="companies()"
      [directDepositsByCompanies]="directDepositsByCompanies()"
      [validDepositTypesByCompany]="validDepositTypesByCompany()"
      [companyIdSelected]="companyId()"
      (directDepositSubmitted)="add($event)"
    />
  `,
  styles: `
    :host,
    pxa-direct-deposit-add-form {
      display: contents;
    }
  `,
})
export class DirectDepositAddModalComponent {
  private readonly store = inject(Store);
  private readonly me = { employeeId: DIRECT_DEPOSIT_EMPLOYEE };

  readonly companyId = input<string>();

  protected readonly change = formChange();
  protected readonly accountTypes = this.store.selectSignal(getAccountTypes);
  protected readonly companies = this.store.selectSignal(getCompanies);
  protected readonly directDepositsByCompanies = this.store.selectSignal(getValidDirectDepositsForEmployee(this.me));
  protected readonly validDepositTypesByCompany = this.store.selectSignal(
    getValidDepositTypesByCompanyForEmployee(this.me),
  );

  protected add(directDeposit: NewDirectDeposit): void {
    this.change.dispatch(directDepositActions.addDirectDeposit({ payload: { directDeposit } }));
  }
}
