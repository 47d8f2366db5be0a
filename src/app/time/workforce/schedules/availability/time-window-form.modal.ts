/*
 * Asks for the kind, start and end of one time window, and for the weekday if the caller hasn't
 * fixed it. An effect copies the inputs into the form, with the times turned into values the
 * pickers show unchanged on any device. Submitting a valid form closes the modal with the times
 * turned back into texts without a zone; deleting closes it with an empty answer. The validator of
 * the end time reads the start time, so the constructor has it run again whenever the start
 * changes.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { MIDNIGHT, parseClock, toLocalText } from '../../../../core/dates/clock-time';
import { today } from '../../../../core/dates/instant';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { FieldMessages } from '../../../../ui-kit/forms/field-messages';
import { FormMessages } from '../../../../ui-kit/forms/nested-form.directive';
import { oneOf } from '../../../../ui-kit/selector/fixed-options';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { TimeAttendanceFormat } from '../../shared/time-attendance-format';
import { AvailabilityPeriod } from '../availability.records';
import { TimeWindowAnswer } from './availability-days';

/**
 * Each of these keys is used twice: for the label of a field and for the messages about it.
 */
const DAY = 'wfm.sched.page.availability.dayOfTheWeek';
const START = 'wfm.sched.domain.dataImport.startTime';
const END = 'wfm.sched.domain.dataImport.endTime';

/**
 * The time on a clock, wherever the device is: what the picker holds, and what is saved. Weekdays have all hours, also on
 * the day on which the device's clock leaves one out.
 */
const toPicker = (time: string): string | null => {
  // A window from 07:00 becomes 07:00 UTC today, and the pickers display UTC, so they read 07:00
  // in every time zone. A text without a readable time gives null and leaves the field empty.
  const clock = parseClock(time);
  return clock && `${toLocalText(today(), clock)}Z`;
};
/**
 * Takes just the clock time from the picker and puts it on today's date, without the `Z`. The date
 * carries no meaning; an unreadable time would count as midnight.
 */
const toSaved = (time: string): string => toLocalText(today(), parseClock(time) ?? MIDNIGHT);

/** A day's end is at midnight, too. */
function endsAfterStart({ parent, value }: AbstractControl<string | null>) {
  // Angular validates a control once while it is being created, before it has a parent, hence the
  // optional access.
  const start = parseClock(parent?.get('startTime')?.value as string | null);
  const end = parseClock(value);
  // A missing time is left to the required check. 07:00 to 11:00 passes, 11:00 to 07:00 and 09:00
  // to 09:00 fail, and 22:00 to 00:00 passes because midnight as an end closes the day.
  return start && end && end !== MIDNIGHT && end <= start ? { endBeforeStart: true } : null;
}

