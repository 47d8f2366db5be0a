import { PLANT } from '../stand-in/time/work-place';
import { expect, test } from './fixtures';
import { signIn } from './sign-in';

const user = 'daniel.okafor';

test.describe('with the place', () => {
  test.use({ permissions: ['geolocation'], geolocation: PLANT });

  test('the clock takes one tap as one clock, a job from its search, and says why it refuses', async ({
    page,
    context,
    standIn,
  }) => {
    await signIn(page, { user, at: '/time/clock' });
    const clock = page.locator('pxa-time-clock');
    const clockOn = clock.getByRole('button', { name: 'Clock on', exact: true });
    const clockOff = clock.getByRole('button', { name: 'Clock off', exact: true });
    await expect(clock.getByText('Yesterday').first()).toBeVisible();
    // The start may need these answers in several places, yet each may be asked for only once.
    for (const path of [/user\/current$/, /user-locale$/, /accessible-elements$/])
      expect(await standIn.journal(path)).toHaveLength(1);
    // While the first request waits for these 700 ms, the second click of the double click
    // arrives. The single entry expected below shows that it sent nothing.
    await standIn.fault({ path: '*/pending-transaction', delay: 700, times: 1 });
    await clockOn.dblclick();
    await expect(clockOff).toBeEnabled();
    const sent = async () => (await standIn.journal(/pending-transaction$/)).map(({ body }) => body);
    // The offsets are in milliseconds: -18,000,000 is five hours behind UTC, and the hour of
    // daylight saving makes it four, -14,400,000.
    expect(await sent()).toEqual([
      {
        timeZone: { tzOffset: -14_400_000, rightNowInDST: 'T', tzDSTObserved: 'T', rawOffset: -18_000_000 },
        type: { id: 1, name: 'ON', locName: 'Clock on' },
        location: `${PLANT.latitude},${PLANT.longitude}`,
      },
    ]);
    // The last digit of the minute is left open because the clock may move on a little during the
    // test.
    await expect(clock.locator('li').first()).toContainText(/9:0\d AM\s*Today\s*Clock on/);

    await page.getByRole('button', { name: 'Transfer' }).click();
    await page.getByRole('button', { name: 'Change job' }).click();
    const options = page.locator('ion-modal');
    await options.getByRole('searchbox').fill('Job 4');
    await options.getByText('Job 42').click();
    await options.getByRole('button', { name: 'Transfer' }).click();
    await expect(clock.locator('li').first()).toContainText('Job');
    // The clock-on is the first entry, so the transfer is the second.
    expect((await sent())[1]).toMatchObject({ type: { name: 'JOB' }, job: 'J42' });

    // The new position is set before the reload, so the app starts again away from the plant.
    await context.setGeolocation({ latitude: 45.5, longitude: -73.5 });
    await page.reload();
    await clockOff.click();
    await expect(page.getByText('You are too far from the plant to clock.')).toBeVisible();
    // A refusal must leave the button usable for another try.
    await expect(clockOff).toBeEnabled();
  });
});

test('the company insists on the place: without it nobody clocks', async ({ page }) => {
  await signIn(page, { user, at: '/time/clock' });
  const clock = page.locator('pxa-time-clock');
  await expect(clock.getByText(/Time clock needs your location/)).toBeVisible();
  await expect(clock.getByRole('button', { name: 'Clock on' })).toHaveCount(0);
  await expect(clock.getByRole('button', { name: 'Transfer' })).toBeDisabled();
});

test('a manager sees who is missing, page by page who is to come, and what somebody does now', async ({
  page,
  standIn,
}) => {
  await signIn(page, { user, at: '/time/my-staff' });
  const staff = page.locator('selmo-my-staff-page');
  await expect(staff.getByRole('tab', { name: 'Absent' })).toContainText('3');
  await expect(staff.locator('selmo-my-staff-row')).toHaveCount(3);
  await staff.getByRole('tab', { name: 'Scheduled' }).click();
  await expect(staff.locator('selmo-my-staff-row')).toHaveCount(30);
  await staff.locator('selmo-my-staff-row').last().scrollIntoViewIfNeeded();
  // Scrolling to the last of 30 rows brings the other 5.
  await expect(staff.locator('selmo-my-staff-row')).toHaveCount(35);
  const rows = (await standIn.journal(/staff\/employees$/)).map(({ query }) => `${query['status']} ${query['index']}`);
  // The index is the number of rows already there, so the second page starts at 30. The three
  // absent people need no second request.
  expect(rows).toEqual(['absent 0', 'scheduled 0', 'scheduled 30']);

  const ines = staff.getByRole('button', { name: 'Moreau, Inès', exact: true });
  await ines.click();
  await expect(staff.getByText('Last punch')).toBeVisible();
  await expect(staff.getByText('Tue, Mar 19, 2024')).toBeVisible();
  await expect(staff.getByRole('button', { name: 'Call Moreau, Inès' })).toBeEnabled();
  await ines.click();
  await expect(staff.getByText('Last punch')).toHaveCount(0);
});
