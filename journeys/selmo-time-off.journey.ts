import { expect, test } from './fixtures';
import { signIn } from './sign-in';

const user = 'daniel.okafor';

test('part of a day is asked for; what the server has against another day keeps the form open', async ({
  page,
  standIn,
}) => {
  await signIn(page, { user, at: '/time-off' });
  const hub = page.locator('pxa-time-off-hub');
  // what the latest pay statement says
  await expect(hub.getByText('49 Hours').first()).toBeVisible();
  // all of them are here, but only their page says what will be left at the end of the year
  await expect(
    hub.locator('selmo-time-off-balances-list-summary').getByRole('button', { name: 'View all' }),
  ).toBeVisible();
  await hub.getByRole('button', { name: 'Request time off' }).click();
  const form = page.locator('selmo-time-off-request-form');
  // Opens a field's picker, hands it a value as its own change event and confirms. It returns only
  // when the form's modal is the one left, so calls can follow each other without meeting a picker
  // that is still closing.
  const choose = async (field: string, value: string) => {
    await form.getByRole('button', { name: field }).click();
    const sheet = page.locator('ion-modal').last();
    // as its calendar and its wheels tell it
    await sheet.locator('ion-datetime').evaluate((element, chosen) => {
      element.dispatchEvent(new CustomEvent('ionChange', { detail: { value: chosen } }));
    }, value);
    await sheet.getByRole('button', { name: 'Done' }).click();
    await expect(page.locator('ion-modal')).toHaveCount(1);
  };
  await choose('Start date', '2024-03-23');
  await expect(form.getByText('49 Hours left on Mar 23, 2024')).toBeVisible();
  // first and last day change one after the other: their balance is asked for once
  const balances = (await standIn.journal(/time-off\/balance$/)).map(({ query }) => query['start']);
  // Other dates may have been asked for as well, so only the requests that start on the chosen day
  // are counted.
  expect(balances.filter((start) => start === '2024-03-23T00:00:00')).toHaveLength(1);
  await form.getByText('Only part of the day').click();
  // Only the time of these values counts, not their date: 09:00 to 13:30 on March 18 becomes 4.5
  // hours on whichever day the form holds.
  await choose('Start time', '2024-03-18T09:00:00');
  await choose('End time', '2024-03-18T13:30:00');
  const submit = page.locator('[data-automation=form-submit]');
  await submit.click();
  await expect(form.getByText('Errors and warnings')).toBeVisible();
  await expect(form.getByText(/don’t work that day/)).toBeVisible();
  // Only the day is chosen anew. The times stay as they were, which the 4.5 hours in the list and
  // 0900 to 1330 in the request confirm.
  await choose('Start date', '2024-03-25');
  await submit.click();
  await expect(form).toHaveCount(0);
  const first = hub.locator('selmo-time-off-requests-list-item').first();
  await expect(first).toContainText('Mar 25, 2024');
  await expect(first).toContainText('4.5 hours');
  await expect(first).toContainText('Pending');
  const sent = (await standIn.journal(/time-off\/requests$/)).filter(({ method }) => method === 'POST');
  // The refused attempt may stand in the journal too, so the last POST is the one that was
  // accepted.
  expect(sent.at(-1)?.body).toMatchObject({
    type: 'REQUEST',
    days: [{ from: '0900', to: '1330', fullDay: false, date: '2024-03-25T00:00:00.000Z' }],
  });

  await first.getByRole('button').click();
  const detail = page.locator('selmo-requests-detail-user-page');
  await detail.getByRole('checkbox').click();
  await page.getByRole('button', { name: 'Cancel time off' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'OK' }).click();
  await expect(detail.getByText('Canceled')).toBeVisible();
});

test('a manager says who stands in, approves one day and denies the other', async ({ page, standIn }) => {
  await signIn(page, { user, at: '/team/time-off' });
  const list = page.locator('selmo-time-off-team-requests-list');
  await list.getByRole('button', { name: 'Abbott, Amina' }).click();
  const detail = page.locator('selmo-requests-detail-manager-page');
  const days = detail.getByRole('checkbox');
  const approve = page.getByRole('button', { name: 'Approve', exact: true });
  // No day is ticked yet, so this tap must end in the hint. It must not send an approval either,
  // because the first entry of the journal is later expected to be the one with the relief status.
  await approve.click();
  await expect(page.getByText('Choose at least one day first.')).toBeVisible();
  await page.locator('ion-alert').getByRole('button').click();
  await days.first().click();
  // the server is asked before the form opens
  await standIn.fault({ path: '*/plugin-requirement', delay: 500, times: 1 });
  // The half second of delay leaves time to see the button disabled while the answer is awaited.
  await approve.click();
  await expect(approve).toBeDisabled();
  const relief = page.locator('pxa-selmo-time-off-approval-zorv');
  await expect(relief.getByText('Somebody stands in')).toBeVisible();
  await page.locator('[data-automation=form-submit]').click();
  await expect(page.getByText('Your approval was saved.')).toBeVisible();
  await expect(detail.getByText('Approved', { exact: true })).toBeVisible();
  expect((await standIn.journal(/approvals$/))[0]?.body).toMatchObject({
    pluginData: { 'es-zorvTimeOffPlannerPlugin': { reliefStatus: 'COVERED' } },
  });

  await days.last().click();
  await page.getByRole('button', { name: 'Deny', exact: true }).click();
  await page.locator('ion-alert').getByRole('textbox').fill('We need you');
  await page.locator('ion-alert').getByRole('button', { name: 'OK' }).click();
  await expect(detail.getByText('We need you')).toBeVisible();
  // With one day approved and the other denied, nothing is left to decide, so the button has to
  // go.
  await expect(approve).toHaveCount(0);
});