/** When somebody likes to work on a weekday, or can't. */
@Component({
  selector: 'wfm-availability-time-window-form',
  imports: [IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      submitLabel="wfm.sched.controls.form.action.done"
      [title]="title() | transloco"
      [subtitle]="weekdays[(dayOfTheWeek() ?? 0) - 1]"
    >
      <form nestedForm novalidate [formGroup]="form" [messages]="messages()" (ngSubmit)="submit()">
        @if (!dayOfTheWeek()) {
          <pxa-form-item [wrapInItem]="false">
            <pxa-select formControlName="dayOfTheWeek" required [label]="dayLabel | transloco" [config]="days" />
          </pxa-form-item>
        }
        <pxa-form-item [wrapInItem]="false">
          <orvo-radio-group
            formControlName="preferred"
            [attr.aria-label]="'wfm.sched.page.availability.kind' | transloco"
          >
            <orvo-radio-button data-automation="preferred" [value]="true">{{
              'wfm.sched.page.availability.preferred' | transloco
            }}</orvo-radio-button>
            <orvo-radio-button data-automation="unavailable" [value]="false">{{
              'wfm.sched.page.availability.unavailable' | transloco
            }}</orvo-radio-button>
          </orvo-radio-group>
        </pxa-form-item>
        <pxa-form-row>
          <pxa-form-item [wrapInItem]="false">
            <pxa-datetime-picker
              formControlName="startTime"
              required
              displayTimezone="UTC"
              [label]="startLabel | transloco"
            />
          </pxa-form-item>
          <pxa-form-item [wrapInItem]="false">
            <pxa-datetime-picker
              formControlName="endTime"
              required
              displayTimezone="UTC"
              [label]="endLabel | transloco"
            />
          </pxa-form-item>
        </pxa-form-row>
        @if (details()) {
          <ion-button
            fill="outline"
            shape="round"
            color="danger"
            data-automation="delete-time-window"
            (click)="deleteTimeWindow()"
            >{{ 'wfm.sched.page.availability.deleteTimeWindow' | transloco }}</ion-button
          >
        }
      </form>
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
    form {
      display: grid;
      gap: 20px;
    }
    pxa-form-row {
      margin: 0;
    }
    ion-button {
      justify-self: start;
    }
  `,
})
export class WfmAvailabilityTimeWindowFormModal {
  private readonly modals = inject(ModalController);
  private readonly say = inject(FieldMessages);
  private readonly texts = inject(ShownTexts);
  protected readonly weekdays = inject(TimeAttendanceFormat).getWeekdays();

  /** From 1, a Sunday. Without it the user chooses. */
  readonly dayOfTheWeek = input<number>();
  /** The window to change; none for a new one. */
  readonly details = input<AvailabilityPeriod>();

  protected readonly dayLabel = DAY;
  protected readonly startLabel = START;
  protected readonly endLabel = END;
  protected readonly title = computed(() =>
    this.details() ? 'wfm.sched.page.availability.editTimeWindow' : 'wfm.sched.page.availability.addTimeWindow',
  );
  /**
   * Index 0 is Sunday, so the value is the index plus 1, the same count as in `dayOfTheWeek`.
   */
  protected readonly days = oneOf(
    DAY,
    this.weekdays.map((translationKey, at) => ({ value: at + 1, label: { translationKey } })),
  );
  /**
   * The weekday is required even when its field is hidden; the effect below then fills it from the
   * input. A new window starts as preferred, with both times empty.
   */
  protected readonly form = new FormGroup({
    dayOfTheWeek: new FormControl<number | null>(null, Validators.required),
    preferred: new FormControl(true, { nonNullable: true }),
    startTime: new FormControl<string | null>(null, Validators.required),
    endTime: new FormControl<string | null>(null, [Validators.required, endsAfterStart]),
  });
  /**
   * `endBeforeStart` has to match the error key that `endsAfterStart` returns, or the error would
   * have no text.
   */
  protected readonly messages = computed((): FormMessages => ({
    dayOfTheWeek: this.say.of(DAY),
    startTime: this.say.of(START),
    endTime: {
      ...this.say.of(END),
      endBeforeStart: this.texts.translate('wfm.sched.page.availability.endBeforeStart'),
    },
  }));

  constructor() {
    // Inputs have no values yet in the constructor, so copying them waits for an effect, which
    // runs again if they change. Patching is untracked: signals read by listeners of the form must
    // not become reasons to overwrite what the user has typed.
    effect(() => {
      const [dayOfTheWeek = null, details] = [this.dayOfTheWeek(), this.details()];
      untracked(() => {
        this.form.patchValue({ dayOfTheWeek });
        if (!details) return;
        const { startTime, endTime, preferred } = details;
        this.form.patchValue({ startTime: toPicker(startTime), endTime: toPicker(endTime), preferred });
      });
    });
    const { startTime, endTime } = this.form.controls;
    // Angular revalidates a changed control and its parents, but not its siblings. With an end at
    // 11:00, moving the start from 07:00 to 12:00 would otherwise leave the end marked as valid.
    startTime.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => endTime.updateValueAndValidity());
  }

  protected submit(): void {
    const { dayOfTheWeek, startTime, endTime, preferred } = this.form.getRawValue();
    // An invalid form stays open. The further checks rule out null for the types below.
    if (this.form.invalid || !dayOfTheWeek || !startTime || !endTime) return;
    const id = this.details()?.id;
    // The id goes along for a window that has one; for others the key is absent rather than
    // undefined.
    this.close({
      ...(id && { id }),
      startTime: toSaved(startTime),
      endTime: toSaved(endTime),
      preferred,
      dayOfTheWeek,
    });
  }
  protected deleteTimeWindow(): void {
    // An empty object says "delete". It differs from closing without any answer, which changes
    // nothing.
    this.close({});
  }

  private close(answer: TimeWindowAnswer): void {
    void this.modals.dismiss(answer);
  }
}
