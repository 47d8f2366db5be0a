/*
 * Runs the value accessors against the elements inside two small reactive forms, one with a
 * checkbox, a switch and radio buttons, the other with a select and a chip input. Both tests take
 * the same path: the first values must show without making the form dirty, a choice must reach the
 * form value, and a reset must clear the elements and leave null in the control.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { expect, test, vi } from 'vitest';
import { OrvoCheckbox } from '../../ds/orvo-checkbox';
import { OrvoChipInput } from '../../ds/orvo-chip-input';
import { OrvoRadioButton } from '../../ds/orvo-radio-button';
import { OrvoRadioGroup } from '../../ds/orvo-radio-group';
import { OrvoSelect } from '../../ds/orvo-select';
import { OrvoSelectOption } from '../../ds/orvo-select-option';
import { OrvoSwitch } from '../../ds/orvo-switch';
import { CheckedValueAccessor } from './checked-value-accessor';
import { ChipsValueAccessor } from './chips-value-accessor';
import { provideElements } from './elements.fixtures';
import { RadioValueAccessor } from './radio-value-accessor';
import { NO_VALUE, SelectValueAccessor } from './select-value-accessor';

@Component({
  selector: 'app-form',
  imports: [
    ReactiveFormsModule,
    OrvoCheckbox,
    OrvoSwitch,
    OrvoRadioGroup,
    OrvoRadioButton,
    CheckedValueAccessor,
    RadioValueAccessor,
  ],
  template: `
    <form [formGroup]="form">
      <orvo-checkbox formControlName="reopen">Reopen</orvo-checkbox>
      <orvo-switch formControlName="push" />
      <orvo-radio-group formControlName="exempt">
        <orvo-radio-button [value]="false">Yes</orvo-radio-button>
        <orvo-radio-button [value]="true">No</orvo-radio-button>
      </orvo-radio-group>
    </form>
  `,
})
class FormPage {
  /**
   * `exempt` is turned round against its labels: the option "Yes" carries false and "No" carries
   * true. It admits null, which a reset leaves in it.
   */
  readonly form = new FormGroup({
    reopen: new FormControl(true),
    push: new FormControl(false),
    exempt: new FormControl<boolean | null>(false),
  });
}

vi.stubGlobal('matchMedia', () => new EventTarget()); // this document has no screen
provideElements(
  '<orvo-checkbox></orvo-checkbox><orvo-switch></orvo-switch><orvo-radio-group><orvo-radio-button></orvo-radio-button></orvo-radio-group>',
);

test('choices show their controls and tell them what the user chose', async () => {
  const fixture = TestBed.createComponent(FormPage);
  await fixture.whenStable();
  const { form } = fixture.componentInstance;
  const root = fixture.nativeElement as HTMLElement;
  // In order: the checkbox by its aria-checked, then the inputs of the switch, of "Yes" and of
  // "No". Hidden inputs are left out, as they would shift the list.
  const shown = () => [
    root.querySelector('orvo-checkbox')!.getAttribute('aria-checked'),
    ...[...root.querySelectorAll<HTMLInputElement>('input:not([type=hidden])')].map((input) => input.checked),
  ];
  // waitFor, since the elements may draw their state after the page is stable.
  await vi.waitFor(() => expect(shown()).toEqual(['true', false, true, false]));
  // Showing the first values must not pass for a choice of the user.
  expect(form.dirty).toBe(false);

  root.querySelector('orvo-checkbox')!.click();
  root.querySelector<HTMLElement>('orvo-switch .orvo-switch')!.click();
  root.querySelectorAll('orvo-radio-button')[1].click();
  expect(form.value).toEqual({ reopen: false, push: true, exempt: true });

  form.reset();
  // null matches neither radio button, so both are off, whereas false would select "Yes".
  await vi.waitFor(() => expect(shown()).toEqual(['false', false, false, false]));
  expect([form.dirty, form.value.exempt]).toEqual([false, null]);
});

@Component({
  selector: 'app-lists',
  imports: [ReactiveFormsModule, OrvoSelect, OrvoSelectOption, OrvoChipInput, SelectValueAccessor, ChipsValueAccessor],
  template: `
    <form [formGroup]="form">
      <orvo-select formControlName="site">
        @for (site of sites; track site.id) {
          <orvo-select-option [value]="site" [label]="site.id" />
        }
      </orvo-select>
      <orvo-chip-input formControlName="skills" />
    </form>
  `,
})
class ListsPage {
  /**
   * The options and the control share these objects, so identity can be checked later.
   */
  readonly sites = [{ id: 'North' }, { id: 'South' }];
  readonly form = new FormGroup({
    site: new FormControl<{ id: string } | null>(this.sites[0]),
    skills: new FormControl([{ id: 'a', label: 'Forklift' }]),
  });
}

provideElements(
  '<orvo-select><orvo-select-option></orvo-select-option></orvo-select><orvo-chip-input></orvo-chip-input>',
);

test('selects and chips hand over the very values of the page', async () => {
  const fixture = TestBed.createComponent(ListsPage);
  await fixture.whenStable();
  const { form, sites } = fixture.componentInstance;
  const root = fixture.nativeElement as HTMLElement;
  const select = root.querySelector('orvo-select')!;
  const chips = root.querySelector('orvo-chip-input')!;
  expect([select.value, chips.chips[0].label, form.dirty]).toEqual([sites[0], 'Forklift', false]);

  // Takes the place of the user's choice: first the element's value, then the event that announces
  // it.
  select.value = sites[1];
  select.dispatchEvent(new CustomEvent('orvoChange', { detail: { value: sites[1] } }));
  await chips.removeChip(chips.chips[0]);
  // The site is compared with ===, because toEqual would also accept a copy of it.
  expect([form.value.site === sites[1], form.value.skills, form.dirty]).toEqual([true, [], true]);

  select.value = NO_VALUE;
  select.dispatchEvent(new CustomEvent('orvoChange', { detail: { value: NO_VALUE } }));
  expect([select.value, form.value.site]).toEqual(['', '']);

  form.reset();
  expect([select.value, chips.chips]).toEqual(['', []]);
  // The reset reaches the elements, yet the control keeps null: what the select shows is not
  // written back.
  expect(form.value.site).toBeNull();
});
