import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { OverlayOpener } from '../../../core/overlays/overlay-opener.service';
import { CaptionPipe } from '../../../core/text/caption.pipe';
import { StatusComponent } from '../../../ui-kit/status/status.component';
import { TavroAmountPipe } from './tavro-hours.pipe';
import { HoursBucket, TavroTimesheetStatus, statusCaption, statusLook } from './tavro-timesheet.model';

/** What a timesheet is about: the hours of a period or a day, and how it stands. A tap tells where they went. */
@Component({
  selector: 'tavro-timesheet-totals',
  imports: [CaptionPipe, StatusComponent, TavroAmountPipe, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button
      type="button"
      aria-haspopup="dialog"
      data-automation="timesheet-totals"
      (click)="showTimesheetSummaryChartModal()"
    >
      @for (bucket of buckets(); track bucket.label) {
        <span>
          <span class="figure">{{ bucket.hours | tavroAmount }}</span>
          {{ bucket.label | transloco }}
        </span>
      }
    </button>
    <p>
      {{ 'mobile.time.status' | transloco | pxaCaption }}
      <pxa-status [status]="look(status())" [label]="caption(status()) | transloco" />
    </p>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: var(--orvo_sys_space_s);
      padding: var(--orvo_sys_space_l) var(--orvo_sys_page_side);
    }
    button {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: var(--orvo_sys_space_s) var(--orvo_sys_space_xl);
      min-height: var(--orvo_sys_touch_target);
      border: 0;
      background: none;
      color: inherit;
      font: var(--orvo_sys_type_body);
      cursor: pointer;
    }
    .figure {
      display: block;
      font: var(--orvo_sys_type_figure);
      font-variant-numeric: tabular-nums;
    }
    p {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_xs);
      margin: 0;
    }
  `,
})
export class TavroTimesheetTotalsComponent {
  private readonly overlays = inject(OverlayOpener);

  readonly buckets = input.required<readonly HoursBucket[]>();
  readonly status = input.required<TavroTimesheetStatus>();
  /** They are those of the day on show, not of the whole period. */
  readonly isDay = input(false, { transform: booleanAttribute });
  protected readonly look = statusLook;
  protected readonly caption = statusCaption;

  protected showTimesheetSummaryChartModal(): void {
    const componentProps = { isDay: this.isDay() };
    void this.overlays.openModal(async () => {
      const { TavroSummaryChartModal } = await import('./tavro-timesheet-code-summary.component');
      return { component: TavroSummaryChartModal, componentProps, cssClass: 'lum-filter' };
    });
  }
}
