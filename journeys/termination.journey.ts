import { expect, test } from './fixtures';
import { signIn } from './sign-in';

test('an employment in Canada ends, and how it has ended is put right', async ({ page, standIn }) => {
  await standIn.send('POST', '/settings', { changes: 'applied' });
  await signIn(page, { at: '/person/200087/personal' });
  const personal = page.locator('pxa-personal-page');
  const form = page.locator('pxa-edit-termination');
  const submit = form.locator('[data-automation=form-submit]');
  const choose = async (label: RegExp, option: string) => {
    await form.getByRole('button', { name: label }).click();
    const list = page.locator('pxa-selector-modal');
    await list.getByText(option, { exact: true }).click();
    await list.getByRole('button', { name: 'Select' }).click();
    await expect(list).toHaveCount(0);
  };
  const sent = async () =>
    (await standIn.journal(/\/terminate$/)).map(({ body }) => body as Record<string, unknown> | undefined);

  const open = async () => {
    await personal.getByRole('button', { name: 'More actions' }).click();
    await page.getByText('Terminate', { exact: true }).click();
  };
  // a form that can't be filled goes by itself, also while it still comes into place
  await standIn.fault({ path: '*/termination-reasons', status: 500, times: 1 });
  await open();
  await expect(page.getByText('Something went wrong. Please try again.')).toBeVisible();
  await expect(page.locator('#termination-modal')).toHaveCount(0);
  await open();
  await form.getByRole('button', { name: /^Termination date/ }).click();
  const calendar = page.locator('pxa-date-sheet');
  await calendar.getByRole('button', { name: /March 21/ }).dispatchEvent('click');
  await calendar.locator('[data-automation=date-done]').click();
  await expect(calendar).toHaveCount(0);
  await expect(form.getByRole('button', { name: /^Last day worked/ })).toContainText('21');
  await choose(/^Reason(?! for)/, 'Resignation');
  await submit.click();
  await expect(form).toContainText('This field is required.');
  expect(await sent()).toEqual([]);
  await form.getByRole('checkbox', { name: 'Issue a record of employment' }).click();
  await submit.click();
  await expect(page.getByText('The termination of Chloé Tremblay was saved.')).toBeVisible();
  await expect(form).toHaveCount(0);

  await personal.getByRole('button', { name: 'This employment is going to end' }).click();
  const information = page.locator('pxa-termination-info');
  await expect(information).toContainText('Mar 21, 2024');
  await information.getByRole('button', { name: 'Edit' }).click();
  await expect(form.getByRole('heading', { name: 'Edit termination' })).toBeVisible();
  await choose(/^Reason for the record/, 'E Quit');
  await submit.click();
  await expect(form).toHaveCount(0);

  const [first, second] = await sent();
  expect(first).not.toHaveProperty('roeIssueReasonCode');
  expect(second).toMatchObject({ roeIssueReasonCode: { code: 'E' }, terminationDate: first?.['terminationDate'] });
  expect(first?.['terminationDate']).toBe(Date.UTC(2024, 2, 21));
});
