import { ChangeDetectionStrategy, Component, DestroyRef, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslocoPipe } from '@jsverse/transloco';
import { from } from 'rxjs';
import { DateLike, formatDate, toLocalDate } from '../../../../core/dates/date-format';
import { activeLanguage } from '../../../../core/text/active-language';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { DeviceInformation } from '../../../../platform';
import { OrvoIcon } from '../../../../../ds/orvo-icon';
import { WEEKDAY_KEYS } from '../../shared/domain/weekdays';
import { WfmDateBarHelper } from './wfm-date-bar-helper';

/** As long as the list takes to scroll to the day that was tapped. */
const FOCUS_LOCK = 500;

interface DateRange {
  readonly start?: DateLike | null;
  readonly end?: DateLike | null;
}

/** The days of a schedule's week between two arrows. The one that the list below has in view is marked. */
@Component({
  selector: 'wfm-team-schedule-date-bar',
  imports: [IonButton, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (dates(); as days) {
      <div class="bar" data-automation="date-bar-component">
        <ion-button
          fill="clear"
          data-automation="date-range-back-button"
          [disabled]="disablePreviousArrow()"
          [attr.aria-label]="'mobile.common.previousPeriod' | transloco"
          (click)="back()"
        >
          <orvo-icon slot="icon-only" name="chevron-back" aria-hidden="true" />
        </ion-button>
        @for (day of days; track day.getTime(); let at = $index) {
          <button
            type="button"
            data-automation="date-bar-date"
            [class.focused]="isFocused(at)"
            [attr.aria-current]="isFocused(at) ? 'date' : null"
            (click)="setNewFocus(at)"
          >
            <span class="spoken">{{ nameOf(day) }}</span>
            <span aria-hidden="true">{{ weekdayOf(day) }}</span>
            <span class="number" aria-hidden="true">{{ day.getDate() }}</span>
          </button>
        }
        <ion-button
          fill="clear"
          data-automation="date-range-forward-button"
          [disabled]="disableNextArrow()"
          [attr.aria-label]="'mobile.common.nextPeriod' | transloco"
          (click)="forward()"
        >
          <orvo-icon slot="icon-only" name="chevron-forward" aria-hidden="true" />
        </ion-button>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      background: var(--orvo_sys_color_surface);
    }
    .bar {
      display: flex;
      align-items: center;
      justify-content: space-between;
      max-width: 46rem;
      margin-inline: auto;
      padding-block: var(--orvo_sys_space_xs);
    }
    ion-button {
      flex: none;
      margin: 0;
      --padding-start: 0;
      --padding-end: 0;
      min-width: 40px;
      min-height: var(--orvo_sys_touch_target);
    }
    button {
      position: relative;
      display: flex;
      flex: 1 1 0;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      min-width: 0;
      max-width: 3.5rem;
      min-height: var(--orvo_sys_touch_target);
      padding: 0;
      border: 0;
      border-radius: var(--orvo_sys_radius_m);
      background: none;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
      /* seven of them stand side by side, also with large letters */
      font-size: min(0.875rem, 4vw);
      line-height: 1.4;
      cursor: pointer;
    }
    .number {
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
      font: var(--orvo_sys_type_row);
      font-size: min(1rem, 4.5vw);
      line-height: 1.5;
      font-variant-numeric: tabular-nums;
    }
    .focused {
      background: var(--orvo_sys_color_brand_onLight);
    }
    .focused,
    .focused .number {
      color: var(--orvo_sys_color_text_highEmphasis_onDark);
    }
    @media (forced-colors: active) {
      .focused {
        outline: 2px solid;
      }
    }
  `,
})
export class WfmTeamScheduleDateBarComponent {
  private readonly helper = inject(WfmDateBarHelper);
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  readonly dateRange = input<DateRange | null>();
  readonly disablePreviousArrow = input(false);
  readonly disableNextArrow = input(false);
  readonly moveBack = output();
  readonly moveForward = output();

  protected readonly dates = computed(() => generateDateRange(this.dateRange()));
  private readonly device = toSignal(from(inject(DeviceInformation).details()));
  private readonly scheduleDays = toSignal(this.helper.getCurrentTeamScheduleDays());
  private readonly focus = signal<number | null>(null);
  /** The list passes other days on its way to the one that was tapped. */
  private tempDisableFocusUpdate = false;
  private lock?: ReturnType<typeof setTimeout>;

  constructor() {
    this.helper
      .getDateBarFocus()
      .pipe(takeUntilDestroyed())
      .subscribe((focus) => {
        if (!this.tempDisableFocusUpdate) this.focus.set(focus);
      });
    inject(DestroyRef).onDestroy(() => clearTimeout(this.lock));
  }

  protected back(): void {
    this.moveBack.emit();
  }
  protected forward(): void {
    this.moveForward.emit();
  }

  protected setNewFocus(index: number): void {
    if (this.tempDisableFocusUpdate) return;
    this.tempDisableFocusUpdate = true;
    this.lock = setTimeout(() => (this.tempDisableFocusUpdate = false), FOCUS_LOCK);
    this.focus.set(index);
    this.helper.loadWfmTeamScheduleDateBarFocusUpdate(index);
  }

  protected isFocused(index: number): boolean {
    return !!this.scheduleDays() && this.focus() === index;
  }
  /** Phones have room for one letter. */
  protected weekdayOf(day: Date): string {
    const name = this.texts.translate(WEEKDAY_KEYS[day.getDay()] ?? '');
    return name.slice(0, this.device()?.isTablet ? 3 : 1);
  }
  protected nameOf(day: Date): string {
    return formatDate(day, this.language(), 'EEEE, MMMM d, y');
  }
}

/** Null without a range; no days when it ends before it begins. */
function generateDateRange(range: DateRange | null | undefined): readonly Date[] | null {
  const [start, end] = [toLocalDate(range?.start), toLocalDate(range?.end)];
  if (!start || !end) return null;
  const dates: Date[] = [];
  for (const day = new Date(start); day <= end; day.setDate(day.getDate() + 1)) dates.push(new Date(day));
  return dates;
}
