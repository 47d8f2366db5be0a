/*
 * Shows pay statements as a list of card buttons and emits the tapped statement, leaving the
 * navigation to the parent. The template and `getStatementCardAriaLabel` build the same parts in
 * the same order, once for the eye and once as the button's accessible name. A part that is added,
 * dropped or moved in one has to follow in the other.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input, output } from '@angular/core';
import { formatDate } from '../../core/dates/date-format';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { formatPay } from '../statements/format-pay';
import { PayStatement } from '../statements/pay-statements.model';

/** A row of pay cards; a tap on one leads to its statement. */
@Component({
  selector: 'pxa-generic-pay-card-slider',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul>
      @for (statement of statements(); track statement.payId) {
        <li>
          <button
            type="button"
            [attr.aria-label]="getStatementCardAriaLabel(statement)"
            (click)="payStatementClicked.emit(statement)"
          >
            <!-- in the order of the button's name, with its spaces -->
            @if (statement.netPay !== undefined) {
              <span class="date">{{ statement.payDate | pxaDate }}</span>&ngsp;
              <span class="net-pay">{{
                statement.netPay
                  | pxaMoney: statement.currencyCode : statement.currencySymbol : statement.cultureIsoCode
              }}</span>&ngsp;
            } @else {
              <span class="net-pay">{{ statement.payDate | pxaDate }}</span>&ngsp;
            }
            @if (statement.hours !== undefined) {
              <span>{{ 'mobile.pay.totalHours' | transloco: { hours: statement.hours } }}</span>&ngsp;
            }
            @if (showCompany() && statement.companyName) {
              <span>{{ statement.companyName }}</span>&ngsp;
            }
            @if (statement.details?.insights?.length; as count) {
              <span class="insights">{{ 'mobile.pay.payInsights.count' | transloco: { count } }}</span>&ngsp;
            }
          </button>
        </li>
      }
    </ul>
  `,
  styleUrl: './generic-pay-card-slider.component.scss',
})
export class GenericPayCardSliderComponent {
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  /**
   * Cards are tracked by `payId`, so a refreshed list with the same ids keeps its elements; the
   * ids have to be unique within the list.
   */
  readonly statements = input<readonly PayStatement[]>([]);
  readonly showCompany = input(false, { transform: booleanAttribute });
  readonly payStatementClicked = output<PayStatement>();

  /**
   * An aria-label replaces the button's content as its name, so a screen reader announces only
   * what is put together here.
   */
  protected getStatementCardAriaLabel(statement: PayStatement): string {
    const { payDate, netPay, hours, companyName } = statement;
    // Undefined when the statement has no details, hence the check for undefined before the
    // comparison with zero below.
    const notes = statement.details?.insights.length;
    // A part that doesn't apply becomes false or undefined and is filtered out before the join, so
    // no double spaces arise. With 40 hours, no net pay, no details and `showCompany` off, the
    // name is the date, a space and the hours text. Hours of 0 stay, since they are compared with
    // undefined and turned into text first.
    return [
      formatDate(payDate, this.language()),
      netPay !== undefined && formatPay(netPay, statement, this.language()),
      hours !== undefined && this.texts.translate('mobile.pay.totalHours', { hours }),
      this.showCompany() && companyName,
      notes !== undefined && notes > 0 && this.texts.translate('mobile.pay.payInsights.count', { count: notes }),
    ]
      .filter(Boolean)
      .join(' ');
  }
}
