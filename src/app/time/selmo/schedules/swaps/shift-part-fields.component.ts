/*
 * Shows one shift as a row that opens its details, with two pickers for the part to be swapped. A
 * picked time goes through timeChange, where changeTime works out its day and any error, and the
 * new part is written to the model so that the parent gets it. The parent owns the part; this
 * component derives the row and the limits from the shift.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, model } from '@angular/core';
import { Store } from '@ngrx/store';
import { parseClock } from '../../../../core/dates/clock-time';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { selectSelmoUserLocale } from '../../context/selmo-context.state';
import { SELMO_DATE_TIME_FORMATS } from '../../shared/selmo-texts';
import { openShiftDetails } from '../open-shift-details';
import { SelmoShift } from '../selmo-schedule.model';
import { wallDayOf } from '../selmo-shift';
import { SHIFT_SIDES, ShiftPart, ShiftSide, changeTime, isWrong, swapTimeOf, wholeShift } from './shift-part';
import { SelmoShiftSummaryComponent } from './shift-summary.component';

/** A shift, and from when until when it is swapped. */
@Component({
  selector: 'selmo-shift-part-fields',
  imports: [SelmoShiftSummaryComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul pxaRows>
      <li>
        <button pxaRow type="button" aria-haspopup="dialog" (click)="showDetails()">
          {{ day() | pxaDate: 'EEE, MMM d, y' }}
          <selmo-shift-summary rowLine [shift]="shift()" [part]="shownPart()" />
        </button>
      </li>
      @if (part(); as part) {
        <li>
          <div class="times">
            @for (side of sides; track side) {
              <div>
                <pxa-datetime-picker
                  hideIcon
                  displayTimezone="UTC"
                  [label]="labels[side] | transloco"
                  [displayFormat]="format()"
                  [ngModel]="swapTimeOf(part)[side] + 'Z'"
                  (ionChange)="timeChange(side, $event)"
                />
                <div aria-live="polite">
                  @if (part[side].error; as error) {
                    <orvo-assistive-message type="error">{{ error | transloco }}</orvo-assistive-message>
                  }
                </div>
              </div>
            }
          </div>
        </li>
      }
    </ul>
  `,
  styles: `
    .times {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: var(--orvo_sys_space_m);
      padding: var(--orvo_sys_space_s) var(--orvo_sys_space_l) var(--orvo_sys_space_l);
    }
  `,
})
export class SelmoShiftPartFieldsComponent {
  private readonly overlays = inject(OverlayOpener);
  private readonly locale = inject(Store).selectSignal(selectSelmoUserLocale);

  readonly shift = input.required<SelmoShift>();
  /** Null for a shift that nobody can swap. */
  readonly part = model.required<ShiftPart | null>();
  /** What the row itself tells: what is swapped, in place of the shift's own times. */
  readonly showsPart = input(false);

  protected readonly sides = SHIFT_SIDES;
  /**
   * The template adds "Z" to this wall time and shows it in UTC, so 09:00 reads as 09:00 whatever
   * the time zone of the device.
   */
  protected readonly swapTimeOf = swapTimeOf;
  protected readonly labels: Readonly<Record<ShiftSide, string>> = {
    start: 'mobile.selmo.schedule.startTime',
    end: 'mobile.selmo.schedule.endTime',
  };
  /**
   * The date of the row stays the shift's work day, even if the swapped part begins after
   * midnight.
   */
  protected readonly day = computed(() => wallDayOf(this.shift().workDate));
  /**
   * Null makes the summary fall back to the shift's own times. That happens without a part, when
   * the parent doesn't ask for it, and while either time has an error, so a wrong range doesn't
   * appear in the row.
   */
  protected readonly shownPart = computed(() => {
    const part = this.part();
    return part && this.showsPart() && !isWrong(part) ? swapTimeOf(part) : null;
  });
  /**
   * Only an explicit false gives the 24-hour format; a locale that isn't loaded, or doesn't say,
   * gives AM and PM.
   */
  protected readonly format = computed(() =>
    this.locale()?.time12h === false ? SELMO_DATE_TIME_FORMATS.MILITARY_TIME : SELMO_DATE_TIME_FORMATS.AM_PM,
  );

  protected timeChange(side: ShiftSide, value: string | null): void {
    // The limits come from the shift and not from the current part, so a time that was narrowed
    // can be widened again.
    const [whole, part, time] = [wholeShift(this.shift()), this.part(), parseClock(value)];
    // Nothing changes if the value can't be parsed or the shift can't be swapped. Example: for a
    // shift from May 1, 22:00 to May 2, 06:00, a start of 01:00 lies too early on May 1, so
    // changeTime tries the next day and stores May 2, 01:00.
    if (whole && part && time) this.part.set(changeTime(whole, part, side, time));
  }

  protected showDetails(): void {
    void openShiftDetails(this.overlays, this.shift());
  }
}
