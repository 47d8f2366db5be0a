/*
 * Draws a scale as a group of radio elements and offers it to Angular forms as one control. Its
 * value is the index of the chosen point after sorting by position, or null for no answer; it is
 * neither the id nor the position of the point. The form sets that index through writeValue, and a
 * tap, the space bar or Enter changes it through onClick, which also tells the form. The arrow
 * keys move the focus and leave the answer alone.
 */
import { ChangeDetectionStrategy, Component, computed, forwardRef, input, signal } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { InterpolationValues } from '../../performance/performance.model';
import { PerformancePipesModule } from '../../performance/performance.pipes';
import { RatingPoint } from '../shared/feedback-topic.model';

/**
 * How far each arrow key moves the focus. A key that isn't listed gives undefined, and pressKey
 * relies on no entry being 0.
 */
const STEPS: Readonly<Record<string, number>> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

/** A question that is answered by a point on a scale. A tap on the chosen point takes the answer back. */
@Component({
  selector: 'pxa-rating-question',
  imports: [PerformancePipesModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => RatingQuestionComponent), multi: true }],
  template: `
    <h3 [id]="'question-prompt' + questionNumber()">
      @if (questionNumber(); as number) {
        {{ number }}.
      }
      {{ prompt() | performanceInterpolation: interpolationValues() }}
    </h3>
    <div
      class="scale"
      role="radiogroup"
      [class.missing]="isMissing()"
      [attr.aria-invalid]="isMissing() || null"
      [attr.aria-labelledby]="'question-prompt' + questionNumber()"
    >
      @for (point of sortedPoints(); track point.id; let i = $index) {
        <div
          class="point"
          role="radio"
          [class.mid-point]="isMidPoint(i)"
          [tabindex]="i === 0 ? 0 : -1"
          [attr.aria-checked]="isSelected(i)"
          [attr.aria-disabled]="readOnly() || null"
          [attr.aria-labelledby]="labelId(i)"
          (click)="onClick(i)"
          (keydown)="pressKey($event, i)"
        >
          <span class="target"><span [class]="isSelected(i) ? 'selected' : 'not-selected'"></span></span>
          <span class="label" [id]="labelId(i)">{{
            point.label | performanceInterpolation: interpolationValues()
          }}</span>
        </div>
      }
    </div>
  `,
  styleUrl: '../shared/question.css',
  styles: `
    :host {
      display: block;
      container-type: inline-size;
    }
    /* its outer points stand in the middle of their part: the words below them need the room */
    .scale {
      display: flex;
      margin-inline: calc(-1 * var(--orvo_sys_space_m));
    }
    .point {
      position: relative;
      flex: 1 1 0;
      min-width: 0;
      border-radius: var(--orvo_sys_radius_s);
      text-align: center;
      cursor: pointer;
    }
    /* the line of the scale, from the middle of the first point to that of the last */
    .point + .point::before {
      position: absolute;
      inset-block-start: calc(var(--orvo_sys_touch_target) / 2 - 1px);
      inset-inline: -50% 50%;
      height: 2px;
      background: var(--orvo_sys_color_control_border);
      content: '';
    }
    .target {
      position: relative;
      z-index: 1;
      display: grid;
      place-items: center;
      height: var(--orvo_sys_touch_target);
    }
    .target span {
      box-sizing: border-box;
      width: 1.25rem;
      height: 1.25rem;
      border: 2px solid var(--orvo_sys_color_control_border);
      border-radius: 50%;
      background: var(--orvo_sys_color_surface);
    }
    .missing .target span {
      border-color: var(--orvo_sys_color_important);
    }
    .mid-point .target span {
      border-width: 3px;
    }
    .target .selected {
      width: 1.75rem;
      height: 1.75rem;
      border: 0.5rem solid var(--orvo_sys_color_focus);
    }
    .label {
      display: block;
      font: var(--orvo_sys_type_small);
      hyphens: auto;
      overflow-wrap: anywhere;
    }
    [aria-disabled] {
      cursor: default;
    }
    /* no room for all words side by side */
    @container (width < 22rem) {
      .scale {
        flex-direction: column;
      }
      .point {
        display: flex;
        flex: none;
        align-items: center;
        text-align: start;
      }
      .point + .point::before {
        content: none;
      }
      .target {
        flex: none;
        width: var(--orvo_sys_touch_target);
      }
    }
  `,
})
export class RatingQuestionComponent implements ControlValueAccessor {
  /**
   * May come in any order, but the ids have to differ, as the template tracks the points by them.
   */
  readonly points = input.required<readonly RatingPoint[]>();
  readonly prompt = input('');
  readonly questionNumber = input<number>();
  readonly interpolationValues = input<InterpolationValues>();
  readonly readOnly = input(false);
  readonly isMissing = input(false);

