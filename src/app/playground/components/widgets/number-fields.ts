/*
 * Keeps a reactive form and the display formats of its fields side by side, joined by the field
 * name. The constructor fills both from one list; after that `patch` and `reset` work on the
 * controls, while `patchOption` replaces the signal's record.
 */
import { signal } from '@angular/core';
import { FormControl, FormRecord, Validators } from '@angular/forms';
import { FormatOptions } from './number-field-demo.component';

interface DemoField {
  /** Of its control. */
  readonly name: string;
  readonly label: string;
  readonly isRequired: boolean;
  /** On the field itself: its control stays enabled. */
  readonly isDisabled: boolean;
  readonly isNormalized: boolean;
}

/** Fields for numbers in one form, each with formats of its own. */
export class NumberFields {
  readonly fields: readonly DemoField[];
  readonly formGroup = new FormRecord<FormControl<unknown>>({});
  readonly formats = signal<Readonly<Record<string, FormatOptions>>>({});

  constructor(fields: readonly (Pick<DemoField, 'name' | 'label'> & Partial<DemoField>)[], options: FormatOptions) {
    // The field is spread last so that what it states wins over the defaults.
    this.fields = fields.map((field) => ({ isRequired: false, isDisabled: false, isNormalized: false, ...field }));
    for (const { name, isRequired } of this.fields)
      this.formGroup.addControl(name, new FormControl<unknown>('', isRequired ? Validators.required : null));
    this.formats.set(Object.fromEntries(fields.map(({ name }) => [name, options])));
  }

  patch(name: string, value: unknown): void {
    this.formGroup.patchValue({ [name]: value });
  }

  /** An absent value leaves null. */
  reset(name: string, value: unknown): void {
    // Unlike a patch, this also makes the control pristine and untouched. The name has to be that
    // of a field, whereas patchValue skips unknown names.
    this.formGroup.controls[name].reset(value);
  }

  patchOption(name: string, change: FormatOptions): void {
    // Copies both levels, because at the start all names share one options object: changing it in
    // place would change the format of every field and would not notify the signal.
    this.formats.update((formats) => ({ ...formats, [name]: { ...formats[name], ...change } }));
  }
}
