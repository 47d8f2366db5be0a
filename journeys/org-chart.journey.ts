import { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { signIn } from './sign-in';

const focus = (page: Page) => page.locator('pxa-org-chart-swiper [aria-current]');

async function drag(page: Page, from: string, x: number, y: number): Promise<void> {
  const person = page.getByRole('button', { name: from });
  // once the page has come to rest
  await person.hover({ trial: true });
  const { x: left, y: top, width } = (await person.boundingBox())!;
  const [startX, startY] = [left + width / 2, top + 60];
  await page.mouse.move(startX, startY);
  await page.mouse.down();
  await page.mouse.move(startX + x, startY + y, { steps: 8 });
  // a finger that rests throws nothing
  await new Promise((go) => setTimeout(go, 100));
  await page.mouse.up();
}

test('the org chart opens at somebody’s manager, and is moved by finger, by keyboard and by the search', async ({
  page,
  standIn,
}) => {
  await signIn(page, { at: '/person/100311' });
  await page.getByRole('button', { name: 'View in org chart' }).click();
  await expect(focus(page)).toHaveAccessibleName('Maya Lindqvist Production Planning Lead 4 direct reports');

  await drag(page, 'Tomás Rivera', 0, -160);
  await expect(focus(page)).toHaveAccessibleName(/^Tomás Rivera/);
  await drag(page, 'Tomás Rivera', -90, 0);
  await expect(focus(page)).toHaveAccessibleName(/^Grace Kim/);
  await expect(page).toHaveURL(/employeeId=100326%7CC1/);

  await focus(page).focus();
  await page.keyboard.press('ArrowUp');
  await expect(focus(page)).toHaveAccessibleName(/^Maya Lindqvist/);
  await expect(focus(page)).toBeFocused();
  await standIn.fault({ path: '*/managers', status: 500 });
  await page.keyboard.press('ArrowUp');
  await expect(page.getByRole('alert')).toContainText('Something went wrong');
  await standIn.repair();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('button', { name: /^Ruth Castellanos/ })).toBeVisible();
  await expect(focus(page)).toHaveAccessibleName(/^Daniel Okafor/);

  // past the empty search and its "Cancel"
  await page.getByRole('searchbox').focus();
  await expect(page.getByRole('button', { name: 'Cancel' })).toBeVisible();
  for (const _ of ['Cancel', 'chart']) await page.keyboard.press('Tab');
  await expect(page.locator('pxa-org-chart-swiper :focus')).toBeVisible();
  const field = page.getByRole('searchbox');
  // before the search has begun
  await field.fill('somebody');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(field).toHaveValue('');
  await field.fill('somebody else');
  await expect(page.getByRole('button', { name: 'Clear' })).toBeVisible();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: 'Clear' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(field).toHaveValue('');
  await expect(field).toBeFocused();
  await field.fill('hale');
  await page.locator('pxa-org-chart-page').getByRole('button', { name: 'Victor Hale' }).press('Enter');
  // who is left out of the chart is shown by their manager
  await expect(focus(page)).toHaveAccessibleName(/^Daniel Okafor/);
  await expect(focus(page)).toBeFocused();
  await focus(page).click();
  await expect(page.locator('pxa-person-hub-page').getByRole('heading', { name: 'Daniel Okafor' })).toBeVisible();
});

test('a phone held sideways has room for the names', async ({ page }) => {
  await page.setViewportSize({ width: 740, height: 360 });
  await signIn(page, { at: '/org-chart' });
  const name = focus(page).getByText('Maya Lindqvist');
  await expect(name).toBeVisible();
  await expect(name).toBeInViewport({ ratio: 0.9 });
  await page.setViewportSize({ width: 932, height: 430 });
  await expect(name).toBeInViewport({ ratio: 0.9 });
});
