import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

const toNumber = (value: unknown): number | null => (value === null || value === undefined ? null : Number(value));
const hasNumericValue = (value: number | null): value is number => value !== null && !Number.isNaN(value);

/** How much more or less an amount has become. */
@Component({
  selector: 'pxa-currency-change-field',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (change(); as shown) {
      <p [class.positive]="shown.sign === '+'" [class.negative]="shown.sign === '-'">
        {{ shown.sign }} {{ shown.absoluteValue | pxaMoney }}
        <orvo-icon aria-hidden="true" [name]="shown.icon" />
      </p>
    }
  `,
  styles: `
    p {
      display: inline-flex;
      align-items: center;
      gap: var(--orvo_sys_space_xs);
      margin: 0;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
      font-variant-numeric: tabular-nums;
      white-space: pre;
    }
    orvo-icon {
      --orvo_sys_color_icon: currentColor;
    }
  `,
})
export class CurrencyChangeFieldComponent {
  readonly value = input<number | null, unknown>(null, { transform: toNumber });

  /** What is no number changes nothing. */
  protected readonly change = linkedSignal<
    number | null,
    { readonly absoluteValue: number; readonly sign: '+' | '-'; readonly icon: string } | null
  >({
    source: this.value,
    computation: (value, before) => {
      if (!hasNumericValue(value)) return before?.value ?? null;
      const isMore = value >= 0;
      return { absoluteValue: Math.abs(value), sign: isMore ? '+' : '-', icon: isMore ? 'arrow-up' : 'arrow-down' };
    },
  });
}
