/*
 * Lays out a colour tile and two lines of text from three plain strings, with no state of its own.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** One legend entry: a colour tile, and beside it a label above a sub-label. */
@Component({
  selector: 'pxa-legend-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <span class="tile" [style.background]="color()"></span>
    <span class="text">
      <span class="label">{{ label() }}</span>
      <span>{{ subLabel() }}</span>
    </span>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 12px;
      margin-block: 8px;
    }
    .tile {
      flex: none;
      width: 38px;
      height: 38px;
      border-radius: 8px;
    }
    .text {
      display: flex;
      flex-direction: column;
    }
    .label {
      font-weight: 500;
    }
  `,
})
export class LegendRowComponent {
  /**
   * Set as a CSS background, so a custom property such as var(...) works as well as a hex colour.
   */
  readonly color = input('');
  readonly label = input('');
  /**
   * Shown as it comes; the caller formats the amount beforehand.
   */
  readonly subLabel = input('');
}
