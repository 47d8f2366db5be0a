/*
 * Draws each card inside a button in a row that scrolls sideways and snaps to the start of a card.
 * It neither loads nor opens anything: a click is only reported to the parent.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { CardContents, FeedbackCardComponent } from './feedback-card.component';

/** Cards side by side, as many as there is room for. The row scrolls. */
@Component({
  selector: 'pxa-card-carousel',
  imports: [FeedbackCardComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul>
      @for (card of cards(); track $index) {
        <li>
          <button
            type="button"
            [attr.data-automation]="'carousel-card-' + $index"
            (click)="cardClicked.emit({ card, index: $index })"
          >
            <pxa-card [contents]="card" />
          </button>
        </li>
      }
    </ul>
  `,
  styles: `
    ul {
      display: flex;
      gap: var(--orvo_sys_space_m);
      overflow-x: auto;
      margin: 0;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_page_side);
      scroll-padding-inline: var(--orvo_sys_page_side);
      scroll-snap-type: x proximity;
      list-style: none;
    }
    li {
      flex: 0 0 min(17rem, 80%);
      scroll-snap-align: start;
    }
    button {
      width: 100%;
      height: 100%;
      min-height: 8rem;
      padding: 0;
      border: 0;
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
      cursor: pointer;
    }
    @media (forced-colors: active) {
      button {
        border: 1px solid;
      }
    }
  `,
})
export class FeedbackCardCarouselComponent {
  /**
   * Plain texts are enough here. Cards are tracked by their place, since this type has no id: a
   * new list reuses the elements that are there.
   */
  readonly cards = input.required<readonly CardContents[]>();
  /**
   * The index is that in the current input. A parent whose own cards carry more than texts can use
   * it to find the right one.
   */
  readonly cardClicked = output<{ card: CardContents; index: number }>();
}
