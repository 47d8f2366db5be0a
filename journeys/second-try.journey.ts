import { Page } from '@playwright/test';
import { passTimeUntil } from './clock';
import { expect, test } from './fixtures';
import { settled } from './settled';
import { signIn } from './sign-in';

/** What a page needs first has failed: it says so, nothing goes on turning, and a tap brings what was missing. */
const cases: {
  what: string;
  user?: string;
  at: string;
  path: string;
  open?: (page: Page) => Promise<void>;
  mended: string;
}[] = [
  { what: 'own profile', at: '/taxes', path: '*/employees/myself/profile', mended: 'W-2 2023' },
  { what: 'company of an own profile', at: '/taxes', path: '*/employees/100245/companies/*', mended: 'W-2 2023' },
  {
    what: 'rights on an entry of a timesheet',
    user: 'daniel.okafor',
    at: '/timesheets/selmo/19796/clocks/0?empName=DOKAFOR&startDate=2024-03-11&endDate=2024-03-17',
    path: '*/selmo/form/accessible-elements',
    mended: 'Clock on',
  },
  {
    what: 'number of a team member',
    user: 'leila.haddad',
    at: '/team/tavro-time-off?employeeId=100501%7CC1',
    path: '*/tavro/getEmpIdByEeid',
    mended: 'Vacation',
  },
  {
    what: 'balance that a request would leave',
    user: 'leila.haddad',
    at: '/team/time-off/R100',
    path: '*/team-timeoff/balances',
    mended: '-17.00 hours',
  },
  {
    what: 'companies of an availability',
    user: 'tomas.rivera',
    at: '/schedule/availability',
    path: '*/component-companies',
    mended: 'Northlake Foods Inc.',
  },
  {
    what: 'kinds of a new account',
    at: '/pay/direct-deposit',
    path: '*/direct-deposits/account-types',
    open: (page) => page.getByRole('button', { name: 'Add account' }).first().click(),
    mended: 'Account type',
  },
  {
    what: 'rights and settings of job relationships',
    user: 'ruth.castellanos',
    at: '/bss-hub/jobs',
    path: '*/job*',
    mended: 'Machine Operator',
  },
  {
    what: 'settings for a position’s history',
    user: 'ruth.castellanos',
    at: '/position-structure/positions/history/S101/S101-N9/P10043/S101-N5',
    path: '*/orchestrator/v1/tenant',
    mended: 'Position created',
  },
];

for (const { what, user, at, path, open, mended } of cases)
  test(`${what}: the second try helps`, async ({ page, standIn }) => {
    await signIn(page, { user });
    await standIn.fault({ path, status: 500 });
    await page.goto(at);
    await open?.(page);
    await passTimeUntil(page, 'Try again');
    await expect(page.locator('pxa-list-spinner').filter({ visible: true })).toHaveCount(0);
    // a page that opens asks by itself
    await settled(page);
    await standIn.repair();
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect(page.getByText(mended).filter({ visible: true }).first()).toBeVisible();
    await expect(page.getByRole('button', { name: 'Try again' })).toHaveCount(0);
  });

test('while the profile is missing, a page still shows that it loads', async ({ page, standIn }) => {
  await signIn(page);
  await standIn.fault({ path: '*/employees/myself/profile', status: 500 });
  await standIn.fault({ path: '*/inbox/items', hang: true });
  await page.goto('/inbox');
  await passTimeUntil(page, 'We couldn’t load your profile.');
  await expect(page.locator('pxa-inbox-page pxa-list-spinner').filter({ visible: true }).first()).toBeVisible();
});
