import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';
import { AbstractControl, FormControl, FormGroup, ValidationErrors, Validators } from '@angular/forms';
import { take } from 'rxjs';
import { formChange } from '../../../core/changes/form-change';
import { ShownTexts } from '../../../core/text/shown-texts';
import { FieldMessages } from '../../../ui-kit/forms/field-messages';
import { FormMessages } from '../../../ui-kit/forms/nested-form.directive';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { SelmoFormPermissionService } from '../context/selmo-form-permission.service';
import { SelmoForm } from '../foundation/selmo-records';
import { MINUTES_LABEL, SelmoDurationFieldsComponent } from './selmo-duration-fields.component';
import { SelmoLaborFieldsComponent, laborControls, laborOf, lockSeenFields } from './selmo-labor-fields.component';
import { elementOf, labelOf } from './selmo-timesheet-rights';
import { SelmoElapsedTime, SelmoWorkSummary } from './selmo-timesheet.model';
import { SelmoTimesheetActions } from './selmo-timesheets.state';

const TYPE = 'ElapsedDetails';
const DURATION = ['durationHours', 'durationMinutes'] as const;

/** The minutes may be none beside full hours. */
function invalidDuration(minutes: AbstractControl<number | null>): ValidationErrors | null {
  const hours = minutes.parent?.get('durationHours')?.value as number | null | undefined;
  if (typeof hours !== 'number' || minutes.value === null) return null;
  return 60 * hours + minutes.value > 0 ? null : { invalidDuration: true };
}

/** Time of a day that no clock has told: how long, and what for. */
@Component({
  selector: 'pxa-selmo-elapsed-time',
  imports: [SelmoDurationFieldsComponent, SelmoLaborFieldsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      [title]="(elapsedTime() ? 'selmo.mob_edit_elapsed_times' : 'selmo.mob_add_elapsed_times') | transloco"
      [saving]="change.isSaving()"
    >
      <form nestedForm [formGroup]="form" [messages]="messages" (ngSubmit)="submitRequest()">
        <selmo-duration-fields [form]="form" [type]="type" [controls]="duration" />
        <selmo-labor-fields [form]="form" [type]="type" [workSummary]="workSummary()" [entry]="elapsedTime()" />
      </form>
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class SelmoElapsedTimeFormComponent implements OnInit {
  private readonly permissions = inject(SelmoFormPermissionService);
  private readonly say = inject(FieldMessages);

  readonly workSummary = input.required<SelmoWorkSummary>();
  readonly elapsedTime = input<SelmoElapsedTime>();

  protected readonly change = formChange();
  protected readonly type = TYPE;
  protected readonly duration = DURATION;
  protected form = new FormGroup<Record<string, FormControl>>({});
  protected readonly messages: FormMessages = {
    durationHours: this.say.of(labelOf(elementOf(TYPE, 'hours')), 'min', 'max'),
    durationMinutes: {
      ...this.say.of(MINUTES_LABEL, 'min', 'max'),
      invalidDuration: inject(ShownTexts).translate('mobile.selmo.timesheets.noDuration'),
    },
    timeCode: this.say.of(labelOf(elementOf(TYPE, 'TimeCode'))),
  };

  ngOnInit(): void {
    const entry = this.elapsedTime();
    const { min, max, required } = Validators;
    const minutes = entry?.minutes ?? 0;
    this.form = new FormGroup<Record<string, FormControl>>({
      durationHours: new FormControl(Math.floor(minutes / 60), [required, min(0), max(119)]),
      durationMinutes: new FormControl(minutes % 60, [required, min(0), max(59), invalidDuration]),
      ...laborControls(entry),
    });
    const { durationHours, durationMinutes, timeCode } = this.form.controls;
    timeCode?.addValidators(required);
    timeCode?.updateValueAndValidity();
    durationHours?.valueChanges.subscribe(() => durationMinutes?.updateValueAndValidity());
    // alone it couldn't see the hours
    durationMinutes?.updateValueAndValidity();
    this.permissions
      .getAccessibleElementsForForm(SelmoForm.TIMESHEET)
      .pipe(take(1))
      .subscribe((rights) => lockSeenFields(this.form, TYPE, { hours: DURATION }, rights));
  }

  protected submitRequest(): void {
    if (this.form.invalid) return;
    const values = this.form.getRawValue() as Readonly<Record<string, unknown>>;
    const { id: workSummaryId, empId, workDate } = this.workSummary();
    const before = this.elapsedTime() ?? null;
    const after = {
      ovrId: before?.ovrId ?? null,
      minutes: 60 * Number(values['durationHours']) + Number(values['durationMinutes']),
      ...laborOf(values),
      ovrDate: workDate,
    };
    const payload = { workSummaryId, empId, before, after };
    this.change.dispatch(SelmoTimesheetActions.saveSelmoElapsedTimes({ payload }));
  }
}
