import { ChangeDetectionStrategy, Component, computed, effect, input, signal } from '@angular/core';
import { DateLike, toLocalDate } from '../../core/dates/date-format';
import { activeLanguage } from '../../core/text/active-language';

/** Keeps forms and long texts readable on a wide screen. */
@Component({
  selector: 'pxa-content-area',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<ng-content />',
  styles: `
    :host {
      display: block;
      max-width: 700px;
      margin-inline: auto;
    }
  `,
})
export class ContentAreaComponent {}

/** What a hub is about, at its top. */
@Component({
  selector: 'pxa-display-header',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<ng-content />',
  styles: `
    :host {
      display: block;
      padding: var(--orvo_sys_space_l) var(--orvo_sys_page_side);
    }
  `,
})
export class DisplayHeaderComponent {}

/** A day as a small square: its number above the short name of the weekday. */
@Component({
  selector: 'pxa-calendar-day',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2>{{ day()?.getDate() }}</h2>
    <p>{{ weekday() }}</p>
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      width: 3rem;
      height: 3rem;
    }
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_title);
    }
    p {
      margin: 0;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_caption);
    }
  `,
})
export class CalendarDayComponent {
  private readonly language = activeLanguage();

  readonly date = input<DateLike | null>();
  protected readonly day = computed(() => toLocalDate(this.date()));
  protected readonly weekday = computed(() => this.day()?.toLocaleDateString(this.language(), { weekday: 'short' }));
}

/** A track that fills from the left. A value below 0 says nothing and changes nothing. The page gives it an `aria-label`. */
@Component({
  selector: 'pxa-progress-bar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    role: 'progressbar',
    'aria-valuemin': '0',
    'aria-valuemax': '100',
    '[attr.aria-valuenow]': 'fill()',
  },
  template: `<div [style.transform]="'scaleX(' + fill() / 100 + ')'"></div>`,
  styles: `
    :host {
      display: block;
      overflow: hidden;
      height: 0.5rem;
      border-radius: var(--orvo_sys_radius_round);
      background: var(--orvo_sys_color_surface_sunken);
    }
    div {
      width: 100%;
      height: 100%;
      background: var(--orvo_sys_color_brand_onLight);
      transform-origin: left;
      transition: transform 0.35s ease-in-out;
    }
    @media (prefers-reduced-motion: reduce) {
      div {
        transition: none;
      }
    }
  `,
})
export class ProgressBarComponent {
  readonly percentComplete = input<number>();
  protected readonly fill = signal(0);

  constructor() {
    effect(() => {
      const percent = this.percentComplete() ?? -1;
      // a turn later, so that the empty bar has been drawn and the fill grows out of it
      if (percent >= 0) setTimeout(() => this.fill.set(Math.min(percent, 100)));
    });
  }
}
