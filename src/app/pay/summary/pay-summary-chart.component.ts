/*
 * Prepares the ring charts of the pay summary and the ways out of them. The summary from the store
 * goes through `paySummarySlides`, which gets its translation, date and money functions from here,
 * and the slides then feed `names`, the effect and the template. `moneyOf` hands out number
 * formatters that stay the same from one drawing to the next, `open` leads to a slide's statement,
 * and `loadSummary` requests the summary.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { whenIdle } from '../../core/browser/when-idle';
import { formatDate } from '../../core/dates/date-format';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { NavigationService } from '../../core/navigation/navigation.service';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { DonutChartComponent } from '../../ui-kit/charts/donut-chart.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PAY_STATEMENT_DETAILS_PAGE } from '../pay.pages';
import { formatPay } from '../statements/format-pay';
import { payActions } from '../statements/pay-statements.actions';
import { getPaySummary, getPaySummaryError, getPaySummaryLoading } from '../statements/pay-statements.selectors';
import { PaySummarySlide, paySummarySlides } from './pay-summary-slides';

/** Where the money went: a ring for each pay that counts, swiped through. */
@Component({
  selector: 'pxa-pay-summary-chart',
  imports: [DonutChartComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './pay-summary-chart.component.html',
  styleUrl: './pay-summary-chart.component.scss',
})
export class PaySummaryChartComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();
  private readonly summary = this.store.selectSignal(getPaySummary);

  protected readonly isLoading = this.store.selectSignal(getPaySummaryLoading);
  protected readonly error = this.store.selectSignal(getPaySummaryError);
  /**
   * Both signals are read up front, so a new summary or another language rebuilds the slides, and
   * all texts of one build share one language. Without a summary the empty value is passed on, and
   * `names` and the effect check for it.
   */
  protected readonly slides = computed(() => {
    const [summary, language] = [this.summary(), this.language()];
    return (
      summary &&
      paySummarySlides(summary, {
        translate: (key, params) => this.texts.translate(key, params),
        date: (date) => formatDate(date, language),
        money: (amount, currency) => formatPay(amount, currency, language),
      })
    );
  });
  protected readonly thirdPartyPay = flag.CORE_MYSELF_PAY_THIRD_PARTY_PAY_VIEW;
  protected readonly names = computed(() => this.slides()?.map(({ name }) => name));
  protected readonly currentSlide = signal(0);
  /** The ring in view doesn't wait for those beside it. */
  protected readonly areAllDrawn = signal(false);
  /** One function a currency: a new one at each drawing would draw the ring anew. */
  private readonly formatters = new Map<string, (value: number) => string>();

  constructor() {
    effect(() => {
      // Idle time is awaited only once there are slides. The signal is never set back, so slides
      // from a later refresh don't wait.
      if (this.slides()) void whenIdle().then(() => this.areAllDrawn.set(true));
    });
  }

  protected moneyOf({ currency }: PaySummarySlide): (value: number) => string {
    // The language belongs to the key although the function reads it when called: after a switch
    // of language the chart gets a new function and so a reason to draw its figures again. Two
    // slides with the same language, code, symbol and culture share one function.
    const key = [this.language(), currency.currencyCode, currency.currencySymbol, currency.cultureIsoCode].join();
    // The first slide of a currency creates the function; later calls find it and store the same
    // one again.
    const formatter = this.formatters.get(key) ?? ((value) => formatPay(value, currency, this.language()));
    this.formatters.set(key, formatter);
    return formatter;
  }

  protected open({ statement }: PaySummarySlide): void {
    // A slide may come without a statement, and opening it then does nothing.
    if (!statement) return;
    const params = { coid: statement.coid, id: statement.payId };
    this.navigation.forward(PAY_STATEMENT_DETAILS_PAGE, { params });
  }

  protected loadSummary(): void {
    // Only dispatches: the outcome comes back through the store's selectors above.
    this.store.dispatch(payActions.loadPaySummary());
  }
}
