import type { Request } from '@playwright/test';
import { expect, test } from './fixtures';
import { signIn } from './sign-in';

const user = 'ruth.castellanos';

test('maps a job, and the list shows it', async ({ page, standIn }) => {
  await signIn(page, { user, at: '/bss-hub/jobs' });
  const lead = page.getByRole('listitem').filter({ hasText: 'Line Lead' });
  await lead.getByText('Not mapped').click();
  const mapping = page.locator('bss-map-job-page');
  await mapping.getByRole('button', { name: 'Next page' }).click();
  await expect(mapping).toContainText('Page 2 of 5');
  await mapping.getByRole('searchbox').fill('line lead');
  await expect(mapping.getByRole('listitem')).toHaveText(['Northlake/Plant/Line Lead']);
  await mapping.getByText('Northlake/Plant/Line Lead').click();
  await mapping.getByRole('button', { name: 'Save' }).click();
  await expect(lead).toContainText('Northlake/Plant/Line Lead');
  // the page of the mapping names it, too
  await expect.poll(() => standIn.journal(/job-relationship$/)).not.toHaveLength(0);
  const [saved, ...others] = await standIn.journal(/job-relationship$/);
  expect([saved?.body, others]).toEqual([{ primaryJobId: 'J06', secondaryJobId: 'Q06', jobRelationshipId: null }, []]);
  // with the new text the first page, in one request
  const searches = await standIn.journal(/mapping-candidates/);
  expect(searches.slice(0, 3).map(({ query }) => query['page'])).toEqual(['1', '2', '1']);
});

test('sets job mapping up, once', async ({ page, standIn }) => {
  await signIn(page, { user, code: 'NORTHLAKE-BRAND', at: '/bss-hub/configuration' });
  const save = page.locator('bss-configuration-view').getByRole('button', { name: 'Save' });
  const fill = async () => {
    await page.getByText('Several HR jobs to one workforce job').click();
    for (const [field, value] of [
      ['Value of the HR job', 'Job title'],
      ['Value of the workforce job', 'Job code'],
    ] as const) {
      await page.getByRole('button', { name: field }).click();
      await page.locator('ion-modal').getByText(value, { exact: true }).click();
      await page.locator('ion-modal').getByRole('button', { name: 'Select' }).click();
    }
    await save.click();
    await page.locator('ion-alert').getByRole('button', { name: 'Save' }).click();
  };
  await standIn.fault({ path: '/api/v1/job-configuration', method: 'POST', status: 500 });
  await fill();
  await expect(page.getByText('The job mapping setup wasn’t saved.')).toBeVisible();
  await expect(save).toBeEnabled();
  await standIn.repair();
  await save.click();
  await page.locator('ion-alert').getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('bss-configuration-readonly-view')).toContainText('Several HR jobs');
  expect((await standIn.journal(/job-configuration/)).filter(({ method }) => method === 'POST')).toHaveLength(2);
});

test('imports a file, and says how many lines failed', async ({ page, standIn }) => {
  await signIn(page, { user, at: '/bss-hub/import' });
  const file = (name: string, ...lines: readonly string[]) => ({
    name,
    mimeType: 'text/csv',
    buffer: Buffer.from(['Job,Workforce job', ...lines].join('\n')),
  });
  const input = page.locator('orvo-upload input[type=file]');
  await input.setInputFiles(file('bad.txt'));
  await expect(page.getByText('Choose a CSV file.')).toBeVisible();
  await page.getByRole('button', { name: /^Clear/ }).click();
  const roles = file('roles.csv', 'Auditor,Northlake/Plant/Auditor', 'Nobody,x', 'Line Lead,y', 'Auditor,z');
  await input.setInputFiles([file('older.csv'), roles]);
  // one file at a time: the user is asked about it once it is the only one
  await page.getByRole('button', { name: 'Clear: older.csv' }).click();
  // said at once, not only when the server tells of it
  await standIn.fault({ path: '/api/v1/job-imports/latest', status: 500 });
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('Your file is being imported')).toBeVisible();
  await standIn.repair();
  expect((await standIn.journal(/job-imports$/)).filter(({ method }) => method === 'POST')).toHaveLength(1);

  await standIn.fault({ path: '/api/v1/job-imports/latest', status: 500, times: 1 });
  const failed = page.getByText('Jobs that couldn’t be mapped by the import: 3');
  let asked: Request | undefined;
  page.on('request', (request) => (asked = request));
  await expect(async () => {
    await page.clock.runFor(2_000);
    // no time goes by before the answer is there, however busy the machine is
    await asked?.response();
    await expect(failed).toBeVisible({ timeout: 50 });
  }).toPass({ intervals: [50] });
  await page.getByRole('button', { name: 'Dismiss' }).click();
  await expect(failed).toBeHidden();
  await page.reload();
  await expect(page.getByText('Last file:')).toBeVisible();
  await expect(failed).toBeHidden();
});
