/*
 * Lays out four ready texts: title and subtitle at the start, a short note at the end of the same
 * line if there is room, and the content at the bottom. The template uses only spans, because the
 * card is placed inside buttons, where HTML allows no block elements.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/**
 * All texts arrive translated and formatted: the card shows them as they are.
 */
export interface CardContents {
  /**
   * Cut off after two lines, so that a long one doesn't stretch the card.
   */
  readonly title: string;
  readonly subtitle: string;
  /**
   * Moves below the title if the two don't fit next to each other.
   */
  readonly infoText: string;
  readonly content: string;
}

/** One feedback in short. What surrounds it opens something. */
@Component({
  selector: 'pxa-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <span class="header">
      <span class="texts" data-automation="header-text">
        <span class="title">{{ contents().title }}</span>
        <span>{{ contents().subtitle }}</span>
      </span>
      <span data-automation="info-text">{{ contents().infoText }}</span>
    </span>
    <span data-automation="content-text">{{ contents().content }}</span>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      justify-content: space-between;
      gap: var(--orvo_sys_space_m);
      box-sizing: border-box;
      height: 100%;
      padding: var(--orvo_sys_space_l);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
      text-align: start;
      overflow-wrap: anywhere;
    }
    .header {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      gap: var(--orvo_sys_space_xs) var(--orvo_sys_space_m);
    }
    .texts {
      display: grid;
      flex: 1 1 7rem;
      gap: var(--orvo_sys_space_xs);
      min-width: 0;
    }
    .title {
      display: -webkit-box;
      overflow: hidden;
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
      font: var(--orvo_sys_type_row);
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
  `,
})
export class FeedbackCardComponent {
  /**
   * Replaced as a whole for a change to show: with OnPush, altering a text inside the same object
   * would go unnoticed.
   */
  readonly contents = input.required<CardContents>();
}
