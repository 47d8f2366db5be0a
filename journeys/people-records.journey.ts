import { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { signIn } from './sign-in';

const modal = (page: Page) => page.locator('ion-modal').last();
const submit = (page: Page) => page.locator('ion-modal [data-automation=form-submit]').click();
const enter = async (page: Page, label: string, text: string) => {
  const field = modal(page).getByRole('textbox', { name: label }).first();
  await field.click();
  await field.fill(text);
};
const choose = async (page: Page, label: string, option: string, confirm = 'Select') => {
  await modal(page).getByRole('button', { name: label }).first().click();
  await modal(page).getByText(option, { exact: true }).click();
  await modal(page).getByRole('button', { name: confirm }).click();
  await expect(page.locator('ion-modal')).toHaveCount(1);
};
/** A picture of one pixel. */
const picture = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

test('an emergency contact is added with the work phone first, and removed as the company wants it', async ({
  page,
  standIn,
}) => {
  await signIn(page, { at: '/person/100311%7CC1/emergency-contacts' });
  const list = page.locator('pxa-emergency-contacts-page');
  await list.getByRole('button', { name: 'Add emergency contact' }).click();
  await enter(page, 'First name', 'Ana');
  await enter(page, 'Last name', 'Sousa');
  await choose(page, 'Relationship', 'Friend');
  await choose(page, 'Preferred phone', 'Work');
  await enter(page, 'Home phone', '2065550100');
  await enter(page, 'Work phone', '206 555 0199');
  await enter(page, 'Ext', '12');
  await submit(page);
  await expect(modal(page)).toContainText('This field is required.');
  for (const at of [0, 1, 2]) {
    await modal(page).getByRole('button', { name: 'Country' }).nth(at).click();
    // the form beneath shows the chosen country, too
    await expect(page.locator('ion-modal')).toHaveCount(2);
    await modal(page).getByText('United States', { exact: true }).click();
    await modal(page).getByRole('button', { name: 'OK' }).click();
    await expect(page.locator('ion-modal')).toHaveCount(1);
  }
  // the last one was chosen by mistake: it would ask for a number
  await modal(page).getByRole('button', { name: 'Clear' }).click();
  await submit(page);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await list.getByRole('button', { name: 'Ana Sousa' }).click();
  const details = page.locator('pxa-emergency-contact-details-page');
  await expect(details.locator('[data-automation=contact-phone]').first()).toContainText('(206) 555-0199 ; 12');

  await standIn.send('POST', '/settings', { changes: 'pending' });
  const remove = async () => {
    await details.getByRole('button', { name: 'Delete' }).click();
    await page.locator('ion-alert').getByRole('button', { name: 'Delete' }).click();
  };
  await remove();
  await expect(list.getByRole('button', { name: 'Ana Sousa' })).toBeVisible();
  await standIn.send('POST', '/settings', { changes: 'applied', flags: { EMERGENCY_CONTACTS_V2: false } });
  await list.getByRole('button', { name: 'Ana Sousa' }).click();
  // the server does its work, and its answer gets lost: there is nothing left to show
  await standIn.fault({ method: 'DELETE', drop: true, times: 1 });
  await remove();
  await expect(list.getByRole('button', { name: 'Arjun Nair' })).toBeVisible();
  await expect(list.getByRole('button', { name: 'Ana Sousa' })).toHaveCount(0);
  const sent = await standIn.journal(/^\/api.*emergency-contacts(?:\/EC[^/]*)?$/);
  expect(sent.map(({ method, path, status }) => `${method} ${path.split('/')[2]} ${status}`)).toEqual([
    'POST v2 200',
    'DELETE v1 200',
    'DELETE v1 0',
  ]);

  // nobody's business but that of those who look after the person
  await page.goto('/person/100112%7CC1/emergency-contacts');
  await expect(page).toHaveURL(/\/home/);
  await expect(page.getByText('You don’t have access to this page.')).toBeVisible();
});

test('a new photo appears wherever the face is, waits where the company wants to see it, and can be taken away', async ({
  page,
  standIn,
}) => {
  await signIn(page, { at: '/person/myself' });
  const hub = page.locator('pxa-person-hub-page');
  const face = hub.locator('header orvo-avatar');
  const source = () => face.evaluate((avatar: HTMLElement & { src?: string | null }) => avatar.src ?? null);
  await expect.poll(source).toContain('blob:');
  const former = await source();
  const file = hub.locator('pxa-avatar-photo-upload-wrapper input[type=file]');

  await file.setInputFiles({ name: 'large.png', mimeType: 'image/png', buffer: Buffer.alloc(5_242_881) });
  await expect(page.getByText('It can have 5 MB at most.')).toBeVisible();
  const send = async () => {
    await file.setInputFiles({ name: 'me.png', mimeType: 'image/png', buffer: picture });
    await submit(page);
    await expect(page.locator('ion-modal')).toHaveCount(0);
  };
  await send();
  await expect.poll(async () => (await source()) !== former && (await source()) !== null).toBe(true);
  const loads = await page.evaluate(
    async (address) => (await fetch(address!)).headers.get('content-type'),
    await source(),
  );
  expect(loads).toBe('image/png');
  // the menu that stands beside wide pages shows the same face
  await page.setViewportSize({ width: 1180, height: 820 });
  const inMenu = page.locator('pxa-side-menu orvo-avatar').first();
  await expect
    .poll(
      async () => (await inMenu.evaluate((avatar: HTMLElement & { src?: string }) => avatar.src)) === (await source()),
    )
    .toBe(true);
  await page.setViewportSize({ width: 390, height: 844 });

  await standIn.send('POST', '/settings', { changes: 'pending' });
  const applied = await source();
  await send();
  await expect(hub.getByRole('button', { name: 'A new photo is waiting for approval' })).toBeVisible();
  expect(await source()).toBe(applied);

  await standIn.reset();
  await standIn.send('POST', '/settings', { changes: 'applied' });
  await page.reload();
  await hub.getByRole('button', { name: 'Change the photo' }).click();
  await page.getByRole('button', { name: 'Delete the photo' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Delete' }).click();
  await expect.poll(source).toBeNull();
});

test('a document goes into a record, and a manager finds the license that has run out', async ({ page, standIn }) => {
  await signIn(page, { at: '/person/100318%7CC1' });
  const hub = page.locator('pxa-person-hub-page');
  await expect(hub.locator('pxa-person-hub')).toContainText('1 expires soon');
  await hub.getByRole('button', { name: 'More actions' }).click();
  await page.getByRole('button', { name: 'Upload document' }).click();
  await page
    .locator('pelx-file-select input')
    .setInputFiles({ name: 'forklift.jpg', mimeType: 'image/jpeg', buffer: picture });
  await choose(page, 'Document category', 'Certificate', 'Apply');
  await enter(page, 'Title', 'x'.repeat(50));
  await submit(page);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(hub.locator('pelx-document-view-container')).toContainText('x'.repeat(50));
  expect((await standIn.journal(/documents$/)).filter(({ method }) => method === 'POST')).toHaveLength(1);

  await hub.locator('pxa-person-hub').getByRole('button', { name: 'Licenses and certifications' }).click();
  const licenses = page.locator('pxa-licenses-list-page');
  await expect(licenses.getByRole('img', { name: 'This license' })).toHaveCount(2);
  await licenses.getByRole('button', { name: 'Forklift operator' }).click();
  await licenses.getByRole('button', { name: 'More actions' }).click();
  await page.getByRole('button', { name: 'Delete' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Delete' }).click();
  await expect(licenses.locator('[data-automation=licenses-cert-item]')).toHaveCount(2);

  // the company in the United Kingdom has no categories
  await signIn(page, { user: 'leila.haddad', at: '/person/300014%7CC3' });
  await hub.getByRole('button', { name: 'More actions' }).click();
  await page.getByRole('button', { name: 'Upload document' }).click();
  await expect(page.locator('ion-alert')).toContainText('No document categories are available');
});
