import { expect, test } from './fixtures';
import { settled } from './settled';
import { signIn } from './sign-in';

test('a W-4 is filled in, corrected, read, signed and in force', async ({ page, standIn }) => {
  await signIn(page, { at: '/pay' });
  await page.getByRole('button', { name: /Tax withholding/ }).click();
  const list = page.locator('pxa-withholding-forms-list');
  const [current, history] = [0, 1].map((at) => list.locator('pxa-section').nth(at));
  await expect(current!).toContainText('Form W-4 (2023)');
  // a tap on a page that still slides in first scrolls to its button, and so swipes to the other tab
  await settled(page);
  await current!.getByRole('button', { name: 'Update' }).click();

  const modal = page.locator('pxa-withholding-form-update');
  const extra = modal.frameLocator('iframe').getByLabel('Extra withholding each pay');
  await extra.fill('a lot');
  await modal.getByRole('button', { name: 'Continue' }).click();
  await expect(modal).toContainText('Please check the marked fields.');
  await extra.fill('25');
  await modal.getByRole('button', { name: 'Continue' }).click();
  await expect(modal.locator('pxa-pdf-viewer canvas')).toBeVisible();
  // back to the answers, which are still there
  await modal.locator('[data-automation=pdf-cancel-button]').click();
  await expect(extra).toHaveValue('25');
  await modal.getByRole('button', { name: 'Continue' }).click();

  const submit = modal.getByRole('button', { name: 'Submit' });
  const agree = page.locator('ion-alert').getByRole('button', { name: 'I agree' });
  await standIn.fault({ path: '*/fe-forms/W4', method: 'POST', status: 500, delay: 1000 });
  await submit.click();
  await expect(page.locator('ion-alert')).toContainText('Under penalties of perjury');
  await agree.click();
  // it is on its way: no way back leads out of it
  await expect(modal).toHaveAttribute('aria-busy', 'true');
  await expect(modal).toContainText('Your form wasn’t submitted.');
  await standIn.repair();
  await submit.click();
  await agree.click();
  await expect(page.getByText('Your W-4 was submitted.')).toBeVisible();
  await expect(modal).toHaveCount(0);
  await expect(current!).toContainText('Form W-4 (2024)');
  await expect(history!).toContainText('Form W-4 (2023)');

  await current!.getByRole('link').click();
  const detail = page.locator('pxa-withholding-form-detail');
  await expect(detail).toContainText('$25.00');
  await detail.locator('[data-automation=view-pdf]').click();
  await expect(page.locator('pxa-withholding-form-history-pdf-modal canvas')).toBeVisible();
});

test('a Canadian form waits for approval; its engine may fail to come', async ({ page, standIn }) => {
  await signIn(page, { at: '/withholding-forms-canada?taxType=provincial', user: 'chloe.tremblay' });
  const list = page.locator('pxa-withholding-forms-list');
  await standIn.fault({ path: '*/public/form-engine.js', status: 500 });
  await list.getByRole('button', { name: 'Add or update' }).click();
  const modal = page.locator('pxa-withholding-form-update');
  await expect(modal).toContainText('We couldn’t open this form.');
  await standIn.repair();
  await modal.getByRole('button', { name: 'Try again' }).click();
  await modal.frameLocator('iframe').getByLabel('Total claim amount').fill('13000');
  await modal.getByRole('button', { name: 'Continue' }).click();
  await modal.getByRole('button', { name: 'Submit' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'I agree' }).click();
  await expect(list).toContainText('Forms that wait for approval: 1');
  await expect(list.getByText('Form TD1ON (2024)')).toHaveCount(1);
  await list.getByRole('button', { name: 'View' }).click();
  await expect(page.locator('pxa-inbox-list').getByText('Form TD1ON')).toBeVisible();
});
