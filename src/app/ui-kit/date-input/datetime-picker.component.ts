import { ChangeDetectionStrategy, Component, computed, forwardRef, inject, input, output, signal } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { parseDay } from '../../core/dates/calendar-day';
import { parseClock } from '../../core/dates/clock-time';
import { formatKeepingOffset } from '../../core/dates/date-pattern';
import { instantAt, now, parseInstant, toOffsetText } from '../../core/dates/instant';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { FormItemComponent } from '../forms/form-item.component';
import { RequiredMarkComponent } from '../forms/required-mark.component';
import type { TIME_CHOSEN } from './datetime-sheet.component';
import { dayPeriod, formatTime } from '../../core/dates/date-format';
import { activeLanguage } from '../../core/text/active-language';

const flag = (value: boolean | string | null | undefined): boolean =>
  value === '' || value === true || value === 'true';

/**
 * A field for a moment, shown and chosen as a time of day or as a date. Its control holds ISO 8601 text whose written
 * hour is the one that a clock in `displayTimezone` shows, "2024-03-18T09:30:00-04:00", or null.
 */
@Component({
  selector: 'pxa-datetime-picker',
  imports: [OrvoIcon, RequiredMarkComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => DatetimePickerComponent), multi: true }],
  template: `
    <span class="label" [id]="fieldId + '-label'"
      >{{ label() }}
      @if (required()) {
        <pxa-required-mark />
      }
    </span>
    <div class="box">
      <button
        type="button"
        aria-haspopup="dialog"
        [id]="fieldId"
        [disabled]="isDisabled()"
        [attr.aria-labelledby]="fieldId + '-label ' + fieldId"
        [attr.aria-describedby]="item?.description()"
        (click)="open()"
      >
        @if (shown(); as text) {
          <span class="text date">{{ text }}</span>
        } @else {
          <span class="placeholder">{{ placeholder() }}</span>
        }
        @if (!hideIcon()) {
          <orvo-icon aria-hidden="true" [name]="presentation() === 'time' ? 'time-outline' : 'calendar-outline'" />
        }
      </button>
      @if (canClear() && !hideIcon() && value() && !isDisabled()) {
        <button type="button" class="clear" [attr.aria-label]="'mobile.common.clear' | transloco" (click)="take(null)">
          <orvo-icon name="close-sharp" aria-hidden="true" />
        </button>
      }
    </div>
  `,
  styleUrl: '../forms/field.css',
})
export class DatetimePickerComponent implements ControlValueAccessor {
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);
  protected readonly item = inject(FormItemComponent, { optional: true });

  readonly label = input<string | null>();
  /** Hours are shown as the language writes them, unless this says otherwise. */
  readonly displayFormat = input<string>();
  readonly displayTimezone = input<string | null>();
  readonly presentation = input<'time' | 'date'>('time');
  readonly preferWheel = input(false, { transform: flag });
  readonly placeholder = input<string | null>();
  readonly hideIcon = input(false, { transform: flag });
  readonly required = input(false, { transform: flag });
  readonly disabled = input(false, { transform: flag });
  readonly canClear = input(false, { transform: flag });
  readonly min = input<string | null>();
  readonly max = input<string | null>();
  readonly minuteValues = input<string | readonly number[]>();
  /** Each new value that the user has chosen or taken away. */
  readonly ionChange = output<string | null>();

  protected readonly fieldId = `pxa-datetime-${crypto.randomUUID()}`;
  protected readonly value = signal<string | null>(null);
  private readonly isControlDisabled = signal(false);
  protected readonly isDisabled = computed(() => this.disabled() || this.isControlDisabled());
  private readonly language = activeLanguage();
  private readonly has24Hours = computed(() => formatTime('13:00', this.language()).includes('13'));
  private readonly written = computed(() => this.inZone(this.value()));
  protected readonly shown = computed(() => {
    const text = this.written();
    if (!text) return '';
    const [format, language, time] = [this.displayFormat(), this.language(), parseClock(text)];
    if (!format || !time) return formatTime(time, language);
    // "AM" or "a.m.", as on the pages
    return format.endsWith(' a')
      ? `${formatKeepingOffset(text, format.slice(0, -2))} ${dayPeriod(time, language)}`
      : formatKeepingOffset(text, format);
  });

  private tellControl: (value: string | null) => void = () => undefined;
  protected touched: () => void = () => undefined;

  writeValue(value: string | Date | null | undefined): void {
    this.value.set(value ? (value instanceof Date ? value.toISOString() : value) : null);
  }
  registerOnChange(tellControl: (value: string | null) => void): void {
    this.tellControl = tellControl;
  }
  registerOnTouched(touched: () => void): void {
    this.touched = touched;
  }
  setDisabledState(isDisabled: boolean): void {
    this.isControlDisabled.set(isDisabled);
  }

  protected open(): void {
    if (this.isDisabled()) return;
    const chosen: typeof TIME_CHOSEN = 'chosen';
    // the wheels know no zones: they turn the hour as it is written
    const wall = (value: string | null | undefined) => this.inZone(value)?.slice(0, 19);
    const held = wall(this.value());
    const componentProps = {
      sheetTitle: this.label() ?? '',
      value: held ?? this.beginning(),
      min: wall(this.min()),
      max: wall(this.max()),
      presentation: this.presentation(),
      preferWheel: this.preferWheel(),
      hourCycle: (this.displayFormat()?.includes('H') ?? this.has24Hours()) ? 'h23' : 'h12',
      minuteValues: this.minuteValues(),
    };
    void this.overlays.open(async () => {
      const { DatetimeSheetComponent } = await import('./datetime-sheet.component');
      const modal = await this.modals.create({
        component: DatetimeSheetComponent,
        componentProps,
        cssClass: 'lum-form',
      });
      void modal.onDidDismiss<string>().then(({ data, role }) => {
        // confirmed as it was: an hour that the clock shows twice in autumn stays the one that it is
        if (role === chosen && data && data !== held) this.take(this.fromWall(data));
        this.touched();
      });
      return modal;
    });
  }

  protected take(value: string | null): void {
    if (value === this.value()) return;
    this.value.set(value);
    this.tellControl(value);
    this.ionChange.emit(value);
  }

  private get zone(): string | undefined {
    const zone = this.displayTimezone();
    return zone?.toLowerCase() === 'utc' ? 'UTC' : (zone ?? undefined);
  }

  /** Now, as the wheels can show it: what stands there is what "Done" takes. */
  private beginning(): string {
    // times that hang on no zone are written as those of UTC: there it is what the device's own clock shows
    const text = toOffsetText(now(), this.zone === 'UTC' ? undefined : this.zone);
    const minute = Number(text.slice(14, 16));
    const offered = String(this.minuteValues() ?? minute)
      .split(',')
      .map(Number);
    const shown = offered.filter((one) => one <= minute).at(-1) ?? offered[0];
    return `${text.slice(0, 14)}${String(shown).padStart(2, '0')}:00`;
  }

  private inZone(value: string | null | undefined): string | null {
    const instant = parseInstant(value);
    return instant && toOffsetText(instant, this.zone);
  }

  private fromWall(wall: string): string {
    const [day, time] = [parseDay(wall.slice(0, 10)), parseClock(wall.slice(11, 19))];
    return day && time ? toOffsetText(instantAt(day, time, this.zone), this.zone) : (this.value() ?? '');
  }
}
