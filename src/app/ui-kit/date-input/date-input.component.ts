import { ChangeDetectionStrategy, Component, effect, forwardRef, input } from '@angular/core';
import { FormGroup, NG_VALUE_ACCESSOR } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { RequiredMarkComponent } from '../forms/required-mark.component';
import { DateField } from './date-field';

const template = `
  <span class="label" [id]="fieldId + '-label'"
    >{{ label() }}@if (required()) {
      <pxa-required-mark />
    }</span
  >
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
      <span class="text date">{{ shown() }}</span>
      @if (!hideIcon()) {
        <orvo-icon name="calendar-outline" aria-hidden="true" />
      }
    </button>
    @if (clearInput() && value() && !isDisabled()) {
      <button type="button" class="clear" [attr.aria-label]="'mobile.common.clear' | transloco" (click)="take(null)">
        <orvo-icon name="close-circle" aria-hidden="true" />
      </button>
    }
  </div>
`;

/** A field for a day, which is chosen in a calendar. */
@Component({
  selector: 'pxa-date-input',
  imports: [OrvoIcon, RequiredMarkComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => DateInputComponent), multi: true }],
  template,
  styleUrl: '../forms/field.css',
})
export class DateInputComponent extends DateField {}

/** The same field for a control that is given by its form and name. */
@Component({
  selector: 'pxa-date-picker',
  imports: [OrvoIcon, RequiredMarkComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template,
  styleUrl: '../forms/field.css',
})
export class DatePickerComponent extends DateField {
  readonly parentForm = input<FormGroup>();
  readonly controlName = input<string>();
  /** Kept for the forms that pass it: there is one picker for all devices. */
  readonly useNativePickerOverride = input(false);

  constructor() {
    super();
    effect((onCleanup) => {
      const control = this.parentForm()?.get(this.controlName() ?? '');
      if (!control) return;
      const follow = () => {
        this.writeValue(control.value as string | null);
        this.setDisabledState(control.disabled);
      };
      follow();
      const changes = control.events.subscribe(follow);
      this.registerOnChange((value) => {
        control.markAsDirty();
        control.setValue(value);
      });
      this.registerOnTouched(() => control.markAsTouched());
      onCleanup(() => changes.unsubscribe());
    });
  }
}
