import { expect, test } from './fixtures';
import { signIn } from './sign-in';

const user = 'daniel.okafor';

test('a part of a shift is offered for a coworker’s', async ({ page, standIn }) => {
  await signIn(page, { user, at: '/schedule' });
  const friday = page.locator('selmo-my-schedule-list li').filter({ hasText: 'Job 05' });
  await friday.getByRole('button', { name: 'More actions' }).click();
  await page.getByText('Swap with a coworker').click();
  const form = page.locator('selmo-shift-swap-request');
  await form.getByRole('button', { name: 'From' }).click();
  // The form is itself in a modal, so the last one is the picker that has just opened over it.
  const wheels = page.locator('ion-modal').last();
  // as they tell it
  await wheels.locator('ion-datetime').evaluate((element) => {
    element.dispatchEvent(new CustomEvent('ionChange', { detail: { value: '2024-03-22T12:00:00' } }));
  });
  await wheels.getByRole('button', { name: 'Done' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(1);

  await form.getByRole('button', { name: 'Choose a coworker' }).click();
  const coworkers = page.locator('selmo-shift-swap-select-coworker');
  await coworkers.getByRole('button', { name: '2 filters' }).click();
  const filter = page.locator('selmo-shift-swap-coworker-filter');
  await filter.getByRole('button', { name: 'Team' }).click();
  await page
    .locator('selmo-shift-swap-coworker-filter-select')
    .getByRole('button')
    .filter({ hasText: 'Receiving' })
    .click();
  await filter.getByRole('button', { name: 'Apply' }).click();
  // Two filters are set from the start and the team makes three, so this count shows that the
  // choice was applied before the first coworker is taken.
  await expect(coworkers.getByRole('button', { name: '3 filters' })).toBeVisible();
  await coworkers.locator('selmo-shift-swap-coworker-list').getByRole('button').first().click();

  const schedules = page.locator('selmo-shift-swap-side-by-side');
  // The part runs from the chosen noon to the end of the shift at 4 PM, which nobody had to enter.
  await expect(schedules.getByText('12:00 PM – 4:00 PM')).toBeInViewport();
  await schedules
    .getByRole('button', { name: /^Choose the shift on March 2[5-8]/ })
    .first()
    .click();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await form.getByRole('button', { name: 'Submit' }).click();
  await page.getByRole('button', { name: 'Agree and send' }).click();
  await expect(page.getByText('Your request was sent.')).toBeVisible();
  // The same address may be asked with other methods, so only a POST counts. With none, `sent` is
  // undefined and the matcher fails with a readable message.
  const [sent] = (await standIn.journal(/shift-swap\/requests$/)).filter(({ method }) => method === 'POST');
  expect(sent?.body).toMatchObject({
    type: 2,
    myShift: { startTime: '2024-03-22T12:00:00', endTime: '2024-03-22T16:00:00' },
  });
});

test('a manager compares both schedules and approves a swap that waits in the inbox', async ({ page }) => {
  await signIn(page, { user, at: '/inbox' });
  const inbox = page.locator('pxa-inbox-page');
  const waiting = inbox.getByRole('button', { name: /Shift swap/ });
  await waiting.click();
  const request = page.locator('selmo-shift-swap-review-page');
  await expect(request.getByText('My daughter has a concert that evening.')).toBeVisible();
  await request.getByRole('button', { name: 'Compare' }).click();
  const schedules = page.locator('selmo-shift-swap-side-by-side');
  await expect(schedules.getByRole('img', { name: 'To be swapped' })).toHaveCount(2);
  await schedules.getByRole('button', { name: 'Approve' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Approve' }).click();
  await expect(page.getByText('Your decision was recorded.')).toBeVisible();
  await expect(request).toHaveCount(0);
  await expect(waiting).toHaveCount(0);
});
