import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { Store } from '@ngrx/store';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { OpenLocalTaxes, OpenWorkAddressSearch } from '../model-my-pay.actions';
import { LocalTax } from '../model-my-pay.model';

/** The local taxes of the modelled paycheck, which follow from where the employee works. */
@Component({
  selector: 'pxa-model-my-pay-local-tax-form',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form nestedForm="localTaxesForm" [formGroup]="form">
      <div class="heading">
        <h3>{{ 'pellix.localTaxes' | transloco }}</h3>
        @if (localTaxes().length > 0) {
          <orvo-button
            emphasis="low"
            type="button"
            data-automation="edit-local-taxes"
            (click)="openWorkAddressSelect()"
            >{{ 'pellix.Edit' | transloco }}</orvo-button
          >
        }
      </div>
      @if (localTaxes().length > 0) {
        @if (address(); as place) {
          <div data-automation="work-address">
            {{ place }} <span class="line">{{ 'mobile.pay.modelMyPay.workAddress' | transloco }}</span>
          </div>
        }
        @for (tax of ownTaxes(); track tax.taxCode) {
          <div [attr.data-automation]="'local-tax-item-' + tax.taxCode">
            {{ tax.description }}
            <span class="line"
              >{{ tax.typeDescription }} ({{
                (tax.isNonResident ? 'pellix.Nonresident' : 'pellix.Resident') | transloco
              }})</span
            >
          </div>
        }
      } @else if (countiesWithLocalTaxesLoading()) {
        <pxa-list-spinner data-automation="loading-spinner" [wrapInCard]="false" />
      } @else if (stateHasLocalTaxes()) {
        <p data-automation="no-selected-local-taxes-message">
          {{ 'mobile.pay.modelMyPay.NoSelectedLocalTaxes' | transloco }}
        </p>
        <div>
          <orvo-button
            emphasis="low"
            isOutdented
            type="button"
            data-automation="add-tax-button"
            (click)="openWorkAddressSelect()"
            ><span class="upper">{{ 'mobile.pay.modelMyPay.AddLocalTax' | transloco }}</span></orvo-button
          >
        </div>
      } @else {
        <p data-automation="no-local-taxes-message">{{ 'mobile.pay.modelMyPay.NoLocalTaxes' | transloco }}</p>
      }
    </form>
  `,
  styleUrl: './forms.css',
})
export class ModelMyPayLocalTaxFormComponent {
  private readonly store = inject(Store);

  /** In one line. */
  readonly address = input<string | null>();
  readonly localTaxes = input<readonly LocalTax[]>([]);
  readonly stateAbbreviation = input<string | null>();
  readonly stateHasLocalTaxes = input(false);
  readonly countiesWithLocalTaxesLoading = input(false);

  protected readonly form = new FormGroup({ taxes: new FormControl<unknown>([]) });
  /** What the employer pays isn't taken from the paycheck. */
  protected readonly ownTaxes = computed(() => this.localTaxes().filter(({ isEmployerTax }) => !isEmployerTax));

  constructor() {
    effect(() => {
      const localTaxes = this.localTaxes();
      untracked(() => this.form.setValue({ taxes: { localTaxes } }));
    });
  }

  protected openWorkAddressSelect(): void {
    const stateAbbreviation = this.stateAbbreviation() ?? '';
    const selectedAddress = this.address();
    this.store.dispatch(
      selectedAddress
        ? OpenLocalTaxes({ selectedState: stateAbbreviation, selectedAddress })
        : OpenWorkAddressSearch({
            localizedString: { translationKey: 'mobile.pay.modelMyPay.typeWorkAddress' },
            stateAbbreviation,
          }),
    );
  }
}
