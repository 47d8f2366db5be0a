/*
 * Mounts a text field and a number field with their accessors and checks the way from control to
 * element and back. `open` draws the page, waits for the first value to reach the inner input and
 * hands out helpers that act on that input as a user would. Values from the user reach the control
 * at once, while what the page writes shows up in the inner input later and is polled.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { expect, test, vi } from 'vitest';
import { OrvoInput } from '../../ds/orvo-input';
import { provideElements } from './elements.fixtures';
import { NumberValueAccessor } from './number-value-accessor';
import { TextValueAccessor } from './text-value-accessor';

@Component({
  selector: 'app-form',
  imports: [ReactiveFormsModule, OrvoInput, TextValueAccessor, NumberValueAccessor],
  template: `
    <orvo-input
      maxlength="20"
      [formControl]="name"
      [required]="nameRequired()"
      [error]="name.touched && name.invalid"
    ></orvo-input>
    @if (name.touched && name.hasError('required')) {
      <p>Your name is missing</p>
    }
    <orvo-input type="number" [formControl]="hours"></orvo-input>
  `,
})
class FormPage {
  readonly name = new FormControl('Ana', Validators.required);
  readonly hours = new FormControl<number | null>(7.5);
  readonly nameRequired = signal(true);
}

provideElements('<orvo-input></orvo-input>');

async function open() {
  const fixture = TestBed.createComponent(FormPage);
  await fixture.whenStable();
  const [name, hours] = [...(fixture.nativeElement as HTMLElement).querySelectorAll('orvo-input')];
  const native = (field: Element) => field.querySelector('input')!;
  await vi.waitFor(() => expect(native(name).value).toBe('Ana'));
  // The event has to bubble from the inner input to reach listeners further out. The control has
  // the new value by the time this returns, so tests check it without waiting.
  const type = (field: Element, text: string) => {
    native(field).value = text;
    native(field).dispatchEvent(new Event('input', { bubbles: true }));
  };
  return { fixture, page: fixture.componentInstance, name, hours, native, type };
}

test('a control and its field follow each other, and only the user makes it dirty', async () => {
  const { page, name, native, type } = await open();
  // The accessor ignores events while it writes and remembers what it wrote, so this value is not
  // told back as an edit.
  page.name.setValue('Ben');
  await vi.waitFor(() => expect(native(name).value).toBe('Ben'));
  expect(page.name.dirty).toBe(false);

  type(name, 'Benita');
  expect([page.name.value, page.name.dirty]).toEqual(['Benita', true]);

  page.name.disable();
  await vi.waitFor(() => expect(native(name).disabled).toBe(true));
});

test('an empty required field shows its error once it is left', async () => {
  const { fixture, page, name, native, type } = await open();
  // The control is invalid from here on, but both the message and the error state also ask for
  // `touched`.
  type(name, '');
  await fixture.whenStable();
  expect(fixture.nativeElement.textContent).not.toContain('missing');

  // The event names no element that takes the focus next, which `isLeaving` counts as having left
  // the field.
  native(name).dispatchEvent(new FocusEvent('focusout', { bubbles: true }));
  await fixture.whenStable();
  expect(page.name.touched).toBe(true);
  expect(fixture.nativeElement.textContent).toContain('Your name is missing');
  // This attribute follows from the `error` binding once the element has drawn itself again, later
  // than the page's own text.
  await vi.waitFor(() => expect(native(name).getAttribute('aria-invalid')).toBe('true'));
});

test('a cleared number is null, not 0', async () => {
  const { page, hours, type } = await open();
  type(hours, '8.25');
  expect(page.hours.value).toBe(8.25);
  // The accessor tests the element's text and not the number: "" gives null, while "0" would still
  // give 0.
  type(hours, '');
  expect(page.hours.value).toBeNull();
});
