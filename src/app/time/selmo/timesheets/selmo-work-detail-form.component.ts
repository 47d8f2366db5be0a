import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { merge, take } from 'rxjs';
import { formChange } from '../../../core/changes/form-change';
import { addDays } from '../../../core/dates/calendar-day';
import { toLocalText, turnClock } from '../../../core/dates/clock-time';
import { dayAt, parseInstant, toMillis, today } from '../../../core/dates/instant';
import { CalendarDay, ClockTime } from '../../../core/dates/time-kinds';
import { FieldMessages } from '../../../ui-kit/forms/field-messages';
import { FormMessages } from '../../../ui-kit/forms/nested-form.directive';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { selectSelmoUserLocale } from '../context/selmo-context.state';
import { SelmoFormPermissionService } from '../context/selmo-form-permission.service';
import { SelmoForm, SelmoFormPermissions } from '../foundation/selmo-records';
import { SelmoIfDirective } from '../shared/selmo-if.directive';
import { SELMO_DATE_TIME_FORMATS } from '../shared/selmo-texts';
import { MINUTES_LABEL, SelmoDurationFieldsComponent } from './selmo-duration-fields.component';
import { SelmoLaborFieldsComponent, laborControls, laborOf, lockSeenFields } from './selmo-labor-fields.component';
import { elementOf, labelOf } from './selmo-timesheet-rights';
import { workDayOf } from './selmo-timesheet-status';
import { SelmoWorkDetail, SelmoWorkSummary } from './selmo-timesheet.model';
import { SelmoTimesheetActions } from './selmo-timesheets.state';
import { minutesFromTo, needsOther, pickedTime, wallMillis, wallSpan } from './selmo-wall-time';

const DAY = 24 * 60;
const SMALL_STEP = 6 * 60 * 60_000;
const MAX_RATE = 999_999_999.99;
const MAX_HOURS = { ofPeriod: 36, ofQuantity: 9999 };

const minuteOf = (value: string | null | undefined) => (pickedTime(value)?.slice(0, 5) ?? null) as ClockTime | null;

