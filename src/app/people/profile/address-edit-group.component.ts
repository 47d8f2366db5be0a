import { ChangeDetectionStrategy, Component, DestroyRef, OnInit, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { distinctUntilChanged, pairwise, startWith } from 'rxjs';
import { CountriesService } from '../../core/code-tables/countries.service';
import { FormItemComponent } from '../../ui-kit/forms/form-item.component';
import { FormRowComponent } from '../../ui-kit/forms/form-layout';
import { TextFieldComponent } from '../../ui-kit/forms/text-field.component';
import { SelectComponent } from '../../ui-kit/selector/select.component';
import { OrvoButton } from '../../../ds/orvo-button';
import { CountryOptions } from '../phones/country-options';
import { AddressGroup, isCountryCodeCanOrUSA } from './contact-groups';
import { StateOptions } from './state-options';

/** An address. Another country brings its own states and postal codes. */
@Component({
  selector: 'pxa-address-edit-group',
  imports: [
    FormItemComponent,
    FormRowComponent,
    OrvoButton,
    ReactiveFormsModule,
    SelectComponent,
    TextFieldComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = addressGroup().controls;
    <pxa-text-field
      required
      [control]="fields.addressLine1"
      [label]="'pellix.AddressLine1' | transloco"
      [maxlength]="30"
    />
    <pxa-text-field [control]="fields.addressLine2" [label]="'pellix.AddressLine2' | transloco" />
    <pxa-form-row>
      <pxa-text-field required [control]="fields.city" [label]="'pellix.City' | transloco" [maxlength]="30" />
      <pxa-text-field [control]="fields.county" [label]="'pellix.County' | transloco" [maxlength]="30" />
    </pxa-form-row>
    <pxa-form-item>
      <pxa-select
        required
        [config]="countries.config"
        [formControl]="fields.countryCode"
        [label]="'pellix.Country' | transloco"
        [placeholder]="countries.failure() ? fields.countryCode.value : null"
      />
    </pxa-form-item>
    <pxa-form-row>
      <pxa-form-item>
        <pxa-select
          [config]="states.known()?.length ? states.config : null"
          [formControl]="fields.stateCode"
          [label]="'pellix.State' | transloco"
          [placeholder]="fields.stateCode.value"
          [required]="needsState()"
        />
      </pxa-form-item>
      <pxa-text-field
        [control]="fields.zip"
        [label]="(countryCode() === 'USA' ? 'mobile.address.zipCode' : 'pellix.PostalCode') | transloco"
        [required]="zipRequired()"
      />
    </pxa-form-row>
    @if (statesFailed()) {
      <p role="alert">
        {{ 'mobile.profile.statesMissing' | transloco }}
        <orvo-button emphasis="low" type="button" (click)="states.refreshData()">{{
          'mobile.common.tryAgain' | transloco
        }}</orvo-button>
      </p>
    }
  `,
  styleUrl: './edit-groups.css',
})
export class AddressEditGroupComponent implements OnInit {
  private readonly destroyRef = inject(DestroyRef);
  protected readonly countries = inject(CountryOptions);
  protected readonly states = new StateOptions(inject(CountriesService));
  protected readonly statesFailed = toSignal(this.states.error());

  readonly addressGroup = input.required<AddressGroup>();
  protected readonly countryCode = signal<string | null>(null);
  protected readonly needsState = signal(true);
  protected readonly zipRequired = computed(() => isCountryCodeCanOrUSA(this.countryCode()));

  ngOnInit(): void {
    const { countryCode, stateCode, zip } = this.addressGroup().controls;
    const { value } = countryCode;
    this.countries.load();
    this.takeCountry(value);
    // saved without one: its country may have none
    if (value && !stateCode.value && !this.states.known()) this.requireState(false);
    const left = new Map<string | null, { readonly stateCode: string | null; readonly zip: string | null }>();
    countryCode.valueChanges
      .pipe(startWith(value), distinctUntilChanged(), pairwise(), takeUntilDestroyed(this.destroyRef))
      .subscribe(([former, code]) => {
        // nothing of the former country may be sent with the new one; who only tried that finds the address as it was
        left.set(former, { stateCode: stateCode.value, zip: zip.value });
        stateCode.setValue(left.get(code)?.stateCode ?? null);
        zip.setValue(left.get(code)?.zip ?? null);
        this.takeCountry(code, (first) => {
          if (!stateCode.value) stateCode.setValue(first);
        });
      });
  }

  private takeCountry(code: string | null, offer: (firstState: string | null) => void = () => undefined): void {
    this.countryCode.set(code);
    // until the list has come there may be states
    this.requireState(true);
    if (!code) return;
    this.states.show(code, (states) => {
      this.requireState(states.length > 0);
      offer(states[0]?.stateCode ?? null);
    });
  }

  private requireState(isNeeded: boolean): void {
    const { stateCode } = this.addressGroup().controls;
    this.needsState.set(isNeeded);
    stateCode.setValidators(isNeeded ? Validators.required : null);
    stateCode.updateValueAndValidity();
  }
}