  /**
   * Sorts a copy, because sort works in place and would reorder the caller's array. Points at
   * positions 30, 10 and 20 come out as 10, 20 and 30, so the one at 10 has index 0.
   */
  protected readonly sortedPoints = computed(() =>
    [...this.points()].sort((one, other) => one.position - other.position),
  );
  /**
   * An index into sortedPoints. Null stands for no answer, since 0 is the first point.
   */
  private readonly selectedIndex = signal<number | null>(null);
  private tellControl: (value: number | null) => void = () => undefined;

  writeValue(value: number | null | undefined): void {
    // Null takes the answer away, while undefined leaves it. The form isn't told, as the value
    // came from there. An index beyond the scale is kept but marks no point.
    if (value !== undefined) this.selectedIndex.set(value);
  }
  registerOnChange(tellControl: (value: number | null) => void): void {
    this.tellControl = tellControl;
  }
  registerOnTouched(): void {
    // nothing here depends on it
  }

  protected isSelected(index: number): boolean {
    // The strict comparison matters: with null as the answer, point 0 must not count as chosen.
    return index === this.selectedIndex();
  }
  /** An even scale has none. */
  protected isMidPoint(index: number): boolean {
    // Five points give (5 - 1) / 2 = 2, the third one. Four give 1.5, which no index equals.
    return index === (this.sortedPoints().length - 1) / 2;
  }
  protected labelId(index: number): string {
    // Ties each radio element to the words below it. Index 1 of question 3 gives question3label1,
    // and without a number it is questionlabel1.
    return `question${this.questionNumber() ?? ''}label${index}`;
  }

  protected onClick(index: number): void {
    // Stops taps and keys alike, as pressKey answers through this method. The focus can still be
    // moved on a read-only scale.
    if (this.readOnly()) return;
    // With 2 chosen, a tap on 2 gives null and a tap on 3 gives 3.
    this.selectedIndex.update((selected) => (selected === index ? null : index));
    // Read after the update, so the form also hears of an answer that was taken back, as null.
    this.tellControl(this.selectedIndex());
  }

  /** The tab key leads to the first point only. */
  protected pressKey(event: KeyboardEvent, index: number): void {
    const step = STEPS[event.key];
    // Other keys, Tab among them, keep what the browser does with them.
    if (!step && event.key !== ' ' && event.key !== 'Enter') return;
    // Keeps the arrows and the space bar from scrolling the page.
    event.preventDefault();
    // A key held down sends the event again and again, and each one would set the answer and take
    // it back in turn.
    if (!step) return event.repeat ? undefined : this.onClick(index);
    // Finds the points by their class among the children of the scale, in the order in which they
    // are drawn. Renaming the class in the template would break the arrow keys.
    const points = (event.currentTarget as HTMLElement).parentElement?.querySelectorAll<HTMLElement>('.point') ?? [];
    // Wraps around at both ends. With five points, a step on from index 4 gives 10 % 5 = 0, and a
    // step back from 0 gives 4 % 5 = 4. The length is added because -1 % 5 is -1 in JavaScript.
    points[(index + step + points.length) % points.length]?.focus();
  }
}