/** A period of work, or a premium: a quantity and a rate without times. */
@Component({
  selector: 'pxa-selmo-work-detail',
  imports: [SelmoDurationFieldsComponent, SelmoIfDirective, SelmoLaborFieldsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form [title]="getTitle() | transloco" [saving]="change.isSaving()">
      <form nestedForm [formGroup]="form" [messages]="messages()" (ngSubmit)="submitRequest()">
        @if (mode() === 'WorkDetails') {
          <pxa-form-row>
            @for (name of times; track name) {
              <pxa-form-item *selmoIf="[sheet, element(name), 'isActOrView']" [wrapInItem]="false">
                <pxa-datetime-picker
                  hideIcon
                  displayTimezone="UTC"
                  [formControlName]="name"
                  [required]="isPeriod()"
                  [label]="label(name) | transloco"
                  [displayFormat]="time12h() ? formats.AM_PM : formats.MILITARY_TIME"
                />
              </pxa-form-item>
            }
          </pxa-form-row>
        }
        <selmo-duration-fields [form]="form" [type]="mode()" [controls]="durationFields" />
        <pxa-form-row *selmoIf="[sheet, element('rate'), 'isActOrView']">
          <pxa-form-item [wrapInItem]="false">
            <pxa-decimal-input formControlName="rate" digitsInfo="1.2-2" [label]="label('rate') | transloco" />
          </pxa-form-item>
        </pxa-form-row>
        <selmo-labor-fields [form]="form" [type]="mode()" [workSummary]="workSummary()" [entry]="detail()" />
      </form>
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class SelmoWorkDetailFormComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly permissions = inject(SelmoFormPermissionService);
  private readonly say = inject(FieldMessages);

  readonly workSummary = input.required<SelmoWorkSummary>();
  readonly detail = input<SelmoWorkDetail>();
  readonly mode = input.required<'WorkDetails' | 'Premiums'>();

  protected readonly change = formChange();
  protected readonly sheet = SelmoForm.TIMESHEET;
  protected readonly times = ['startTime', 'endTime'] as const;
  protected readonly formats = SELMO_DATE_TIME_FORMATS;
  protected readonly durationFields = ['hours', 'minutes'] as const;
  protected readonly time12h = computed(() => this.store.selectSignal(selectSelmoUserLocale)()?.time12h !== false);
  /** An absence may have been entered without times: nobody has to invent some to change the rest of it. */
  protected readonly isPeriod = computed(() => {
    const detail = this.detail();
    return !detail || !!detail.startTime || !!detail.endTime;
  });
  /** What the line says itself: with a break, its end is later than its duration tells. */
  private readonly own = computed(() => {
    const detail = this.detail();
    return { start: minuteOf(detail?.startTime), end: minuteOf(detail?.endTime), minutes: detail?.minutes ?? null };
  });
  protected form = new FormGroup<Record<string, FormControl>>({});
  protected readonly messages = computed((): FormMessages => {
    const about = (name: string) => this.say.of(this.label(name), 'min', 'max');
    return {
      startTime: about('startTime'),
      endTime: about('endTime'),
      hours: about('hours'),
      minutes: this.say.of(MINUTES_LABEL, 'min', 'max'),
      rate: about('rate'),
    };
  });

  protected readonly element = (field: string): string => elementOf(this.mode(), field);
  protected readonly label = (field: string): string => labelOf(this.element(field));

  ngOnInit(): void {
    const detail = this.detail();
    const { min, max, required } = Validators;
    this.form = new FormGroup<Record<string, FormControl>>({
      ...(this.mode() === 'WorkDetails' && {
        startTime: new FormControl(detail?.startTime ?? null, this.isPeriod() ? required : needsOther('endTime')),
        endTime: new FormControl(detail?.endTime ?? null, this.isPeriod() ? required : needsOther('startTime')),
      }),
      hours: new FormControl(detail ? Math.floor(detail.minutes / 60) : null, [
        required,
        min(0),
        max(MAX_HOURS.ofQuantity),
      ]),
      minutes: new FormControl(detail ? detail.minutes % 60 : null, [required, min(0), max(59)]),
      rate: new FormControl(detail?.rate ?? null, [min(0), max(MAX_RATE)]),
      ...laborControls(detail),
    });
    this.permissions
      .getAccessibleElementsForForm(SelmoForm.TIMESHEET)
      .pipe(take(1))
      .subscribe((rights) => this.followRights(rights));
    this.initHourHandlers();
  }

  protected getTitle(): string {
    const kind = this.mode() === 'WorkDetails' ? 'work_details' : 'premiums';
    return `selmo.mob_${this.detail() ? 'edit' : 'add'}_${kind}`;
  }

  protected submitRequest(): void {
    if (this.form.invalid) return;
    const values = this.form.getRawValue() as Readonly<Record<string, unknown>>;
    const { hours, minutes } = this.duration();
    const detail = this.detail();
    const isPeriod = this.mode() === 'WorkDetails';
    const payload = {
      before: detail ?? null,
      detail: {
        ...(detail && { id: detail.id }),
        workSummaryId: detail?.workSummaryId ?? this.workSummary().id,
        workType: isPeriod ? ('D' as const) : ('P' as const),
        ...(hours !== null && { minutes: hours * 60 + (minutes ?? 0) }),
        ...(isPeriod && this.period()),
        rate: typeof values['rate'] === 'number' ? values['rate'] : null,
        ...laborOf(values),
      },
    };
    this.change.dispatch(SelmoTimesheetActions.saveSelmoWorkDetail({ payload }));
  }

  private followRights(rights: SelmoFormPermissions): void {
    // a period lasts no longer than a shift may; without times it is a quantity
    if (this.element('startTime') in rights && this.mode() === 'WorkDetails') {
      this.form.get('hours')?.addValidators(Validators.max(MAX_HOURS.ofPeriod));
      this.form.get('hours')?.updateValueAndValidity({ emitEvent: false });
    }
    const controls = { startTime: ['startTime'], endTime: ['endTime'], hours: ['hours', 'minutes'], rate: ['rate'] };
    lockSeenFields(this.form, this.mode(), controls, rights);
  }

  private initHourHandlers(): void {
    const { startTime, endTime, hours, minutes } = this.form.controls;
    if (startTime && endTime) {
      merge(startTime.valueChanges, endTime.valueChanges).subscribe(() => {
        this.dateHandler();
        for (const time of [startTime, endTime]) time.updateValueAndValidity({ emitEvent: false });
      });
      minutes?.valueChanges.subscribe(() => this.hourHandler());
    }
    hours?.valueChanges.subscribe(() => this.hourHandler());
  }

  /** The duration follows the times. */
  private dateHandler(): void {
    const { start, end } = this.picked();
    if (!start || !end) return;
    const own = this.own();
    const total = (start === own.start && end === own.end ? own.minutes : null) ?? minutesFromTo(start, end);
    const { hours, minutes } = this.duration();
    // a day more than the clock shows is the user's own doing
    if (hours !== null && minutes !== null && (hours * 60 + minutes) % DAY === total) return;
    this.form.get('hours')?.setValue(Math.floor(total / 60), { emitEvent: false });
    this.form.get('minutes')?.setValue(total % 60, { emitEvent: false });
  }

  /** The end follows the duration. */
  private hourHandler(): void {
    const { hours, minutes } = this.duration();
    if (hours === null) return;
    if (minutes === null) {
      this.form.get('minutes')?.setValue(0);
      return;
    }
    const { start, end } = this.picked();
    if (!start) return;
    const [own, total] = [this.own(), hours * 60 + minutes];
    const wanted = (start === own.start && total === own.minutes && own.end) || turnClock(start, total);
    if (wanted !== end) this.form.get('endTime')?.setValue(this.toPicked(wanted), { emitEvent: false });
  }

  private duration(): { readonly hours: number | null; readonly minutes: number | null } {
    const valueOf = (name: string) => {
      const value: unknown = this.form.get(name)?.value;
      return typeof value === 'number' ? value : null;
    };
    return { hours: valueOf('hours'), minutes: valueOf('minutes') };
  }
  private picked() {
    const timeOf = (name: string) => minuteOf(this.form.get(name)?.value as string | null);
    return { start: timeOf('startTime'), end: timeOf('endTime') };
  }
  private toPicked(time: ClockTime): string {
    return `${toLocalText(today(), time)}Z`;
  }

  /** With a duration the end is as many days later as it says. */
  private period(): { readonly startTime?: number; readonly endTime?: number } {
    const { start, end } = this.picked();
    const { hours, minutes } = this.duration();
    if (!start || !end) return {};
    const own = this.ownPeriod();
    if (own) return own;
    const day = this.dayOfStart(start);
    if (hours === null) {
      const span = wallSpan(day, start, end);
      return { startTime: span.start ?? undefined, endTime: span.end ?? undefined };
    }
    const startTime = wallMillis(day, start);
    const lasts = (hours * 60 + (minutes ?? 0)) * 60_000;
    const days = Math.floor((startTime + lasts) / (DAY * 60_000)) - Math.floor(startTime / (DAY * 60_000));
    return { startTime, endTime: wallMillis(addDays(day, days), end) };
  }

  /** Of a line whose times are as they were. */
  private ownPeriod(): { readonly startTime: number; readonly endTime: number } | null {
    const detail = this.detail();
    const [start, end] = [parseInstant(detail?.startTime), parseInstant(detail?.endTime)];
    const [own, picked] = [this.own(), this.picked()];
    const { hours, minutes } = this.duration();
    const isOwn = picked.start === own.start && picked.end === own.end && 60 * hours! + minutes! === own.minutes;
    return isOwn && start && end ? { startTime: toMillis(start), endTime: toMillis(end) } : null;
  }

  /**
   * In a night's work a line can begin after midnight. It stays there unless its start moves nearer to the evening, and
   * gets there by a small step from the evening.
   */
  private dayOfStart(start: ClockTime): CalendarDay {
    const workDay = workDayOf(this.workSummary());
    const known = parseInstant(this.detail()?.startTime);
    if (!known) return workDay;
    const distance = (day: CalendarDay) => Math.abs(wallMillis(day, start) - toMillis(known));
    const [ownDay, nextDay] = [dayAt(known, 'UTC'), addDays(workDay, 1)];
    if (distance(nextDay) <= SMALL_STEP) return nextDay;
    return distance(ownDay) <= distance(workDay) ? ownDay : workDay;
  }
}
