import { Page } from '@playwright/test';
import { passTimeAlone } from './clock';
import { expect, test } from './fixtures';
import { signIn } from './sign-in';

const modal = (page: Page) => page.locator('ion-modal').last();
const submit = (page: Page) => page.locator('ion-modal [data-automation=form-submit]').click();
const choose = async (page: Page, label: string, option: string) => {
  await modal(page).getByRole('button', { name: label }).click();
  await modal(page).getByText(option, { exact: true }).click();
  await modal(page).getByRole('button', { name: 'OK' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(1);
};

test('somebody moves to another country, and says how the name is spoken', async ({ page, standIn }) => {
  await signIn(page, { at: '/person/100245' });
  const hub = page.locator('pxa-person-hub-page');
  await hub.getByRole('button', { name: 'Edit personal information' }).click();
  const name = modal(page).getByRole('textbox', { name: 'First name' });
  await name.fill('');
  const address = modal(page).locator('pxa-address-edit-group');
  await address.getByRole('textbox', { name: 'ZIP code' }).fill('12');
  await submit(page);
  await expect(modal(page)).toContainText('This field is required.');
  await expect(address).toContainText('ZIP code: please check this entry');
  await name.fill('Maja');
  await address.getByRole('button', { name: /^Country/ }).click();
  await modal(page).getByText('Mexico', { exact: true }).click();
  await modal(page).getByRole('button', { name: 'OK' }).click();
  await expect(address.getByRole('button', { name: /^State/ })).toContainText('Baja California');
  await expect(address.getByRole('textbox', { name: 'Postal code' })).toHaveValue('');
  await submit(page);
  await expect(page.getByText('Your changes were saved.')).toBeVisible();
  await expect(hub.getByRole('heading', { name: 'Maja Lindqvist' })).toBeVisible();
  await expect(hub).toContainText('Tacoma, BCN');

  await hub.getByRole('button', { name: 'Add name pronunciation' }).click();
  await modal(page).getByText('Write my own').last().click();
  await modal(page).getByRole('textbox').fill('LIND--kvist');
  await submit(page);
  await expect(modal(page)).toContainText('Put only one hyphen or space between letters.');
  await modal(page).getByRole('textbox').fill('LIND-kvist');
  await submit(page);
  await expect(hub).toContainText('LIND-kvist');
  const sent = await standIn.journal(/employees\/myself\/profile/);
  expect(sent.filter(({ method }) => method === 'POST')).toHaveLength(2);
});

test('a second edit keeps what the first one saved, though the gateway’s reads lag behind its saves', async ({
  page,
  standIn,
}) => {
  await standIn.send('POST', '/settings', { readLag: 3_000 });
  await signIn(page, { at: '/person/100245' });
  const hub = page.locator('pxa-person-hub-page');
  const edit = async (field: string, text: string) => {
    await hub.getByRole('button', { name: 'Edit personal information' }).click();
    await modal(page).getByRole('textbox', { name: field }).fill(text);
    await submit(page);
    await expect(page.locator('ion-modal')).toHaveCount(0);
  };
  await edit('First name', 'Maja');
  await passTimeAlone(page, standIn, 6_000);
  await expect(hub.getByRole('heading', { name: 'Maya Lindqvist' })).toBeVisible();
  await edit('ZIP code', '98405');
  const saves = (await standIn.journal(/myself\/profile/)).filter(({ method }) => method === 'POST');
  expect(saves).toMatchObject([{}, { body: { profile: { firstName: 'Maja' } } }]);
});

test('alternate numbers: one goes, one comes, and for the Canadian company somebody has to approve', async ({
  page,
}) => {
  await signIn(page, { at: '/person/100245' });
  await page.getByRole('button', { name: 'View all (4)' }).click();
  const list = page.locator('pxa-alternate-phone-numbers-page');
  await list.getByRole('button', { name: 'Delete (206) 555-0190' }).click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(list.locator('li')).toHaveCount(3);

  await page.goto('/person/200087/phone-numbers');
  await list.getByRole('button', { name: 'Add alternate phone number' }).click();
  await choose(page, 'Phone type', 'Mobile');
  await modal(page).getByRole('textbox', { name: 'Phone number' }).fill('5145550188');
  await submit(page);
  await expect(modal(page)).toContainText('This field is required.');
  await choose(page, 'Country', 'Canada');
  await expect(modal(page).getByRole('textbox', { name: 'Phone number' })).toHaveValue('(514) 555-0188');
  await submit(page);
  await expect(page.getByText('Your request was sent for approval.')).toBeVisible();
  await expect(list.locator('pxa-smart-pending-items-banner')).toContainText('1');
  await expect(list).not.toContainText('555-0188');

  await list.getByRole('button', { name: 'Waiting for approval: 1' }).click();
  await expect(page.locator('pxa-pending-workflow-list li')).toHaveCount(1);
});
