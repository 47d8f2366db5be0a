import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { ModalController } from '../../../core/overlays/modal-controller';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { SheetComponent } from '../../../ui-kit/sheet/sheet.component';
import { sectionOf } from './page-form.fixtures';
import { W4Settings } from './w4-elections';
import { ModelMyPayPost2020FederalStateFormComponent } from './w4-elections-form.component';
import { ModelMyPayW4PdfModalComponent } from './w4-pdf.modal';

const status = (filingStatusCode: string, twoJobsFilingStatusCode: string) => ({
  filingStatusCode,
  twoJobsFilingStatusCode,
  text: filingStatusCode,
});
const filingStatuses = [status('S', 'S2'), status('M', 'M2')];
const elections: W4Settings = {
  filingStatus: 'M2',
  fedTaxExempt: false,
  socTaxExempt: false,
  medicareTaxExempt: true,
  hasMultipleJobs: true,
  hasIncomeUnder: true,
  dependentAmount: 3000,
  additionalWithholding: 25,
};
const open = (taxSettings: W4Settings | null, isState = false) =>
  sectionOf(ModelMyPayPost2020FederalStateFormComponent, { filingStatuses, taxSettings, isState });

test('elections are shown as they were made: two jobs are a box, a total without its parts stays', async () => {
  const { value, form, give, find, element, fixture } = await open(elections);
  expect(value()['federalTaxForm']).toMatchObject({
    selectorFilingStatus: 'M',
    hasTwoJobs: true,
    filingStatus: 'M2',
    exemptFromTaxes: true,
    medicareTaxExempt: true,
    dependentAmount: 3000,
    additionalWithholding: 25,
  });
  expect([find('spouse-text'), find('has-two-jobs-checkbox'), form.valid]).not.toContain(null);

  // a part that is given makes the total of all parts
  const children = form.get('federalTaxForm.qualifyingChildren')!;
  children.setValue(2);
  expect(value()['federalTaxForm']).toMatchObject({ otherDependents: 0, otherTaxCredits: 0, dependentAmount: 4400 });
  await give({ validateW4Form: true, federalW4Pdf: new ArrayBuffer(1) });
  expect(children.value).toBe(2);

  // both were only tried
  children.setValue(null);
  const income = [...element.querySelectorAll<HTMLElement & { value?: boolean }>('orvo-radio-group')].at(-1)!;
  for (const [isUnder, dependentAmount] of [
    [false, 0],
    [true, 3000],
  ] as const) {
    income.value = isUnder;
    income.dispatchEvent(new CustomEvent('orvoChange', { bubbles: true }));
    await fixture.whenStable();
    expect(value()['federalTaxForm']).toMatchObject({ hasIncomeUnder: isUnder, dependentAmount });
  }

  await give({ taxSettings: null });
  expect(value()['federalTaxForm']).toMatchObject({ filingStatus: 'T', fedTaxExempt: null, dependentAmount: 0 });
});

test('a total stays as it was given, until one of its parts is changed', async () => {
  const parts = { qualifyingChildren: 2, otherDependents: 0, otherTaxCredits: 0 };
  const { value, form, give } = await open({ ...elections, ...parts, dependentAmount: 4000 });
  // a field that is left gives its value again
  form.get('federalTaxForm.qualifyingChildren')!.setValue(2);
  expect(value()['federalTaxForm']).toMatchObject({ ...parts, dependentAmount: 4000 });
  form.get('federalTaxForm.otherDependents')!.setValue(1);
  expect(value()['federalTaxForm']['dependentAmount']).toBe(4900);

  // the only part that was given
  await give({ taxSettings: { ...elections, qualifyingChildren: 2, dependentAmount: 4000 } });
  form.get('federalTaxForm.qualifyingChildren')!.setValue(null);
  expect(value()['federalTaxForm']['dependentAmount']).toBe(0);
});

test.each([
  ['another filing status', 'federal-filing-status-select', 'S'],
  ['no tax at all', 'subject-to-tax', false],
])('a total that was given up with %s doesn’t come back with a child that is only tried', async (_, hook, answer) => {
  const { value, form, choose } = await open(elections);
  await choose(hook, answer);
  for (const children of [1, null]) form.get('federalTaxForm.qualifyingChildren')!.setValue(children);
  expect(value()['federalTaxForm']['dependentAmount']).toBe(0);
});

test('a blank form waits for its answers; who isn’t subject to the tax claims nothing', async () => {
  const { fixture, value, form, choose, find } = await open(null);
  const resets = vi.fn();
  fixture.componentInstance.resetFormValidation.subscribe(resets);
  expect(form.valid).toBe(false);
  await choose('subject-to-tax', true);
  expect([form.valid, find('spouse-question')]).toEqual([false, null]);
  await choose('federal-filing-status-select', 'S');
  expect([form.valid, value()['federalTaxForm']['filingStatus'], resets.mock.calls.length]).toEqual([false, 'S', 1]);
  await choose('spouse-question', true);
  expect(form.valid).toBe(true);
  form.get('federalTaxForm')!.patchValue({ hasTwoJobs: true, otherIncome: 900, qualifyingChildren: 1 });
  expect(value()['federalTaxForm']).toMatchObject({ filingStatus: 'S2', dependentAmount: 2200 });

  // out of sight, the box for two jobs must not count
  await choose('spouse-question', false);
  expect(value()['federalTaxForm']['filingStatus']).toBe('S');

  await choose('subject-to-tax', false);
  const nothing = { filingStatus: 'T', selectorFilingStatus: '', otherIncome: 0, dependentAmount: 0 };
  expect(value()['federalTaxForm']).toMatchObject({ ...nothing, fedTaxExempt: true, hasMultipleJobs: null });
  expect([form.valid, find('federal-filing-status-select')]).toEqual([true, null]);
  await choose('subject-to-tax', true);
  expect(value()['federalTaxForm']).toMatchObject(nothing);
});

test('the form of a state has an exemption of its own', async () => {
  const { value, find } = await open({ ...elections, exempt: true }, true);
  expect(value()['stateTaxesForm']).toMatchObject({ exempt: true, followsFederal: true, selectorFilingStatus: '' });
  expect([value()['stateTaxesForm']['fedTaxExempt'], find('exempt-from-taxes-toggle')]).toEqual([undefined, null]);
});

test('who can’t see the screen hears, too, that the W-4 didn’t come', async () => {
  TestBed.configureTestingModule({
    providers: [provideKeysAsTexts(), { provide: ModalController, useValue: {} }],
  });
  TestBed.overrideComponent(SheetComponent, { set: { template: '<ng-content />', imports: [] } });
  const fixture = TestBed.createComponent(ModelMyPayW4PdfModalComponent);
  fixture.componentRef.setInput('pdfTitle', 'W-4');
  fixture.componentRef.setInput('pdf', signal(null));
  await fixture.whenStable();
  const alert = (fixture.nativeElement as HTMLElement).querySelector('[role=alert]');
  expect(alert?.textContent).toContain('mobile.pdf.pdfError');
});
