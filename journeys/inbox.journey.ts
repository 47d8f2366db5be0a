import { expect, test } from './fixtures';
import { settled } from './settled';
import { signIn } from './sign-in';

test('a change is approved: the inbox, its count and the person’s data follow', async ({ page, standIn }) => {
  await signIn(page, { at: '/inbox' });
  const inbox = page.locator('pxa-inbox-page');
  const tab = page.locator('pxa-tab-bar [data-automation="mobile.tabs.inbox"]');
  await inbox.getByRole('button', { name: /Grace Kim/ }).click();
  const request = page.locator('inbox-details-page');
  await expect(request).toContainText('Before: Tacoma');
  await request.getByRole('button', { name: 'Deny' }).click();
  const question = page.locator('ion-alert');
  // a refusal needs its reason
  await question.getByRole('button', { name: 'Deny' }).click();
  await expect(question).toBeVisible();
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(question).toHaveCount(0);

  await standIn.fault({ path: '*/actions', status: 409, times: 1 });
  await request.getByRole('button', { name: 'Approve', exact: true }).click();
  await question.getByRole('button', { name: 'Approve' }).click();
  await expect(page.getByText('That didn’t work.')).toBeVisible();
  await request.getByRole('button', { name: 'Approve', exact: true }).click();
  await question.getByRole('button', { name: 'Approve' }).click();
  await expect(inbox.getByRole('button', { name: /Priya Nair/ })).toBeVisible();
  await expect(inbox.getByRole('tabpanel', { name: 'To do' })).not.toContainText('Grace Kim');
  await expect(tab).toHaveAccessibleName('3 Inbox');
  await inbox.getByRole('tab', { name: 'Done' }).click();
  await expect(inbox.getByRole('tabpanel', { name: 'Done' })).toContainText('Grace Kim');

  await page.goto('/person/100326');
  await expect(page.locator('pxa-person-hub-page')).toContainText('Gig Harbor');
});

test('a request for time off is decided from the team’s list, which then knows it', async ({ page }) => {
  await signIn(page, { at: '/team/time-off' });
  await page.getByRole('button', { name: 'Northlake Foods Inc.' }).click();
  const team = page.locator('pxa-team-time-off-page');
  const asked = team.getByRole('button', { name: /Tom Rivera.*Pending/s });
  await asked.click();
  const request = page.locator('inbox-details-page');
  await expect(request).toContainText('My sister’s wedding');
  await request.getByRole('button', { name: 'Approve', exact: true }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Approve' }).click();
  await expect(asked).toHaveCount(0);
  await expect(team.getByRole('button', { name: /Tom Rivera.*Approved/s })).toHaveCount(2);
});

test('while one decision is on its way, the next request can be decided', async ({ page, standIn }) => {
  await signIn(page, { at: '/team/time-off' });
  await page.getByRole('button', { name: 'Northlake Foods Inc.' }).click();
  const approve = page.locator('inbox-details-page').getByRole('button', { name: 'Approve', exact: true });
  await standIn.fault({ path: '*/actions', hang: true });
  for (const name of ['Tom Rivera', 'Grace Kim']) {
    await page.getByRole('button', { name: new RegExp(`${name}.*Pending`, 's') }).click();
    await approve.click();
    await page.locator('ion-alert').getByRole('button', { name: 'Approve' }).click();
    await expect(approve).toBeDisabled();
    await page.goBack();
  }
  await expect.poll(async () => (await standIn.journal(/\/actions$/)).length).toBe(2);
});

test('the way back from a request leads to its place in the list', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 420 });
  await signIn(page, { at: '/inbox' });
  const last = page.locator('pxa-inbox-page').getByRole('tabpanel', { name: 'To do' }).getByRole('button').last();
  await last.scrollIntoViewIfNeeded();
  await last.click();
  await expect(page).not.toHaveURL(/\/inbox$/);
  await settled(page);
  await page.goBack();
  await settled(page);
  await expect(last).toBeInViewport();
});
