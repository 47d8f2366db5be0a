import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { DateLike, toLocalDate } from '../../core/dates/calendar-date';
import { DatePipe } from '../pipes/date.pipes';

/** The leaf of a calendar at the edge of a row: the day of the month over the day of the week. */
@Component({
  selector: 'pxa-calendar-day',
  imports: [DatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h3>{{ day() }}</h3>
    <p>{{ date() | pxaDate: 'EEE' }}</p>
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
      text-align: center;
    }
    h3,
    p {
      margin: 0;
    }
    h3 {
      font: var(--orvo_sys_type_title);
    }
    p {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_caption);
    }
  `,
})
export class CalendarDayComponent {
  readonly date = input<DateLike | null>();
  protected readonly day = computed(() => toLocalDate(this.date())?.getDate());
}
