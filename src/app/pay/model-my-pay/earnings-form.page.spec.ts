import { expect, test } from 'vitest';
import { ModelMyPayEarningsFormComponent } from './earnings-form.component';
import { sectionOf } from './forms/page-form.fixtures';
import { earning } from './model-my-pay.fixtures';
import { MmpPayType } from './model-my-pay.model';

const ids = (...all: readonly number[]) => all.map((recordId) => earning({ recordId }));

async function earningsWith(inputs: object) {
  const section = await sectionOf(ModelMyPayEarningsFormComponent, inputs);
  const click = async (selector: string) => {
    section.element.querySelector<HTMLElement>(selector)!.click();
    await section.fixture.whenStable();
  };
  const rows = () => section.value()['earningsForm']['earnings'] as readonly Readonly<Record<string, unknown>>[];
  return {
    ...section,
    rows,
    add: () => click('#add-earning-button-id'),
    remove: (row: string) => click(`${row} .info`),
  };
}

test('earnings are added, changed and removed', async () => {
  const { form, rows, add, remove, choose, find, element, give } = await earningsWith({
    earnings: ids(1, 2),
    earningsFromLastPayStatement: ids(1, 2, 3, 4, 5),
  });
  expect([form.valid, form.dirty]).toEqual([true, false]);
  await add();
  await add();
  expect(rows().map(({ recordId }) => recordId)).toEqual([1, 2, 6, 7]);
  expect(rows()[3]).toMatchObject({ description: '', payType: 'FlatAmount', flatAmount: 0 });
  expect([form.valid, form.dirty]).toEqual([false, true]);
  form.get('earningsForm.earnings.2.description')!.setValue('Overtime');
  form.get('earningsForm.earnings.3.description')!.setValue('Gift');
  form.get('earningsForm.earnings.3.hours')!.setValue(null);
  expect(form.valid).toBe(true);

  await choose('earning-type-3-select', MmpPayType.HoursPayRate);
  expect([form.valid, !!find('earning-hours-3'), !!find('earning-flat-amount-3')]).toEqual([false, true, false]);
  await remove('li:last-child');
  expect([form.valid, rows().length]).toEqual([true, 3]);
  expect(document.activeElement?.id).toBe('earning-header-id-2');
  await give({ earnings: [] });
  expect(element.textContent).toContain('mobile.pay.modelMyPay.YouHaveNoEarnings');
  expect(form.valid).toBe(true);
});

test('an earning is free of the taxes that are ticked, and of those that the employee doesn’t pay', async () => {
  const { form, fixture, rows, give, find, add } = await earningsWith({
    earnings: [earning({ exemptFromLocal: true, exemptFromMED: true })],
  });
  const box = form.get('earningsForm.earnings.0.taxExempt')!;
  expect([box.value, !!find('earning-exempt-local-0')]).toEqual([true, true]);
  box.setValue(false);
  await fixture.whenStable();
  expect(rows()[0]).toMatchObject({ exemptFromLocal: false, exemptFromMED: true });
  expect(find('earning-exempt-local-0')).toBeNull();

  await give({ exemptFromSocSetup: true });
  expect([box.value, box.disabled]).toEqual([true, true]);
  expect(find('earning-exempt-soc-0')).toHaveProperty('disabled', true);
  await give({ exemptFromSocSetup: false });
  expect([box.value, box.disabled, rows()[0]['exemptFromSOC']]).toEqual([false, false, false]);

  box.setValue(true);
  await add();
  expect(box.value).toBe(true);
});
