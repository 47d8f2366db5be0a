/*
 * Draws the label of one slice as SVG parts inside the drawing of its parent. Slice, radius and
 * chart position go through placeLabel, and its single result places both the line and the text,
 * so the line ends where the text stands. A name that is cut in the text remains complete in the
 * title.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { Slice, placeLabel } from './pie-geometry';

const LONGEST_NAME = 16;

/**
 * A name of 16 characters stays whole; one of 17 loses its last and gets an ellipsis. The pie
 * chart measures its labels with this function too, so a change here also changes its letter size
 * and radius.
 */
export const trimmedName = (name: string): string =>
  name.length > LONGEST_NAME ? `${name.slice(0, LONGEST_NAME)}…` : name;

/** The label beside one slice: its name below its amount, joined to the slice by a thin line. */
@Component({
  // an attribute, since only SVG elements are drawn inside a drawing
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'g[pxa-charts-pie-label]',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg:title>{{ slice().item.name }}</svg:title>
    <svg:path class="line" [attr.d]="place().line" [attr.stroke]="color()" />
    <svg:g class="text" [style.transform]="'translate(' + place().x + 'px,' + place().y + 'px)'">
      <svg:text class="sub-label" dy="-0.35em" [attr.text-anchor]="place().anchor">{{ subLabel() }}</svg:text>
      <svg:text dy="0.95em" [attr.text-anchor]="place().anchor">{{ trimmedName(slice().item.name) }}</svg:text>
    </svg:g>
  `,
  styles: `
    .line {
      fill: none;
      stroke-width: 1;
    }
    .text {
      transition: transform 0.75s;
    }
    text {
      fill: currentColor;
    }
    .sub-label {
      fill-opacity: 0.8;
      font-weight: 600;
    }
    @media (prefers-reduced-motion: reduce) {
      .text {
        transition: none;
      }
    }
  `,
})
export class PieLabelComponent {
  readonly slice = input.required<Slice>();
  /**
   * As labelPositions returns it; placeLabel pulls the horizontal part in, from 1.5 radii to 1.2.
   */
  readonly position = input.required<readonly [number, number]>();
  /**
   * Must be the radius the slice and the position were computed with, or the line starts off the
   * ring's edge.
   */
  readonly radius = input.required<number>();
  readonly color = input('');
  readonly subLabel = input('');

  protected readonly place = computed(() => placeLabel(this.slice(), this.radius(), this.position()));
  protected readonly trimmedName = trimmedName;
}
