import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { DatePipe } from '../../ui-kit/pipes/date.pipes';
import { MoneyPipe, NumberPipe } from '../../ui-kit/pipes/number.pipes';
import { PayStatement } from './pay-statements.model';

/** What the list says of one statement. A component of its own, so that more statements don't cost those that stand. */
@Component({
  selector: 'pay-statement-line',
  imports: [DatePipe, MoneyPipe, NumberPipe, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let pay = statement();
    @let hours = pay.hours === undefined ? '' : ('mobile.pay.totalHours' | transloco: { hours: pay.hours | pxaNumber });
    @let company = showCompany() ? pay.companyName : '';
    <span class="net-pay">{{ pay.netPay | pxaMoney: pay.currencyCode }}</span>
    <span class="date">{{ pay.payDate | pxaDate }}</span>
    @if (hours || company) {
      <span class="line">{{ hours }}{{ hours && company ? ' - ' : '' }}{{ company }}</span>
    }
    @if (pay.details?.insights?.length; as count) {
      <span class="line insights">{{ 'mobile.pay.payInsights.count' | transloco: { count } }}</span>
    }
  `,
  styles: `
    /* with large letters the date finds its place below the money */
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: space-between;
      column-gap: var(--orvo_sys_space_l);
    }
    .net-pay {
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
      font: 600 1rem/1.5rem var(--orvo_sys_font);
      font-variant-numeric: tabular-nums;
    }
    .line {
      flex: 0 0 100%;
      overflow-wrap: anywhere;
    }
    .insights {
      color: var(--orvo_sys_color_brand_onLight);
      font-weight: 600;
    }
  `,
})
export class StatementLineComponent {
  readonly statement = input.required<PayStatement>();
  readonly showCompany = input(false, { transform: booleanAttribute });
}
