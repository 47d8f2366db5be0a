/*
 * Shows two donut slides, one for each period, built from the platform counts in the store. While
 * there are no counts, the template falls back to a spinner or to an error with a retry, which
 * dispatches the load again. The slides are derived from the counts and the language, so no code
 * has to rebuild them by hand. One signal holds the index of the current slide: the swipe track
 * and the dots both write it, and the slides read it to become active or inert.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { formatDate } from '../../core/dates/date-format';
import { numberFormatter } from '../../core/numbers/number-formatter';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { ChartItem } from '../../ui-kit/charts/pie-geometry';
import { DonutChartComponent } from '../../ui-kit/charts/donut-chart.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import {
  LoadPlatformUsage,
  PlatformUsage,
  VisitorCounts,
  selectPlatformError,
  selectPlatformLoading,
  selectPlatformUsage,
} from './insights.state';

/**
 * In milliseconds: 30 days of 86,400,000 each.
 */
const THIRTY_DAYS = 2_592_000_000;

interface UsageSlide {
  readonly label: string;
  readonly subLabel: string;
  readonly chartData: readonly ChartItem[];
}

/** Who uses the app on which platform: in the last month, and in the last year. */
@Component({
  selector: 'pelx-insights-chart',
  imports: [DonutChartComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (slides(); as shown) {
      <!-- nothing on the slides can be focused: with the arrow keys the track itself moves -->
      <div
        role="group"
        tabindex="0"
        [attr.aria-label]="'mobile.insights.uniqueVisitors' | transloco"
        [(pxaSwipeTrack)]="currentSlide"
      >
        @for (slide of shown; track $index; let index = $index) {
          <div class="slide" [attr.inert]="index === currentSlide() ? null : ''">
            <h2>{{ slide.label }}</h2>
            <p>{{ slide.subLabel }}</p>
            <pxa-donut-chart
              labels
              [results]="slide.chartData"
              [active]="index === currentSlide()"
              [subLabelFormatting]="inLanguage"
              [sanitizeValues]="false"
            />
          </div>
        }
      </div>
      <pxa-slide-dots [count]="shown.length" [names]="names()" [(selected)]="currentSlide" />
    } @else {
      <div class="slide waiting">
        @if (isLoading()) {
          <pxa-list-spinner />
        } @else if (error()) {
          <pxa-list-placeholder showRetry [error]="error()" (retry)="loadInsights()" />
        }
      </div>
    }
  `,
  styles: `
    .slide {
      padding: var(--orvo_sys_space_l) var(--orvo_sys_space_s) 0;
      text-align: center;
    }
    h2,
    p {
      margin: 0;
    }
    h2 {
      font: var(--orvo_sys_type_title);
    }
    p {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    /* the room of a slide, so that nothing jumps when the figures come */
    .waiting {
      min-height: calc(max(35vh, 12rem) + 6rem);
    }
  `,
})
export class InsightsChartComponent {
  private readonly store = inject(Store);
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();
  /**
   * Taken once, when the component is created, so that both ends of the date range rest on the
   * same instant.
   */
  private readonly now = new Date();
  private readonly usage = this.store.selectSignal(selectPlatformUsage);

  protected readonly isLoading = this.store.selectSignal(selectPlatformLoading);
  protected readonly error = this.store.selectSignal(selectPlatformError);
  /**
   * The index into the slides: 0 is the month, 1 the year. It's bound both ways to the track and
   * to the dots, so moving one moves the other.
   */
  protected readonly currentSlide = signal(0);
  /**
   * A missing usage is passed on as it is, and the template then takes its other branch. The order
   * of the two slides is the order on the track and of the names for the dots.
   */
  protected readonly slides = computed(() => {
    const usage = this.usage();
    return usage && [this.prepareLast30DaysSlide(usage), this.prepareLast365DaysSlide(usage)];
  });
  protected readonly names = computed(() => this.slides()?.map(({ label }) => label));

  /**
   * An arrow function in a field, because the template hands it to the chart as a value and it
   * still needs this component's language. It also formats the total in the slide's own text, so
   * both follow the same rules.
   */
  protected readonly inLanguage = (count: number): string => numberFormatter(this.language(), {}).format(count);

  /**
   * Asks for the platform counts alone; the list of pages has its own reload.
   */
  protected loadInsights(): void {
    this.store.dispatch(LoadPlatformUsage());
  }

  private prepareLast30DaysSlide(usage: PlatformUsage): UsageSlide {
    // Both ends go through the same formatter, in the order from, to. At noon on 31 March the
    // subtraction gives 1 March.
    const [from, to] = [new Date(this.now.getTime() - THIRTY_DAYS), this.now].map((date) =>
      formatDate(date, this.language()),
    );
    const label = this.texts.translate('mobile.insights.lastDays', { value: 30 });
    return this.slide(`${label} (${from}-${to})`, 'last30Days', usage);
  }

  /**
   * The year's label goes without the dates that the month's label carries.
   */
  private prepareLast365DaysSlide(usage: PlatformUsage): UsageSlide {
    return this.slide(this.texts.translate('mobile.insights.lastDays', { value: 365 }), 'last365Days', usage);
  }

  /**
   * The period is a key of the counts, so a misspelt one fails to compile. Both slides take their
   * numbers from the same usage object and differ just in this key.
   */
  private slide(label: string, period: keyof VisitorCounts, { android, ios }: PlatformUsage): UsageSlide {
    // A platform without a count is taken as 0, which keeps the sum below a number: 12 for Android
    // and nothing for iOS makes 12, not NaN.
    const chartData = [
      { name: this.texts.translate('mobile.common.android'), value: android[period] ?? 0 },
      { name: this.texts.translate('mobile.common.iOS'), value: ios[period] ?? 0 },
    ];
    const visitors = chartData.reduce((sum, { value }) => sum + value, 0);
    // Formatted before it goes into the sentence, since the translation receives it as finished
    // text.
    const count = this.inLanguage(visitors);
    return { label, subLabel: this.texts.translate('mobile.insights.visitorCount', { count }), chartData };
  }
}
