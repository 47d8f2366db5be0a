/*
 * Draws a row of cards, each with a value, a translated label and a warning icon when the figure
 * is missed. Both kinds of card share one template: a figure with an open callback sits in a
 * button that calls it, the others in a plain div. Values arrive as finished text and are only
 * rewritten for the active language on display; whether a target is missed is the caller's
 * decision.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NgTemplateOutlet } from '@angular/common';
import { TranslocoPipe } from '@jsverse/transloco';
import { activeLanguage } from '../../../../core/text/active-language';
import { OrvoIcon } from '../../../../../ds/orvo-icon';
import { figureIn } from './week-figures';

export interface ScheduleFigure {
  /**
   * Written in a fixed notation such as '$4,585 / $5,200', which figureIn takes apart. A text that
   * is already localized doesn't belong here.
   */
  readonly value: string;
  /**
   * A translation key that also tells the cards apart in the loop, so it has to be unique within
   * one list.
   */
  readonly label: string;
  /**
   * Left out, it counts as on target and no icon is drawn.
   */
  readonly isMissed?: boolean;
  /** Shows how it comes about. */
  readonly open?: () => void;
}

/** A schedule's figures beside each other, to be swiped through where there is no room for all. */
@Component({
  selector: 'wfm-schedule-figures',
  imports: [NgTemplateOutlet, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul>
      @for (figure of figures(); track figure.label) {
        <li>
          @if (figure.open; as open) {
            <button type="button" data-automation="schedule-figure" (click)="open()">
              <ng-container [ngTemplateOutlet]="card" [ngTemplateOutletContext]="{ $implicit: figure }" />
            </button>
          } @else {
            <div data-automation="schedule-figure">
              <ng-container [ngTemplateOutlet]="card" [ngTemplateOutletContext]="{ $implicit: figure }" />
            </div>
          }
        </li>
      }
    </ul>
    <ng-template #card let-figure>
      <span class="value">
        @if (figure.isMissed) {
          <orvo-icon name="warning-sharp" [iconAriaLabel]="'wfm.sched.page.schedule.summary.missed' | transloco" />
        }
        {{ textOf(figure) }}
      </span>
      <span>{{ figure.label | transloco }}</span>
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
    }
    ul {
      display: flex;
      gap: var(--orvo_sys_space_s);
      margin: 0;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_page_side);
      overflow-x: auto;
      scrollbar-width: none;
      list-style: none;
    }
    li {
      flex: 1 0 auto;
      max-width: 16rem;
    }
    button,
    div {
      display: flex;
      flex-direction: column;
      box-sizing: border-box;
      width: 100%;
      min-width: 8rem;
      height: 100%;
      padding: var(--orvo_sys_space_m) var(--orvo_sys_space_l);
      border: 0;
      border-radius: var(--orvo_sys_radius_m);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
      text-align: start;
    }
    button {
      cursor: pointer;
    }
    .value {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_xs);
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
      font: var(--orvo_sys_type_heading);
      font-variant-numeric: tabular-nums;
      white-space: nowrap;
    }
    orvo-icon {
      --orvo_sys_color_icon: var(--orvo_sys_color_important);
    }
  `,
})
export class ScheduleFiguresComponent {
  private readonly language = activeLanguage();

  readonly figures = input.required<readonly ScheduleFigure[]>();

  /**
   * Reads the language signal while the template renders, so a change of language redraws the
   * cards despite OnPush. With fr-CA, '$4,585 / $5,200' becomes '4 585 $ / 5 200 $'.
   */
  protected textOf({ value }: ScheduleFigure): string {
    return figureIn(this.language(), value);
  }
}
