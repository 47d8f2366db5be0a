/*
 * Punches in and out on the time clock and checks that each request belongs to the right company.
 * The company comes first: nothing else is asked of the server until it is chosen, and from then
 * on its id travels in the `coid` header. The tests compare the journal with the screen, since the
 * screen alone wouldn't show a request made for the wrong company. All of them start at the same
 * position with permission to read it.
 */
import { expect, test } from './fixtures';
import { signIn } from './sign-in';

const PLANT = { latitude: 43.6532, longitude: -79.3832 };
// Holds for every test here; the second one moves the device later on.
test.use({ permissions: ['geolocation'], geolocation: PLANT });

test('Maya chooses a company and checks in there; the other company’s clock is another one', async ({
  page,
  standIn,
}) => {
  await signIn(page, { at: '/time/clock' });
  const clock = page.locator('pxa-time-clock');
  const option = (name: string) => page.locator('ion-action-sheet').getByRole('button', { name });
  await expect(option('Northlake Foods Inc.')).toBeVisible();
  const asked = await standIn.journal(/\/(ta|wfm)\//);
  // Before the choice there is one request, for the list of companies, and it carries no company
  // id.
  expect(asked.map(({ path, headers }) => [path.split('/').at(-1), headers['coid']])).toEqual([
    ['component-companies', undefined],
  ]);
  await option('Northlake Foods Inc.').click();

  await clock.getByRole('button', { name: 'Check in', exact: true }).click();
  // The button opens a sheet, and its option of the same name makes the punch.
  await option('Check in').click();
  await expect(page.getByText('Your punch was recorded.')).toBeVisible();
  await expect(clock.getByText(/^Working for/)).toBeVisible();
  const sent = await standIn.journal(/ta\/punches$/);
  expect(sent).toHaveLength(1);
  // The time goes out in UTC, hence the Z at the end, along with the position of the device.
  expect(sent[0]).toMatchObject({
    headers: { coid: 'C1' },
    body: { type: 'CHECK_IN', timestamp: expect.stringMatching(/Z$/) as unknown, lmMap: {}, ...PLANT },
  });

  await page.reload();
  // Company and punch both outlast a reload, and the question doesn't come back.
  await expect(clock.getByText(/^Working for/)).toBeVisible();
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);

  // Forgets the first company's requests, so that those read below were made after this point.
  await standIn.clearJournal();
  await clock.getByRole('button', { name: 'Northlake Foods Inc.' }).click();
  await option('Northlake Foods Canada Ltd.').click();
  await clock.getByRole('button', { name: 'Check in', exact: true }).click();
  await option('Check in').click();
  await expect(clock.getByText(/^Working for/)).toBeVisible();
  // The list of companies is left out because it is asked for without an id, as seen above.
  const ofOther = (await standIn.journal(/\/(ta|wfm)\//)).filter(({ path }) => !path.endsWith('component-companies'));
  // A set ignores how many requests there were; a single one still sent for C1 would make it
  // differ.
  expect(new Set(ofOther.map(({ headers }) => headers['coid']))).toEqual(new Set(['C2']));
  // The device still reports its position, but the punch for this company goes without it.
  expect(ofOther.find(({ method }) => method === 'POST')?.body).toMatchObject({ latitude: null, longitude: null });
});

test('a transfer offers the jobs of its location; away from work a punch doesn’t count', async ({
  page,
  context,
  standIn,
}) => {
  await signIn(page, { user: 'tomas.rivera', at: '/time/clock' });
  const clock = page.locator('pxa-time-clock');
  const option = (name: string) => page.locator('ion-action-sheet').getByRole('button', { name });
  await option('Northlake Foods Inc.').click();
  await clock.getByRole('button', { name: 'Check in', exact: true }).click();
  await option('Check in').click();
  await clock.getByRole('button', { name: 'Transfer' }).click();

  const form = page.locator('ion-modal').first();
  // With the form alone on show, both locators mean the same dialog; once a list opens, `list` is
  // the upper one.
  const list = page.locator('ion-modal').last();
  const choose = async (field: string, search: string, name: string) => {
    await form.getByRole('button', { name: field }).click();
    await list.getByRole('searchbox').fill(search);
    await list.getByText(name, { exact: true }).click();
    await list.getByRole('button', { name: 'Select' }).click();
    // The list has to be gone before the next field is clicked, or it could still cover the form.
    await expect(page.locator('ion-modal')).toHaveCount(1);
  };
  await choose('Job', 'line 44', 'Line 44 scheduling');
  await choose('Location', 'head', 'Head office');
  // no lines are scheduled there
  await expect(form.getByRole('button', { name: 'Job' })).not.toContainText('Line 44');
  // Submitted without a job, since the new location has dropped it. The form stays open, and the
  // next step chooses another.
  await form.locator('[data-automation=form-submit]').click();
  await choose('Job', '', 'Inventory count');
  await form.locator('[data-automation=form-submit]').click();
  await expect(clock.getByText('Head office, Inventory count')).toBeVisible();
  // The last punch, as the check-in comes before it in the journal. The ids are those of the
  // location and job just chosen.
  expect((await standIn.journal(/ta\/punches$/)).at(-1)?.body).toMatchObject({
    type: 'TRANSFER',
    lmMap: { LOCATION: 'L03', JOB: 'J02' },
  });

  // Roughly 500 km from the place where he checked in.
  await context.setGeolocation({ latitude: 45.5, longitude: -73.5 });
  await page.reload();
  await clock.getByRole('button', { name: 'Check out' }).click();
  await option('Check out').click();
  await expect(page.getByText('You are too far from work to punch.')).toBeVisible();
  // The refused punch changes nothing: he is still at work.
  await expect(clock.getByText(/^Working for/)).toBeVisible();
  await clock.getByRole('button', { name: /Away from your work location/ }).click();
  await expect(page.locator('ion-modal')).toContainText('Clocked');
});

test('who leaves the choice of a company goes home, and nothing waits for the next user', async ({ page, standIn }) => {
  await signIn(page, { at: '/time/clock' });
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Cancel' }).click();
  await expect(page).toHaveURL(/\/home/);
  await signIn(page, { user: 'tomas.rivera', at: '/time/clock' });
  // "Northlake" would match both companies' names, so a count of 1 means a single sheet with the
  // one company.
  await expect(page.locator('ion-action-sheet').getByRole('button', { name: 'Northlake' })).toHaveCount(1);
  const waited = (await standIn.journal(/\/(ta|wfm)\//)).filter(({ path }) => !path.endsWith('component-companies'));
  // Neither the cancelled choice nor the one still open has led to a request for a company.
  expect(waited).toEqual([]);
});
