import { ChangeDetectionStrategy, Component, computed, effect, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { map, startWith, switchMap } from 'rxjs';
import { digitsOnly, normalizeNumberInput } from '../../core/ids/phone-number';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CountryOptions } from './country-options';
import { followPhone } from './phone-rules';

type TextControl = FormControl<string | null> | FormControl<string>;

/**
 * A phone in a form: its number, where it has one its extension, and its country. `addPhoneRules` gives the controls their
 * rules, the form around it the messages.
 */
@Component({
  selector: 'pxa-phone-field',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // a form may ask for several, each with its country
  host: { '[attr.role]': "label() ? 'group' : null", '[attr.aria-label]': 'label() || null' },
  template: `
    <pxa-form-row>
      <pxa-text-field
        class="number"
        type="tel"
        [control]="number()"
        [label]="label() || ('pellix.PhoneNumber' | transloco)"
        [normalize]="normalizeNumber()"
        [required]="required()"
      />
      @if (extension(); as control) {
        <pxa-text-field
          inputmode="numeric"
          [control]="control"
          [label]="'pellix.Ext' | transloco"
          [normalize]="digitsOnly"
        />
      }
    </pxa-form-row>
    @if (withCountry()) {
      <pxa-form-item>
        <pxa-select
          [config]="hasNumber() || required() || countryFirst() ? countries.config : null"
          [clearInput]="countryFirst() && !hasNumber()"
          [formControl]="countryCode()"
          [label]="'pellix.Country' | transloco"
          [placeholder]="countries.failure() && hasNumber() ? countryCode().value : null"
          [required]="hasNumber() || required()"
        />
      </pxa-form-item>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .number {
      flex-grow: 2;
    }
  `,
})
export class PhoneFieldComponent {
  protected readonly countries = inject(CountryOptions);

  readonly number = input.required<TextControl>();
  readonly countryCode = input.required<TextControl>();
  readonly extension = input<TextControl>();
  /** Translated. */
  readonly label = input('');
  readonly required = input(false);
  readonly withCountry = input(true);
  /** The country can be chosen before there is a number, and taken back. */
  readonly countryFirst = input(false);

  protected readonly digitsOnly = digitsOnly;
  protected readonly normalizeNumber = computed(() => {
    const country = this.countryCode();
    return (text: string) => normalizeNumberInput(text, country.value);
  });
  protected readonly hasNumber = toSignal(
    toObservable(this.number).pipe(
      switchMap((control: FormControl<string | null>) =>
        control.valueChanges.pipe(
          startWith(control.value),
          map((text) => !!text),
        ),
      ),
    ),
    { initialValue: false },
  );

  constructor() {
    effect((onCleanup) => {
      const phone = { number: this.number(), countryCode: this.countryCode(), extension: this.extension() };
      const following = followPhone(phone).subscribe();
      onCleanup(() => following.unsubscribe());
    });
    effect(() => {
      if (this.withCountry()) this.countries.load();
    });
  }
}
