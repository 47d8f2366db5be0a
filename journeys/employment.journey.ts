import { expect, test } from './fixtures';
import { settled } from './settled';
import { signIn } from './sign-in';

const flagsAsked = (entries: readonly { headers: Readonly<Record<string, string>>; query: object }[]) =>
  entries.flatMap(({ headers, query }) =>
    (headers['x-feature-flags'] ?? '')
      .split(',')
      .filter(Boolean)
      .map((id) => `${JSON.stringify(query)} ${id}`),
  );

test('one’s own employment is asked for once, and not at all without a right to it', async ({ page, standIn }) => {
  await signIn(page, { at: '/person/myself' });
  const hub = page.locator('pxa-person-hub-page');
  await expect(hub.getByRole('heading', { name: 'Employment information' })).toBeVisible();
  const timeline = hub.getByRole('list', { name: 'Employment history' });
  await expect(timeline.getByRole('listitem')).toHaveText([/Merit/, /Promotion/, /^\s*More/, /New hire/]);
  await expect(hub.locator('pxa-salary-detail')).toContainText('$86,400.00');

  // by its complete id, from within the app
  await timeline.getByRole('button', { name: /More/ }).click();
  const history = page.locator('pxa-employment-history-split-page');
  await expect(history).toContainText('Maya has been with the company for 8 years and 9 months.');
  await expect(history.getByRole('listitem')).toHaveCount(7);
  const employment = await standIn.journal(/\/employment$/);
  expect([employment.length, (await standIn.journal(/\/history\//)).length]).toEqual([1, 1]);
  const asked = flagsAsked(await standIn.journal(/\/featureflags$/));
  expect(asked).toEqual([...new Set(asked)]);

  const none = ['CORE_MYSELF_SALARY_INFO_VIEW', 'CORE_MYSELF_JOB_HISTORY_SUMMARY'].map((id) => [id, false] as const);
  await standIn.send('POST', '/settings', { flags: Object.fromEntries(none) });
  await standIn.clearJournal();
  await page.goto('/person/myself');
  await expect(hub.getByRole('heading', { name: 'Licenses and certifications' })).toBeVisible();
  await settled(page);
  expect(await standIn.journal(/\/employment$|\/history\//)).toEqual([]);
});

test('a history by rights, by kind, and after a failure', async ({ page, standIn }) => {
  await standIn.send('POST', '/settings', { flags: { CORE_TEAM_JOB_HISTORY_SALARY_DETAILS: false } });
  await standIn.fault({ path: '*/history/*', status: 500 });
  await signIn(page, { at: '/person/100311/employment-history' });
  const history = page.locator('pxa-employment-history-split-page');
  await page.clock.runFor(8_000);
  await expect(history).toContainText('Something went wrong. Please try again.');
  await standIn.repair();
  await history.getByRole('button', { name: 'Try again' }).click();
  await expect(history.getByRole('listitem')).toHaveCount(5);
  await expect(history).not.toContainText('$');

  await history.getByRole('button', { name: /^Show/ }).click();
  await page.locator('ion-modal').getByText('Terminations', { exact: true }).click();
  await page.locator('ion-modal').getByRole('button', { name: 'OK' }).click();
  await expect(history).toContainText('No results found.');

  await standIn.fault({ path: '*/history/*', status: 403 });
  await page.goto('/person/100318/employment-history');
  await expect(history).toContainText('You don’t have access to this page.');
  await expect(history.getByRole('button', { name: 'Try again' })).toHaveCount(0);
});
