/*
 * Draws one pay statement as a button row: net pay with the date beside it, or the date in its
 * place, then hours and company, then the number of insights. A tap only emits `chosen`; where it
 * leads is up to the parent.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PayStatement } from './pay-statements.model';

/** One statement in the list. A component of its own, so that more statements don't cost those that stand. */
@Component({
  selector: 'pay-statement-line',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let pay = statement();
    @let hours = pay.hours === undefined ? '' : ('mobile.pay.totalHours' | transloco: { hours: pay.hours });
    @let company = showCompany() ? pay.companyName : '';
    <button pxaRow type="button" (click)="chosen.emit()">
      <!-- without an amount the date takes its place -->
      {{
        (pay.netPay | pxaMoney: pay.currencyCode : pay.currencySymbol : pay.cultureIsoCode) || (pay.payDate | pxaDate)
      }}
      @if (pay.netPay !== undefined) {
        <span rowValue>{{ pay.payDate | pxaDate }}</span>
      }
      @if (hours || company) {
        <span rowLine>{{ hours }}{{ hours && company ? ' - ' : '' }}{{ company }}</span>
      }
      @if (pay.details?.insights?.length; as count) {
        <span rowLine class="insights">{{ 'mobile.pay.payInsights.count' | transloco: { count } }}</span>
      }
    </button>
  `,
  styles: `
    .insights {
      color: var(--orvo_sys_color_brand_onLight);
      font-weight: 600;
    }
  `,
})
export class StatementLineComponent {
  /**
   * Hours of 0 are still shown, as only undefined hides them, whereas an insight count of 0 leaves
   * its line out.
   */
  readonly statement = input.required<PayStatement>();
  /**
   * A bare attribute counts as true. The dash appears only between hours and a company that are
   * both there.
   */
  readonly showCompany = input(false, { transform: booleanAttribute });
  /**
   * Carries no value, because the parent that passed the statement in knows which one it is.
   */
  readonly chosen = output();
}
