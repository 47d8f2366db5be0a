import { expect, test } from 'vitest';
import { DeductionRow, MmpDeductionAmountType } from '../model-my-pay.model';
import { ModelMyPayDeductionsFormComponent } from './deductions-form.component';
import { sectionOf } from './page-form.fixtures';

const deduction = (overrides: Partial<DeductionRow>): DeductionRow => ({
  recordId: 3,
  code: '401K',
  description: 'Savings',
  payType: MmpDeductionAmountType.PERCENT,
  flatAmount: 0,
  rateOrPct: 0.05,
  calculatedAmount: 100,
  calcMethod: '',
  taxCategory: { code: '401K', description: 'Retirement' },
  fromLastPayStatement: true,
  ...overrides,
});

test('deductions are changed, added and removed', async () => {
  const last = [
    deduction({ recordId: 3, taxCategory: null }),
    deduction({ recordId: 7, payType: 'flatamount' as never }),
  ];
  const { element, fixture, form, value, choose, find } = await sectionOf(ModelMyPayDeductionsFormComponent, {
    deductions: last,
    deductionsFromLastPayStatement: last,
    taxCategories: [{ code: 'VOL', description: 'Voluntary withholding' }],
  });
  const rows = () => value()['deductionsForm']['deductions'] as readonly Readonly<Record<string, unknown>>[];
  const click = async (button: string) => {
    element.querySelector<HTMLElement>(button)!.click();
    await fixture.whenStable();
  };
  // what the last pay had keeps its type, however the server spells it
  expect(find('deduction-1-pay-type-select-field')).toMatchObject({ disabled: true, selectText: 'pellix.FlatAmount' });
  expect(find('deduction-1-flat-amount-input-field')).not.toBeNull();
  expect([form.valid, form.dirty]).toEqual([true, false]);

  await click('#add-deduction');
  expect(rows()[2]).toMatchObject({ recordId: 8, payType: 'FlatAmount', taxCategory: 'VOL', flatAmount: 0 });
  expect([form.valid, form.dirty]).toEqual([false, true]);
  form.get('deductionsForm.deductions.2')!.patchValue({ description: 'Gym', flatAmount: 12.5 });
  expect([form.valid, rows()[2]['calculatedAmount']]).toEqual([true, 12.5]);

  await choose('deduction-2-pay-type-select-field', 'Percent');
  expect(rows()[2]).toMatchObject({ flatAmount: 0, rateOrPct: 0, calculatedAmount: 0 });
  form.get('deductionsForm.deductions.2.rateOrPct')!.setValue(null);
  expect(form.valid).toBe(false);

  await click('li:last-child button.info');
  expect(rows().map(({ recordId }) => recordId)).toEqual([3, 7]);
  expect(form.valid).toBe(true);
  await click('#add-deduction');
  expect(rows()[2]['recordId']).toBe(9);
});
