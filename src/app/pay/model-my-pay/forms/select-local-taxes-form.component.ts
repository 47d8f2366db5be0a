import { ChangeDetectionStrategy, Component, computed, effect, input, untracked } from '@angular/core';
import { FormControl, FormRecord } from '@angular/forms';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { LocalTax, LocalTaxCode } from '../model-my-pay.model';
import { SelectFieldComponent } from './select-field.component';

/** By area and, within it, by the kind of tax. */
export type LocalTaxCodeMap = ReadonlyMap<string, ReadonlyMap<string, readonly LocalTaxCode[]>>;

const byKey = <T>(map: ReadonlyMap<string, T>): readonly (readonly [string, T])[] =>
  [...map].sort(([one], [other]) => (one < other ? -1 : 1));

/** The taxes that were chosen, by their kind. */
export const chosenLocalTaxes = (
  codes: LocalTaxCodeMap | null,
  chosen: Readonly<Record<string, string | null>>,
): readonly LocalTax[] =>
  [...(codes?.values() ?? [])].flatMap((kinds) =>
    [...kinds].flatMap(([typeDescription, taxes]) =>
      taxes
        .map((tax) => ({ ...tax, taxCode: tax.taxCode.trim(), typeDescription }))
        .filter(({ taxCode }) => taxCode === chosen[typeDescription]),
    ),
  );

/** One choice for each kind of local tax that there is at the work address. */
@Component({
  selector: 'pxa-model-my-pay-select-local-taxes-form',
  imports: [SelectFieldComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (areas().length > 0) {
      <form nestedForm="selectedLocalTaxesForm" [formGroup]="form">
        <p data-automation="selected-local-taxes">
          {{ 'mobile.pay.modelMyPay.taxesAvailableForYourArea' | transloco }}
        </p>
        @for (area of areas(); track area.name) {
          <div class="section" data-automation="selected-address-local-tax-codes-container">
            @for (kind of area.kinds; track kind.name) {
              <pxa-mmp-select
                [name]="kind.name"
                [control]="form.controls[kind.name]"
                [label]="kind.name"
                [choices]="kind.choices.concat({ value: '', text: 'pellix.None' | transloco })"
              />
            }
          </div>
        }
      </form>
    } @else {
      <p data-automation="no-taxes-available">
        {{ 'mobile.pay.modelMyPay.noTaxesAvailableForYourArea' | transloco }}
      </p>
    }
  `,
  styleUrl: './forms.css',
})
export class ModelMyPaySelectLocalTaxesFormComponent {
  readonly selectedAddressLocalTaxCodes = input<LocalTaxCodeMap | null>();
  /** Those that the paycheck has now. */
  readonly localTaxes = input<readonly LocalTax[]>([]);

  protected readonly form = new FormRecord<FormControl<string | null>>({});
  protected readonly areas = computed(() => {
    const areas = byKey(this.selectedAddressLocalTaxCodes() ?? new Map<string, never>()).map(([name, kinds]) => ({
      name,
      kinds: byKey<readonly LocalTaxCode[]>(kinds).map(([kind, taxes]) => ({
        name: kind,
        choices: taxes.map(({ taxCode, description: text }) => ({ value: taxCode.trim(), text })),
      })),
    }));
    // the fields are drawn with their controls
    untracked(() => this.build(areas.flatMap(({ kinds }) => kinds)));
    return areas;
  });

  private build(kinds: readonly { readonly name: string; readonly choices: readonly { readonly value: string }[] }[]) {
    const now = new Set(this.localTaxes().map(({ taxCode }) => taxCode.trim()));
    for (const name of Object.keys(this.form.controls)) this.form.removeControl(name);
    for (const { name, choices } of kinds) {
      const chosen = choices.find(({ value }) => now.has(value))?.value ?? '';
      this.form.addControl(name, new FormControl<string | null>(chosen));
    }
  }
}
