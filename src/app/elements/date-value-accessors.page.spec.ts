/*
 * Mounts a page whose date field and date range picker share one form group, and checks that
 * elements and controls stay in step. Both tests start with `formPage`, which draws the page and
 * waits for the picker to hold the control's first range. A test then changes one side and polls
 * the other, because the picker takes its days and reports its changes asynchronously.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { expect, test, vi } from 'vitest';
import { OrvoDateRangePicker } from '../../ds/orvo-date-range-picker';
import { OrvoInput } from '../../ds/orvo-input';
import { type DateRange, DateRangeValidator, DateRangeValueAccessor } from './date-range-value-accessor';
import { provideElements } from './elements.fixtures';
import { TextValueAccessor } from './text-value-accessor';

@Component({
  selector: 'app-form',
  imports: [
    ReactiveFormsModule,
    OrvoInput,
    OrvoDateRangePicker,
    TextValueAccessor,
    DateRangeValueAccessor,
    DateRangeValidator,
  ],
  template: `
    <form [formGroup]="form">
      <orvo-input type="date" formControlName="due" />
      <orvo-date-range-picker formControlName="leave" />
    </form>
  `,
})
class FormPage {
  readonly form = new FormGroup({
    due: new FormControl(''),
    leave: new FormControl<Partial<DateRange> | null>({ start: '2024-05-10', end: '2024-05-14' }, Validators.required),
  });
}

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen
provideElements('<orvo-input type="date"></orvo-input><orvo-date-range-picker></orvo-date-range-picker>');

async function formPage() {
  const fixture = TestBed.createComponent(FormPage);
  await fixture.whenStable();
  const { form } = fixture.componentInstance;
  const root = fixture.nativeElement as HTMLElement;
  const range = root.querySelector('orvo-date-range-picker')!;
  // The accessor writes the start and then the end, each in its own promise. A test that began
  // earlier could meet half a range.
  await vi.waitFor(async () =>
    expect(await range.getDates()).toEqual({ startDate: '2024-05-10', endDate: '2024-05-14' }),
  );
  return { form, range, due: root.querySelector('orvo-input')! };
}

test('a range and its control follow each other, and only the user makes it dirty', async () => {
  const { form, range } = await formPage();
  await new Promise((done) => setTimeout(done, 100)); // the element reports what was written a little later
  expect(form.dirty).toBe(false);

  // Set on the element and not on the control, this counts as the user's change: the reported end
  // differs from the one the accessor last wrote, so the control is told and becomes dirty.
  await range.setEndDate('2024-05-09');
  await vi.waitFor(() => expect(form.value.leave).toEqual({ start: '2024-05-10', end: '2024-05-09' }));
  await vi.waitFor(() => expect(form.controls.leave.errors).toEqual({ 'end:end_date_before_start_date': true }));
  expect(form.dirty).toBe(true);

  // The reset writes null. Since a range was written before, the accessor clears both days instead
  // of leaving the element alone.
  form.reset();
  await vi.waitFor(async () => expect(await range.getDates()).toEqual({ startDate: undefined, endDate: undefined }));
  // Angular runs async validators only once the sync ones pass, so with the value null `required`
  // stands alone and the error of the day before is gone.
  await vi.waitFor(() => expect(form.controls.leave.errors).toEqual({ required: true }));
  // Leaves time for a late report of the clearing, which must neither make the form dirty nor
  // replace the null.
  await new Promise((done) => setTimeout(done, 100));
  expect([form.dirty, form.value.leave]).toEqual([false, null]);
});

test('a reset also drops half a date', async () => {
  const { form, due } = await formPage();
  const typed = due.querySelector('orvo-date-input-text')!;
  const month = typed.shadowRoot!.querySelector('input')!;
  // With a month alone the field is no longer empty but has no date to give either. Only a written
  // null makes it drop such a part.
  month.value = '05';
  month.dispatchEvent(new InputEvent('input', { bubbles: true }));
  await vi.waitFor(() => expect(typed.empty).toBe(false));
  form.reset();
  await vi.waitFor(() => expect(typed.empty).toBe(true));
});
