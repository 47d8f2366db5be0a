/*
 * Enters a weekly availability through up to three stacked dialogs: the form, the day and the time
 * picker. `form` is the lowest dialog and `top` whichever lies above the others at that moment, so
 * the steps rely on each dialog closing before the next one is used. The journal then shows what
 * was saved.
 */
import { expect, test } from './fixtures';
import { signIn } from './sign-in';

test('Tomás says when he can work, and takes a time out again', async ({ page, standIn }) => {
  await signIn(page, { user: 'tomas.rivera', at: '/schedule/availability' });
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Northlake Foods Inc.' }).click();
  const list = page.locator('wfm-availability-page');
  await list.getByRole('button', { name: 'Add' }).click();
  const form = page.locator('ion-modal').first();
  const top = page.locator('ion-modal').last();
  const pick = async (field: string, time: string) => {
    await top.getByRole('button', { name: field }).click();
    // Hands the picker its value through the event it would send itself, without turning its
    // wheels. "08:00" becomes 2024-03-18T08:00:00; the date is the same for all fields, and Friday
    // shows the time alone.
    await top.locator('ion-datetime').evaluate((element, value) => {
      element.dispatchEvent(new CustomEvent('ionChange', { detail: { value }, bubbles: true }));
    }, `2024-03-18T${time}:00`);
    await top.getByRole('button', { name: 'Done' }).click();
    // Two dialogs are left when the picker has closed, form and day. Before that, `top` could
    // still mean the picker.
    await expect(page.locator('ion-modal')).toHaveCount(2);
  };
  const submit = form.locator('[data-automation=form-submit]');

  await submit.click();
  await expect(form.getByText('This field is required.')).toBeVisible();
  await form.getByLabel('Description').fill('Night school');
  await form.getByRole('button', { name: 'Friday' }).click();
  await pick('Start time', '08:00');
  await pick('End time', '12:00');
  // Confirms the day alone; the whole entry is sent by `submit` afterwards.
  await top.locator('[data-automation=form-submit]').click();
  await expect(form.getByRole('button', { name: 'Friday' })).toContainText('8:00 am - 12:00 pm');
  await submit.click();

  const added = list.getByRole('button', { name: 'Night school' });
  await expect(added).toContainText('Always');
  const sent = (await standIn.journal(/availabilities$/)).filter(({ method }) => method === 'POST');
  // One POST in all, so the attempt with missing fields was stopped in the form.
  expect(sent).toHaveLength(1);

  await added.click();
  await form.getByRole('button', { name: 'Friday' }).click();
  await top.getByRole('button', { name: 'Delete time' }).click();
  await expect(form.getByRole('button', { name: 'Friday' })).toContainText('Unavailable');
});
