import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { CaptionPipe } from '../../../core/text/caption.pipe';
import { DonutChartComponent } from '../../../ui-kit/charts/donut-chart.component';
import { ListPlaceholderComponent } from '../../../ui-kit/list/list-placeholder.component';
import { SheetComponent } from '../../../ui-kit/sheet/sheet.component';
import { SlideDotsComponent } from '../../../ui-kit/swipe/slide-dots.component';
import { SwipeTrackDirective } from '../../../ui-kit/swipe/swipe-track.directive';
import { ShownTexts } from '../../../core/text/shown-texts';
import { ShownTimesheet } from './shown-timesheet.service';
import { TavroAmountPipe, TavroHoursText } from './tavro-hours.pipe';
import { TavroDayPart, overtimeLines, sumOf } from './tavro-timesheet.model';

interface Share {
  readonly name: string;
  readonly value: number;
}
function addUp(shares: readonly Share[]): readonly Share[] {
  const sums = new Map<string, number>();
  for (const { name, value } of shares) sums.set(name, (sums.get(name) ?? 0) + value);
  return [...sums].map(([name, value]) => ({ name, value: sumOf([value]) }));
}

/** Not rounded yet: three times 2.333 hours are 7, as the timesheet itself says. */
const hoursOf = (part: TavroDayPart): number =>
  overtimeLines(part).reduce((sum, { hours }) => sum + hours, part.dayRegHours ?? 0);

/** Where the hours went: by time code, and by how they are paid. */
@Component({
  selector: 'tavro-timesheet-code-summary',
  imports: [
    CaptionPipe,
    DonutChartComponent,
    ListPlaceholderComponent,
    SlideDotsComponent,
    SwipeTrackDirective,
    TavroAmountPipe,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (totalHours() === 0) {
      <pxa-list-placeholder kind="empty">{{ 'mobile.time.noRecordsToDisplay' | transloco }}</pxa-list-placeholder>
    } @else {
      <div [(pxaSwipeTrack)]="slide">
        @for (chart of charts(); track chart.title) {
          <section [attr.inert]="$index === slide() ? null : ''">
            <h2>{{ chart.title | transloco }}</h2>
            <p>
              {{ 'mobile.time.totalHours' | transloco | pxaCaption }} {{ totalHours() | tavroAmount }}
              {{ 'mobile.time.hours' | transloco }}
            </p>
            <pxa-donut-chart
              legend
              [results]="chart.data"
              [active]="$index === slide()"
              [subLabelFormatting]="donutSubLabelFormatting"
            />
          </section>
        }
      </div>
      <pxa-slide-dots [count]="charts().length" [(selected)]="slide" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    section {
      padding: var(--orvo_sys_space_l) var(--orvo_sys_page_side);
    }
    h2,
    p {
      text-align: center;
    }
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_heading);
    }
  `,
})
export class TavroTimesheetCodeSummaryComponent {
  private readonly shown = inject(ShownTimesheet);
  private readonly texts = inject(ShownTexts);

  /** Of the day on show, not of the whole period. */
  readonly isDay = input(false);

  protected readonly slide = signal(0);
  private readonly parts = computed((): readonly TavroDayPart[] =>
    this.isDay()
      ? (this.shown.day()?.parts ?? [])
      : (this.shown.timesheet().value?.days ?? []).flatMap(({ parts }) => parts),
  );
  protected readonly totalHours = computed(() => sumOf(this.parts().map(hoursOf)));
  private readonly timeCodeData = computed(() =>
    addUp(this.parts().map((part) => ({ name: part.payCodeDescription, value: hoursOf(part) }))),
  );
  private readonly payTypeData = computed(() =>
    addUp(
      this.parts().flatMap((part) => [
        { name: this.texts.translate('mobile.time.payType.reg'), value: part.dayRegHours ?? 0 },
        ...overtimeLines(part).map(({ bucket, hours }) => ({
          name: this.texts.translate('mobile.time.payType.ot', { bucket }),
          value: hours,
        })),
      ]),
    ),
  );
  protected readonly charts = computed(() => [
    { title: 'mobile.time.timeCodeSummary', data: this.timeCodeData() },
    { title: 'mobile.time.payTypeSummary', data: this.payTypeData() },
  ]);
  protected readonly donutSubLabelFormatting = inject(TavroHoursText).hours;
}

@Component({
  selector: 'tavro-summary-chart-modal',
  imports: [SheetComponent, TavroTimesheetCodeSummaryComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="'mobile.tavro.timesheets.summary' | transloco">
      <tavro-timesheet-code-summary [isDay]="isDay()" />
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class TavroSummaryChartModal {
  readonly isDay = input(false);
}
