import { Locator, Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { settled } from './settled';
import { signIn } from './sign-in';
import { swipeBack } from './touch';

const modal = (page: Page) => page.locator('ion-modal').last();
/** A number is written out while its field has no focus. */
const enter = async (field: Locator, text: string) => {
  await field.click();
  await field.fill(text);
};
const submit = (page: Page) => page.locator('ion-modal [data-automation=form-submit]').click();
const choose = async (page: Page, label: string, option: string) => {
  await modal(page).getByRole('button', { name: label }).click();
  await modal(page).getByText(option, { exact: true }).click();
  await modal(page).getByRole('button', { name: 'Select' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(1);
};

test('an account is added, shown with its end only, and changed; a Canadian one waits for approval', async ({
  page,
  standIn,
}) => {
  await signIn(page);
  await page.goto('/pay');
  const summary = page.locator('pxa-direct-deposit-summary');
  await expect(summary).toContainText('Rainy day');
  await summary.getByRole('button', { name: 'View all accounts' }).click();
  const list = page.locator('pxa-direct-deposit-list-page');
  await list.getByRole('button', { name: 'Add account' }).click();

  await choose(page, 'Company', 'Northlake Foods Inc.');
  await choose(page, 'Account type', 'Savings');
  await modal(page).getByRole('textbox', { name: 'Routing number' }).fill('110000001');
  await modal(page).getByRole('textbox', { name: 'Account number' }).fill('5550001234');
  await choose(page, 'Deposit type', 'Percent');
  await enter(modal(page).locator('pxa-percent-input input'), '10');
  await submit(page);
  await expect(modal(page)).toContainText('Routing number: please check this entry');
  await modal(page).getByRole('textbox', { name: 'Routing number' }).fill('110000000');
  await submit(page);
  await expect(page.getByText('Your direct deposit was changed.')).toBeVisible();
  await expect(list).toContainText('Savings ***1234');
  await expect(list).toContainText('10.00%');

  await list.getByRole('button', { name: 'Savings ***1234' }).click();
  const detail = page.locator('pxa-direct-deposit-detail-page');
  await expect(detail.getByText('5550001234')).toHaveCount(0);
  await detail.getByRole('button', { name: 'Show account number' }).click();
  await expect(detail.getByText('5550001234')).toBeVisible();

  await page.goto('/pay/direct-deposit/C2/1');
  await detail.getByRole('button', { name: 'Edit amount' }).click();
  await enter(modal(page).locator('pxa-percent-input input'), '40');
  // the field stands in a form inside the form
  await page.keyboard.press('Enter');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(detail).toContainText('60.00%');
  await page.goto('/pay/direct-deposit');
  await expect(list.locator('pxa-pending-items-list-item').first()).toContainText('1');

  // an account that is gone takes its page along: its place is another's now
  await list.getByRole('button', { name: 'Savings ***1234' }).click();
  await detail.getByRole('button', { name: 'More actions' }).click();
  await page.getByRole('button', { name: 'Delete' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Delete' }).click();
  await expect(list).toContainText('Rainy day');
  await expect(list).not.toContainText('***1234');
  const sent = (await standIn.journal(/direct-deposits/)).filter(({ method }) => method !== 'GET');
  expect(sent.map(({ method }) => method)).toEqual(['POST', 'PUT', 'DELETE']);
});

test('after a deletion the next account is opened, and changed, at its new place, however late that is known', async ({
  page,
  standIn,
}) => {
  await signIn(page, { at: '/pay/direct-deposit/C1/1' });
  const [list, detail] = [page.locator('pxa-direct-deposit-list-page'), page.locator('pxa-direct-deposit-detail-page')];
  const confirm = async (what: string) => {
    await detail.getByRole('button', { name: 'More actions' }).click();
    await page.getByRole('button', { name: what }).click();
    await page.locator('ion-alert').getByRole('button', { name: what }).click();
  };
  await expect(detail).toContainText('***4410');
  await standIn.fault({ path: '*/myself/direct-deposits', delay: 1_500 });
  await confirm('Delete');
  await list.getByRole('button', { name: '***2207' }).click();
  await standIn.repair();
  await expect(detail).toContainText('***2207');
  await confirm('Make inactive');
  await expect(detail).toContainText('Inactive');
  const sent = (await standIn.journal(/direct-deposits/)).filter(({ method }) => method !== 'GET');
  expect(sent.map(({ method, path }) => `${method} ${path.split('direct-deposits/')[1]}`)).toEqual([
    'DELETE 1',
    'PUT 1/inactivate',
  ]);
});

test('a contribution of 7 percent is saved as such, and a refused one stays in the form', async ({ page, standIn }) => {
  await signIn(page);
  await page.goto('/pay/retirement');
  const hub = page.locator('pxa-retirement-hub');
  await expect(hub).toContainText('$1,620.00');
  // with the dollars of the Canadian plan
  await expect(hub).not.toContainText('$1,695.00');
  await hub.getByRole('button', { name: /401\(k\) savings plan/ }).click();
  const detail = page.locator('pxa-retirement-detail');
  await expect(detail).toContainText('6.00%');
  await detail.getByRole('button', { name: 'Edit' }).click();
  const share = modal(page).locator('pxa-percent-input input');
  await enter(share, '13.13');
  await standIn.fault({ path: '*/retirement-plans/401K', method: 'PUT', status: 500 });
  await submit(page);
  await expect(page.getByText('Your contribution wasn’t changed. Please try again.')).toBeVisible();
  await expect(share).toHaveValue('13.13%');
  await standIn.repair();
  await enter(share, '7');
  await submit(page);
  await expect(detail).toContainText('7.00%');

  await detail.getByRole('button', { name: 'Edit' }).click();
  await enter(share, '8');
  await standIn.fault({ path: '*/retirement-plans/401K', method: 'PUT', status: 500 });
  await submit(page);
  await expect(page.getByText('Your contribution wasn’t changed. Please try again.')).toBeVisible();
  // the message over the form doesn't keep the key from it
  await page.keyboard.press('Escape');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Close' }).click();
  await expect(modal(page)).toHaveCount(0);
});

test('third-party pay of the chosen company, also on the way back; benefits with their coverage', async ({ page }) => {
  await signIn(page);
  await page.goto('/pay/third-party/C1');
  const hub = page.locator('pxa-third-party-pay-hub');
  const rows = hub.locator('pxa-third-party-pay-history-list li');
  await expect(hub.getByRole('heading', { name: '2023' })).toBeVisible();
  await hub.getByRole('combobox', { name: 'Company' }).selectOption('Northlake Foods Canada Ltd.');
  await expect(rows).toHaveCount(2);
  await rows.first().getByRole('button').click();
  const statement = page.locator('pxa-third-party-pay-details');
  await expect(statement).toContainText('Northlake Foods Canada Ltd.');
  await statement.getByRole('button', { name: 'Back' }).click();
  await expect(statement).toHaveCount(0);
  await settled(page);
  await expect(rows).toHaveCount(2);
  await rows.first().getByRole('button').click();
  await swipeBack(statement, async () => undefined);
  await expect(statement).toHaveCount(0);
  await expect(rows).toHaveCount(2);

  await hub.getByRole('combobox', { name: 'Company' }).selectOption('Northlake Foods Inc.');
  await expect(rows).toHaveCount(50);
  await rows.nth(1).getByRole('button').click();
  await expect(statement).toContainText('Third-party sick pay');
  await statement.getByRole('tab', { name: 'Year to date' }).click();
  await expect(statement.locator('pxa-third-party-pay-summary')).toContainText('Northlake Foods Inc.');

  await page.goto('/benefits');
  const benefits = page.locator('pxa-benefits');
  await benefits.getByRole('button', { name: /Dental/ }).click();
  await expect(page.locator('pxa-benefit-details')).toContainText('80.00 %');
});
