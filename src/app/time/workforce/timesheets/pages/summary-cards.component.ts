import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

export interface SummaryCard {
  /** The key of a text, or the company's own word for it. */
  readonly label: string;
  readonly value: string;
}

/** Figures beside each other, to be swiped through where there is no room for all. */
@Component({
  selector: 'wfm-summary-cards',
  imports: [TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (cards().length) {
      <dl tabindex="0" [attr.aria-label]="'wfm.ta.page.employee.timesheet.summary.view.list.summary' | transloco">
        @for (card of cards(); track $index) {
          <div data-automation="timesheet-summary-item">
            <dt>{{ card.label | transloco }}</dt>
            <dd>{{ card.value }}</dd>
          </div>
        }
      </dl>
    } @else {
      <p>{{ 'wfm.ta.page.employee.timesheet.summary.noDataAvailable' | transloco }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    dl {
      display: flex;
      gap: var(--orvo_sys_space_s);
      margin: 0;
      padding: var(--orvo_sys_space_xs) var(--orvo_sys_page_side);
      overflow-x: auto;
      scroll-padding-inline: var(--orvo_sys_page_side);
      scroll-snap-type: x proximity;
      scrollbar-width: none;
    }
    div {
      display: flex;
      flex: 1 0 auto;
      flex-direction: column-reverse;
      justify-content: flex-end;
      box-sizing: border-box;
      min-width: 8rem;
      max-width: 14rem;
      padding: var(--orvo_sys_space_m) var(--orvo_sys_space_l);
      border-radius: var(--orvo_sys_radius_m);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
      scroll-snap-align: start;
    }
    dt {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    dd {
      margin: 0;
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
      font: var(--orvo_sys_type_heading);
      font-variant-numeric: tabular-nums;
      white-space: nowrap;
    }
    p {
      margin: 0 var(--orvo_sys_page_side);
      padding: var(--orvo_sys_space_l);
      border-radius: var(--orvo_sys_radius_m);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
    }
  `,
})
export class SummaryCardsComponent {
  readonly cards = input.required<readonly SummaryCard[]>();
}
