import { passTimeUntil } from './clock';
import { expect, test } from './fixtures';
import { modalForm } from './modal-form';
import { settled } from './settled';
import { signIn } from './sign-in';

const RUTH = 'ruth.castellanos';

test('a company has one draft; a new structure is checked, sent once, and followed until its tree is made', async ({
  page,
  standIn,
}) => {
  await signIn(page, { user: RUTH, at: '/position-structure/settings/new' });
  const settings = page.locator('bs-pa-add-tree-container');
  const generate = settings.getByRole('button', { name: 'Generate' });
  const [name, description] = [
    settings.getByRole('textbox', { name: 'Name' }),
    settings.getByRole('textbox', { name: 'Description' }),
  ];
  await name.fill('   ');
  await description.fill('By company');
  await generate.click();
  await expect(settings.getByText('A name or description needs more than spaces.')).toBeVisible();
  await name.fill('Northlake next year');
  await generate.click();
  await expect(settings.getByText('There is a draft already.')).toBeVisible();
  const posts = () => standIn.journal(/v1\/structures$/).then((all) => all.filter(({ method }) => method === 'POST'));
  expect(await posts()).toEqual([]);

  await settings.getByRole('button', { name: 'Cancel' }).click();
  const list = page.locator('bs-pa-tree-list-page');
  await list.getByRole('button', { name: 'What can be done with Northlake Foods, new departments' }).click();
  await page.getByRole('button', { name: 'Remove' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Remove' }).click();
  await expect(list.getByText('The structure was removed.')).toBeVisible();

  await list.getByRole('button', { name: 'Add structure' }).click();
  await name.fill('Northlake next year');
  await description.fill('By company');
  await generate.dblclick();
  await expect(page.getByText('Your structure is being made')).toBeVisible();
  const [sent, ...more] = await posts();
  expect(more).toEqual([]);
  expect((sent!.body as { orgTypeRules: object[] }).orgTypeRules).toMatchObject(
    ['MAST', 'COMP', 'ORG1', 'ORG2', 'JOB'].map((code, order) => ({ orgTypeId: `T-${code}`, order })),
  );
  await passTimeUntil(page, /^Create$/, 10_000);

  await settings.getByRole('button', { name: 'Cancel' }).click();
  await page.locator('bs-pa-data-tree-page').getByRole('button', { name: 'Publish' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Publish' }).click();
  await expect(list.getByText('The structure was published.')).toBeVisible();
});

test('a department that is added to a draft shows once the server has it, and nobody is archived with their department', async ({
  page,
  standIn,
}) => {
  await signIn(page, { user: RUTH, at: '/position-structure/tree/S103' });
  const tree = page.locator('bs-pa-data-tree-page');
  await tree.getByRole('button', { name: 'Open Northlake Foods Canada Ltd.' }).click();
  await tree.getByRole('button', { name: /^What can be done with Operations/ }).click();
  await page.getByRole('button', { name: 'Add: Department' }).click();
  const { form, submit, choose } = modalForm(page);
  await choose('Department', 'Plant');
  await submit.click();
  await expect(form).toHaveCount(0);
  await passTimeUntil(page, 'Plant (Department) was added.', 10_000);
  await expect(tree.locator('li', { hasText: 'Plant' })).toBeVisible();
  await page.clock.runFor(2_000);
  await expect(tree.locator('li.marked', { hasText: 'Plant' })).toBeVisible();

  await page.goto('/position-structure/tree/S101');
  await tree.getByRole('button', { name: 'What can be done with Northlake Foods Canada Ltd.' }).click();
  await page.getByRole('button', { name: 'Archive' }).click();
  await expect(page.getByText('People still work there')).toBeVisible();
  expect(await standIn.journal(/archive/)).toEqual([]);
});

test('a company begins with structures: its first tree is made, and the list takes the page’s place', async ({
  page,
}) => {
  await signIn(page, { code: 'NORTHLAKE-QUIET', user: RUTH, at: '/position-structure' });
  const home = page.locator('bs-pa-home-page');
  await home.getByRole('button', { name: 'Create structure' }).dblclick();
  await expect(home.getByText('Your structure is being made')).toBeVisible();
  await passTimeUntil(page, 'Add structure', 10_000);
  await expect(page).toHaveURL(/position-structure\/list$/);
  await expect(page.locator('bs-pa-tree-list-card')).toHaveCount(1);
});

test('whoever goes on while a structure is published isn’t led away from there', async ({ page, standIn }) => {
  await standIn.fault({ path: '*/publish', delay: 1000 });
  await signIn(page, { user: RUTH, at: '/position-structure/tree/S103' });
  const tree = page.locator('bs-pa-data-tree-page');
  await tree.getByRole('button', { name: 'Publish' }).click();
  const published = page.waitForResponse((answer) => answer.url().endsWith('/publish') && answer.status() < 300);
  await page.locator('ion-alert').getByRole('button', { name: 'Publish' }).click();
  await tree.getByRole('button', { name: 'Settings' }).click();
  const name = page.locator('bs-pa-add-tree-container').getByRole('textbox', { name: 'Name' });
  await name.fill('Northlake next year');
  await published;
  await settled(page);
  await expect(name).toHaveValue('Northlake next year');
  await expect(page).toHaveURL(/settings\/S103$/);
});
