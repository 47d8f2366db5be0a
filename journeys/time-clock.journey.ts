import { expect, test } from './fixtures';
import { signIn } from './sign-in';

const PLANT = { latitude: 43.6532, longitude: -79.3832 };

test.describe('punching', () => {
  test.use({ permissions: ['geolocation'], geolocation: PLANT });

  test('a double tap is one punch with the true place; the row leads to what was recorded', async ({
    page,
    standIn,
  }) => {
    await signIn(page, { user: 'priya.nair' });
    await page.goto('/time/clock');
    const clock = page.locator('pxa-time-clock');
    await expect(clock.getByText('Clocked out').first()).toBeVisible();
    await standIn.fault({ path: '*/tavro/punch', delay: 700, times: 1 });
    await clock.getByRole('button', { name: 'Punch', exact: true }).dblclick();
    await expect(page.getByText('Your punch was recorded.')).toBeVisible();
    const sent = await standIn.journal(/tavro\/punch$/);
    expect(sent.map(({ body }) => body)).toEqual([
      {
        gpsLatitudeCoordinate: PLANT.latitude,
        gpsLongitudeCoordinate: PLANT.longitude,
        groups: [],
        isTransfer: false,
      },
    ]);
    const newest = clock.locator('tavro-time-clock-recent-activity-list-item').first();
    await expect(newest).toContainText('Clocked in');
    await expect(newest).toContainText('Today');
    await newest.getByRole('button').click();
    const detail = page.locator('pxa-time-clock-punch-detail-page');
    await expect(detail).toContainText(`${PLANT.latitude}, ${PLANT.longitude}`);
    await page.reload();
    await expect(detail).toContainText('Clocked in');
  });

  test('a transfer takes a value from the second page of a search, and is refused away from work', async ({
    page,
    context,
    standIn,
  }) => {
    await signIn(page, { user: 'priya.nair' });
    await page.goto('/time/clock');
    const transfer = async () => {
      await page.getByRole('button', { name: 'Transfer' }).click();
      const form = page.locator('ion-modal').first();
      await form.getByRole('button', { name: 'Department' }).click();
      await page.locator('ion-modal').last().getByText('Packaging', { exact: true }).click();
      await page.locator('ion-modal').last().getByRole('button', { name: 'Select' }).click();
      await expect(page.locator('ion-modal')).toHaveCount(1);
      await form.locator('[data-automation=form-submit]').click();
    };
    await transfer();
    await expect(page.getByText('Your punch was recorded.')).toBeVisible();
    expect((await standIn.journal(/tavro\/punch$/)).at(-1)?.body).toMatchObject({
      isTransfer: true,
      groups: [{ groupNumber: 1, code: 'Packaging' }],
    });
    await context.setGeolocation({ latitude: 45.5, longitude: -73.5 });
    await page.reload();
    await transfer();
    await expect(page.getByText('You are too far from work to punch.')).toBeVisible();
  });
});

test('without the place there is no punch; once it is allowed the button comes back by itself', async ({
  page,
  context,
  standIn,
}) => {
  await context.setGeolocation(PLANT);
  await signIn(page, { user: 'priya.nair' });
  await page.goto('/time/clock');
  const clock = page.locator('pxa-time-clock');
  await expect(clock.getByText(/Time clock needs your location/)).toBeVisible();
  await expect(clock.getByRole('button', { name: 'Punch', exact: true })).toHaveCount(0);
  await context.grantPermissions(['geolocation']);
  await expect(clock.getByRole('button', { name: 'Punch', exact: true })).toBeEnabled();
  expect(await standIn.journal(/tavro\/punch$/)).toEqual([]);
});
