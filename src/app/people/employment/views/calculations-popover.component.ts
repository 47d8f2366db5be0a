import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { MoneyPipe } from '../../../ui-kit/pipes/number.pipes';

/** One pay, told by the hour, the week, the pay period and the year. */
@Component({
  selector: 'pxa-calculations-popover',
  imports: [MoneyPipe, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div data-automation="calc-info">
      <h2 data-automation="calc-info-title">{{ 'pellix.Calculations' | transloco }}</h2>
      <dl>
        @for (row of rows(); track row.label) {
          <div>
            <dt>{{ row.label | transloco }}</dt>
            <dd [attr.data-automation]="row.key">{{ row.amount | pxaMoney: currencyCode() }}</dd>
          </div>
        }
      </dl>
    </div>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--orvo_sys_space_l) var(--orvo_sys_space_l) 18px;
    }
    h2 {
      margin: 0 0 var(--orvo_sys_space_m);
      font: var(--orvo_sys_type_heading);
      text-align: center;
    }
    dl {
      margin: 0;
    }
    dl > div {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      column-gap: var(--orvo_sys_space_l);
      padding-block: var(--orvo_sys_space_xs);
    }
    dt {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
    dd {
      margin: 0 0 0 auto;
      font-weight: 600;
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class CalculationsPopoverComponent {
  readonly currencyCode = input.required<string>();
  readonly hourly = input.required<string>();
  readonly weekly = input.required<string>();
  readonly period = input.required<string>();
  readonly annual = input.required<string>();

  protected readonly rows = computed(() => [
    { key: 'calc-info-hourly', label: 'pellix.Hourly', amount: Number(this.hourly()) },
    { key: 'calc-info-weekly', label: 'pellix.Weekly', amount: Number(this.weekly()) },
    {
      key: 'calc-info-period',
      label: 'mobile.people.employment.payPeriodAmount',
      amount: Number(this.period()),
    },
    { key: 'calc-info-annual', label: 'pellix.Annual', amount: Number(this.annual()) },
  ]);
}
