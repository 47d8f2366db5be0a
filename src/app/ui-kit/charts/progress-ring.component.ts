/*
 * Draws a ring that is filled up to a percentage, with the number and a label in its middle. Two
 * circles lie on each other, and the upper one has a dash as long as the share to fill. The same
 * value feeds the dash and the number, but only the dash is limited to the range of 0 to 100.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { numberFormatter } from '../../core/numbers/number-formatter';
import { activeLanguage } from '../../core/text/active-language';

/**
 * In units of the 100 by 100 drawing: half of the stroke of 8 lies outside, so the ring reaches 48
 * of the 50 available.
 */
const RADIUS = 44;
const LENGTH = 2 * Math.PI * RADIUS;

/** How far something has come. More than 100 percent fills the ring and is told in its middle. */
@Component({
  selector: 'pxa-charts-progress-ring',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.active]': 'active()' },
  template: `
    <svg viewBox="0 0 100 100" aria-hidden="true">
      <circle cx="50" cy="50" [attr.r]="radius" />
      <circle class="fill" cx="50" cy="50" [attr.r]="radius" [attr.stroke-dasharray]="fill()" />
    </svg>
    <span class="texts">
      <span class="value">{{ percent() }}</span>
      <span>{{ label() }}</span>
    </span>
  `,
  styles: `
    :host {
      position: relative;
      display: inline-flex;
      align-items: center;
      justify-content: center;
      width: 8rem;
      aspect-ratio: 1;
    }
    svg {
      position: absolute;
      inset: 0;
      transform: rotate(-90deg);
    }
    circle {
      fill: none;
      stroke: var(--orvo_sys_color_divider);
      stroke-width: 8;
    }
    .fill {
      stroke: var(--orvo_sys_color_icon_enabled_onLight);
      stroke-linecap: butt;
      transition: stroke-dasharray var(--orvo_sys_motion_calm);
    }
    :host(.active) .fill {
      stroke: var(--orvo_sys_color_brand_onLight);
    }
    .texts {
      display: flex;
      flex-direction: column;
      max-width: 80%;
      font: var(--orvo_sys_type_small);
      text-align: center;
    }
    .value {
      font: var(--orvo_sys_type_title);
    }
    @media (prefers-reduced-motion: reduce) {
      .fill {
        transition: none;
      }
    }
  `,
})
export class ProgressRingComponent {
  private readonly language = activeLanguage();

  /**
   * In percent, so 25 means a quarter; null and undefined count as 0.
   */
  readonly value = input<number | null>();
  readonly label = input<string | null>();
  /**
   * Changes only the colour of the filled part.
   */
  readonly active = input(false, { transform: booleanAttribute });

  protected readonly radius = RADIUS;
  /**
   * The value 25 gives a dash of about 69.1 out of 276.5. The gap is a whole circumference long,
   * so no second dash begins. 150 fills the ring exactly, -10 leaves it empty.
   */
  protected readonly fill = computed(() => {
    const share = Math.min(Math.max(this.value() ?? 0, 0), 100) / 100;
    return `${share * LENGTH} ${LENGTH}`;
  });
  /**
   * The percent style multiplies by 100, hence the division. 150 is still told as 150 percent, in
   * the notation of the active language.
   */
  protected readonly percent = computed(() =>
    numberFormatter(this.language(), { style: 'percent' }).format((this.value() ?? 0) / 100),
  );
}
