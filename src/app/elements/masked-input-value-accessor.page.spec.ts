/*
 * Binds two masked inputs to controls, one that holds the whole record of values and one that
 * holds only the unmasked entry. A value written by the page must come back formatted and leave
 * the control pristine, while an entry by the user must make it dirty. The accessor works through
 * promises, so the results are polled.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { expect, test, vi } from 'vitest';
import { OrvoInput } from '../../ds/orvo-input';
import { OrvoInputMask } from '../../ds/orvo-input-mask';
import { provideElements } from './elements.fixtures';
import { MaskedInputValueAccessor } from './masked-input-value-accessor';

@Component({
  selector: 'app-form',
  imports: [ReactiveFormsModule, OrvoInput, OrvoInputMask, MaskedInputValueAccessor],
  template: `
    <orvo-input-mask type="phone" [formControl]="phone"><orvo-input /></orvo-input-mask>
    <orvo-input-mask type="currency" data-orvo-input-mask-form-value="unmasked" [formControl]="amount">
      <orvo-input />
    </orvo-input-mask>
  `,
})
class FormPage {
  /**
   * Bare digits, not a record: the accessor formats them and then puts the record with both forms
   * into the control.
   */
  readonly phone = new FormControl<unknown>('5551234567', Validators.required);
  readonly amount = new FormControl<unknown>(null);
}

provideElements('<orvo-input-mask><orvo-input></orvo-input></orvo-input-mask>');

test('a control is formatted without becoming dirty, and takes the record or the entry that the page names', async () => {
  const fixture = TestBed.createComponent(FormPage);
  await fixture.whenStable();
  const { phone, amount } = fixture.componentInstance;
  const natives = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('input')];
  await vi.waitFor(() => expect(phone.value).toEqual({ masked: '(555) 123-4567', unmasked: '5551234567' }));
  expect([natives()[0].value, phone.dirty]).toEqual(['(555) 123-4567', false]);

  // Plays a user who replaces the whole text: the old text is selected, a key goes down, and an
  // input event announces the new text with the caret at its end. The control hears of it only
  // through `last`, since the accessor listens for Enter and focusout and not for input.
  const enter = (index: number, text: string, last: Event) => {
    const native = natives()[index];
    native.focus();
    native.setSelectionRange(0, native.value.length);
    native.dispatchEvent(new KeyboardEvent('keydown', { key: 'Unidentified' }));
    native.value = text;
    native.setSelectionRange(text.length, text.length);
    native.dispatchEvent(new InputEvent('input', { bubbles: true }));
    native.dispatchEvent(last);
  };
  // Enter passes the value on without leaving the field. The attribute names the unmasked entry,
  // so the control gets the string "1234.5" and no record.
  enter(1, '1234.5', new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  await vi.waitFor(() => expect([amount.value, amount.dirty]).toEqual(['1234.5', true]));

  // An empty input is read as null, not as a record of empty strings, and so fails `required`. The
  // control becomes touched only after that value has been told.
  enter(0, '', new FocusEvent('focusout', { bubbles: true }));
  await vi.waitFor(() => expect([phone.value, phone.valid, phone.touched]).toEqual([null, false, true]));
});
