import { ChangeDetectionStrategy, Component, booleanAttribute, forwardRef, input, signal } from '@angular/core';
import { ControlValueAccessor, FormControl, NG_VALUE_ACCESSOR, ReactiveFormsModule } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { CalendarDay } from '../../core/dates/time-kinds';
import { DateLike, toDayText } from './date-field';
import { DateInputComponent } from './date-input.component';

export interface DayRange {
  readonly startDate: CalendarDay | null;
  readonly endDate: CalendarDay | null;
}

/** First and last day, side by side where there is room. The control holds both: `{ startDate, endDate }`. */
@Component({
  selector: 'pxa-date-range-input',
  imports: [DateInputComponent, ReactiveFormsModule, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => DateRangeInputComponent), multi: true }],
  host: { '(focusout)': 'touched()' },
  template: `
    <pxa-date-input
      data-automation="range-start"
      [formControl]="start"
      [label]="startLabel() || ('pellix.StartDate' | transloco)"
      [format]="format()"
      [required]="required()"
      [canBackwardsSelected]="canBackwardsSelected()"
      [pickableStartDate]="pickableStartDate()"
      [pickableEndDate]="pickableEndDate()"
      (dateChange)="takeStart($event)"
    />
    <pxa-date-input
      data-automation="range-end"
      defaultToPickableStartDate
      [formControl]="end"
      [label]="endLabel() || ('pellix.EndDate' | transloco)"
      [format]="format()"
      [required]="required()"
      [canBackwardsSelected]="canBackwardsSelected()"
      [pickableStartDate]="firstDay() ?? pickableStartDate()"
      [pickableEndDate]="pickableEndDate()"
      (dateChange)="takeEnd()"
    />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--orvo_sys_space_l);
    }
    /* the control of both days is this one */
    :host(.ng-invalid.ng-dirty) {
      --field-edge: var(--orvo_sys_color_important);
    }
    pxa-date-input {
      flex: 1 1 9rem;
    }
  `,
})
export class DateRangeInputComponent implements ControlValueAccessor {
  readonly format = input<string>();
  readonly startLabel = input<string | null>();
  readonly endLabel = input<string | null>();
  readonly required = input(false, { transform: booleanAttribute });
  readonly canBackwardsSelected = input<boolean | null>();
  readonly pickableStartDate = input<DateLike>();
  readonly pickableEndDate = input<DateLike>();

  protected readonly start = new FormControl<CalendarDay | null>(null);
  protected readonly end = new FormControl<CalendarDay | null>(null);
  protected readonly firstDay = signal<CalendarDay | null>(null);
  /** The last day by itself, also while the first one is moved behind it; none where one day is the range. */
  private ownLastDay: CalendarDay | null = null;
  private tellControl: (value: DayRange) => void = () => undefined;
  protected touched: () => void = () => undefined;

  writeValue(value: { readonly startDate?: DateLike; readonly endDate?: DateLike } | null | undefined): void {
    this.start.setValue(toDayText(value?.startDate));
    this.end.setValue(toDayText(value?.endDate));
    this.firstDay.set(this.start.value);
    this.keepLastDay();
  }
  registerOnChange(tellControl: (value: DayRange) => void): void {
    this.tellControl = tellControl;
  }
  registerOnTouched(touched: () => void): void {
    this.touched = touched;
  }
  setDisabledState(isDisabled: boolean): void {
    for (const control of [this.start, this.end]) {
      if (isDisabled) control.disable();
      else control.enable();
    }
  }

  /** One day is the usual range, and stays one; a last day that now lies before the first waits until it can be one again. */
  protected takeStart(day: CalendarDay | null): void {
    const own = this.ownLastDay;
    if (day) this.end.setValue(own && own >= day ? own : day);
    this.firstDay.set(day);
    this.tell();
  }
  protected takeEnd(): void {
    this.keepLastDay();
    this.tell();
  }

  private keepLastDay(): void {
    this.ownLastDay = this.end.value === this.start.value ? null : this.end.value;
  }
  private tell(): void {
    this.tellControl({ startDate: this.start.value, endDate: this.end.value });
  }
}
