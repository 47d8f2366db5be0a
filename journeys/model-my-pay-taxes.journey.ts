import { expect, test } from './fixtures';
import { signIn } from './sign-in';

test('a paycheck is reckoned for work in another state, with the local tax of its address', async ({
  page,
  standIn,
}) => {
  await signIn(page, { at: '/model-my-pay' });
  const modeller = page.locator('pxa-model-my-pay-detail');
  const find = (name: string) => page.locator(`[data-automation="${name}"]`);
  const netPay = modeller.locator('pxa-model-my-pay-header');
  const choose = async (field: string, option: string) => {
    await find(field).click();
    await page.getByRole('option', { name: option }).click();
  };
  await choose('state-select', 'New York');
  await find('add-tax-button').click();
  await page.getByRole('searchbox').fill('south broadway');
  await page.getByRole('button', { name: '40 South Broadway' }).click();
  await choose('City income tax-select', 'Yonkers resident surcharge');
  await find('available-taxes-save-button').click();
  await expect(find('local-tax-item-NY-YON')).toContainText('City income tax (resident)');

  const before = await netPay.innerText();
  await modeller.getByRole('button', { name: 'Calculate' }).click();
  await expect(netPay).not.toHaveText(before);
  // the header also changes while the answer is on its way
  const sent = () => standIn.journal(/\/pay-statements\/calculate$/);
  await expect.poll(async () => (await sent()).length).toBe(1);
  expect((await sent())[0]?.body).toMatchObject({
    stateAbbreviation: 'NY',
    stateTaxSettings: { filingStatus: 'S', totalAllowancesClaimed: 1 },
    localTaxes: [{ taxCode: 'NY-YON', typeDescription: 'City income tax' }],
  });
});
