import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** What the clock shows, the day, and below them what can be done now. */
@Component({
  selector: 'pxa-clock-face',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (time()) {
      <p class="time" data-automation="clock">
        {{ time() }}<small> {{ period() }}</small>
      </p>
      <p class="date">{{ date() }}</p>
    }
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      padding: var(--orvo_sys_space_xl) var(--orvo_sys_space_l) var(--orvo_sys_space_m);
      text-align: center;
    }
    p {
      margin: 0 0 var(--orvo_sys_space_s);
    }
    .time {
      margin: 0;
      /* with its half of the day in one line, also with large letters */
      font-size: min(3.5rem, 20vw);
      font-weight: 300;
      font-variant-numeric: tabular-nums;
      line-height: 1.1;
    }
    small {
      font-size: 1.25rem;
    }
    .date {
      margin-bottom: var(--orvo_sys_space_l);
    }
    .date::first-letter {
      text-transform: uppercase;
    }
    :host ::ng-deep ion-button {
      width: 100%;
      max-width: 24rem;
    }
  `,
})
export class ClockFaceComponent {
  /** "9:30": nothing is shown before it is known. */
  readonly time = input<string | null>();
  /** Which half of the day it is, on a clock of twelve hours. */
  readonly period = input<string | null>();
  readonly date = input<string | null>();
}
