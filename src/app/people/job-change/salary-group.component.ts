import { getCurrencySymbol } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { formatMoney } from '../../core/numbers/money';
import { numberFormatter } from '../../core/numbers/number-formatter';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { oneOf } from '../../ui-kit/selector/fixed-options';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CalculationsPopoverService } from '../employment/views/calculations-popover.service';
import { JobChangeFormData } from './job-change.model';
import { oneRecordOf } from './choices';
import { Frequency } from './pay-rates';
import { SalaryFields } from './salary-fields';

const FREQUENCIES: Readonly<Record<Frequency, string>> = {
  hourly: 'mobile.people.jobChange.hour',
  weekly: 'mobile.people.jobChange.week',
  period: 'mobile.people.jobChange.payPeriod',
  annual: 'mobile.people.jobChange.year',
};

/** By how much the pay changed last, in percent; null when nobody can say. */
export function lastPayChange(salaryInfo: JobChangeFormData['salaryInfo']) {
  const [last, before] = salaryInfo?.historicalSalaryInfo ?? [];
  if (!before || last.currencyCode !== before.currencyCode || !before.rates.hourly) return null;
  const change = (100 * (last.rates.hourly - before.rates.hourly)) / before.rates.hourly;
  return change === 0 ? null : { change: Math.abs(change), isGrowth: change > 0, date: last.dateChanged };
}

/** The pay in the form of a change: a step of a scale, a percentage or an amount. */
@Component({
  selector: 'pxa-salary-group',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2>{{ 'pellix.Salary' | transloco }}</h2>
    <div [formGroup]="fields().group">
      @if (fields().offeredScales().length > 0) {
        <pxa-form-item>
          <pxa-select
            formControlName="payScales"
            required
            [config]="payScales()"
            [label]="'pellix.PayScale' | transloco"
          />
        </pxa-form-item>
        @if (fields().offeredSteps()) {
          <pxa-form-item>
            <pxa-select
              formControlName="payScalesStepDetails"
              required
              [config]="steps()"
              [label]="'pellix.SalaryStep' | transloco"
            />
          </pxa-form-item>
        }
      }
      <div class="with-button">
        <pxa-form-item>
          <pxa-percent-input
            digitsInfo="1.0-2"
            formControlName="percent"
            keepPrecision
            [label]="'pellix.PercentChange' | transloco"
            (isFocus)="fields().isPercentFocused = $event"
          />
        </pxa-form-item>
        <button type="button" [attr.aria-label]="'pellix.Calculations' | transloco" (click)="showCalculations()">
          <orvo-icon name="information-circle-outline" aria-hidden="true" />
        </button>
      </div>
      @if (lastChange(); as last) {
        <p class="last-change">
          <orvo-icon
            size="s"
            [iconAriaLabel]="(last.isGrowth ? 'mobile.common.increase' : 'mobile.common.decrease') | transloco"
            [name]="last.isGrowth ? 'caret-up' : 'caret-down'"
          />
          {{ lastChangeText() }} {{ 'pellix.on' | transloco }} {{ last.date | pxaDate: 'shortDate' }}
        </p>
      }
      <pxa-form-row>
        <pxa-form-item>
          <pxa-currency-input
            digitsInfo="1.2-2"
            formControlName="rate"
            keepPrecision
            required
            [currencyCode]="currencyCode()"
            [label]="rateLabel()"
            (isFocus)="fields().isRateFocused = $event"
          />
        </pxa-form-item>
        <pxa-form-item>
          <pxa-select formControlName="frequency" [config]="frequencies" [label]="'pellix.per' | transloco" />
        </pxa-form-item>
      </pxa-form-row>
    </div>
  `,
  styleUrl: './sections.css',
})
export class SalaryGroupComponent {
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();
  private readonly calculations = inject(CalculationsPopoverService);

  readonly fields = input.required<SalaryFields>();
  readonly data = input.required<JobChangeFormData>();

  protected readonly currencyCode = computed(() => this.data().salaryInfo?.currencyCode || 'USD');
  protected readonly rateLabel = computed(() => {
    const code = this.currencyCode();
    return `${this.texts.translate('pellix.Rate')} (${getCurrencySymbol(code, 'narrow', 'en-US')} ${code})`;
  });
  protected readonly lastChange = computed(() => lastPayChange(this.data().salaryInfo));

  protected readonly lastChangeText = computed(() =>
    numberFormatter(this.language(), { style: 'percent' }).format((this.lastChange()?.change ?? 0) / 100),
  );

  protected readonly payScales = computed(() =>
    oneRecordOf(
      { translationKey: 'pellix.PayScale' },
      this.fields().offeredScales(),
      ({ code, description }) => ({ value: [this.texts.translate(code), description].filter(Boolean).join(' - ') }),
      ({ code }) => code,
    ),
  );
  protected readonly steps = computed(() =>
    oneRecordOf(
      { translationKey: 'pellix.SalaryStep' },
      this.fields().offeredSteps() ?? [],
      ({ stepNo, stepAmount }) => ({
        value: `${stepNo} - ${formatMoney(stepAmount, this.language(), this.currencyCode())}`,
      }),
      ({ stepNo }) => stepNo,
    ),
  );
  protected readonly frequencies = oneOf(
    'pellix.per',
    Object.entries(FREQUENCIES).map(([value, translationKey]) => ({ value, label: { translationKey } })),
  );

  protected showCalculations(): void {
    this.calculations.show(this.calculations.createPopoverData(this.currencyCode(), this.fields().rates()));
  }
}
