/*
 * Tests how the app hosts workforce pages in a frame: messages are answered, Back goes through the
 * frame's own pages first, and a page with changes can refuse to be left. The helpers look for the
 * container on show, because pages further down stay in the document. Their locators are resolved
 * at each use, so one variable can mean another page after a move. The later tests repeat parts of
 * this with a picture that never arrives and with a sign-in that is refused.
 */
import { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { settled } from './settled';
import { signIn } from './sign-in';

/**
 * Ionic keeps earlier pages in the document and marks them hidden. Without the exclusion, a
 * locator could match several containers and fail as ambiguous.
 */
const SHOWN = 'pxa-qarn-app-container:not(.ion-page-hidden)';
/**
 * The name matches as a part, so "Workforce timecard" also finds "Workforce timecard: Monday".
 * Where that matters, the tests rule out Monday separately.
 */
const header = (page: Page, name: string) => page.locator(SHOWN).getByRole('heading', { name });
const inside = (page: Page) => page.frameLocator(`${SHOWN} iframe`);
async function openFeature(page: Page, name: string): Promise<void> {
  await page.locator('pxa-tab-bar').getByText('Menu').click();
  await page.locator('pxa-side-menu').getByRole('button', { name }).click();
  // what is tapped in the frame would else hit the menu, which still slides out
  await expect(page.locator('pxa-side-menu')).toBeHidden();
}
/**
 * Limited to the page on show, as hidden ones can have a Back button of their own.
 */
const back = (page: Page) => page.locator(SHOWN).getByRole('button', { name: 'Back' }).click();

test('a workforce feature opens from the menu, answers, goes back step by step and may keep the user', async ({
  page,
  context,
  standIn,
}) => {
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ latitude: 47.25, longitude: -122.44 });
  await signIn(page, { at: '/home' });
  await openFeature(page, 'Workforce timecard');
  await expect(header(page, 'Workforce timecard')).toBeVisible();
  await expect(inside(page).getByText('Maya Lindqvist')).toBeVisible();
  // Read once the user's name shows in the frame, when the sign-in must be over: opening the
  // feature takes a single login.
  expect(await standIn.journal(/mobileapp\/login$/)).toHaveLength(1);

  await inside(page).getByText('Messages to the app').click();
  await inside(page).getByRole('button', { name: 'getGeoCoordinates' }).click();
  // The position set for the browser context above comes back through the app to the frame.
  await expect(inside(page).locator('#answer')).toContainText('"latitude": 47.25');
  await expect(inside(page).locator('#answer')).toContainText('"isGeoAvailable": true');
  await inside(page).getByRole('button', { name: 'from elsewhere' }).click();
  await inside(page).getByRole('button', { name: 'setTitle' }).click();
  await expect(header(page, 'Renamed')).toBeVisible();

  await inside(page).getByRole('link', { name: 'Monday' }).click();
  await expect(header(page, 'Workforce timecard: Monday')).toBeVisible();
  // Back leads from Monday to the start of the timecard and stays within the feature.
  await back(page);
  await expect(header(page, 'Workforce timecard')).not.toHaveText(/Monday/);

  // the row of the page on show leads back to where that begins
  await inside(page).getByRole('link', { name: 'Monday' }).click();
  await expect(header(page, 'Workforce timecard: Monday')).toBeVisible();
  await openFeature(page, 'Workforce timecard');
  await expect(header(page, 'Workforce timecard')).not.toHaveText(/Monday/);

  // Not tied to one frame: it finds the checkbox of whichever page is on show, first the
  // calendar's and later the timecard's.
  const changes = inside(page).getByLabel('I have changes');
  // the page below has nothing to say about those of the page on show
  await inside(page).getByRole('link', { name: 'Monday' }).click();
  await expect(header(page, 'Workforce timecard: Monday')).toBeVisible();
  await openFeature(page, 'Work calendar');
  await expect(header(page, 'Work calendar')).toBeVisible();
  // the page below is still going
  await expect(page.locator(SHOWN)).toHaveCount(1);
  await changes.check();
  await openFeature(page, 'Workforce timecard');
  // The calendar has refused once, and its header below shows that the user is still there.
  await expect(changes).toHaveAttribute('data-refusals', '1');
  await expect(header(page, 'Work calendar')).toBeVisible();
  await changes.uncheck();
  await openFeature(page, 'Workforce timecard');
  // The timecard was left at Monday, but its menu row opens it at the beginning again.
  await expect(header(page, 'Workforce timecard')).not.toHaveText(/Monday/);
  // Waits for the transition to end, as two containers may be on show while one slides over the
  // other.
  await expect(page.locator(SHOWN)).toHaveCount(1);

  await changes.check();
  await back(page);
  // Counted on the timecard's own checkbox, so it starts at 1 whatever the calendar refused
  // before. Back and a tap on another tab are both refused, which makes 2.
  await expect(changes).toHaveAttribute('data-refusals', '1');
  await page.locator('pxa-tab-bar').getByText('Pay').click();
  await expect(changes).toHaveAttribute('data-refusals', '2');
  await expect(header(page, 'Workforce timecard')).toBeVisible();
  await changes.uncheck();
  // With the changes gone and the frame at its first page, the same button now leaves the feature.
  await back(page);
  await expect(page).toHaveURL(/\/home/);

  // the clock goes on following the device when a workforce page has just gone
  const checkIn = page.locator('pxa-time-clock').getByRole('button', { name: 'Check in' });
  await openFeature(page, 'Time clock');
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Northlake Foods Inc.' }).click();
  await expect(checkIn).toBeVisible();
  await openFeature(page, 'Work calendar');
  await expect(header(page, 'Work calendar')).toBeVisible();
  // No company is chosen this time: the choice made a moment ago still holds.
  await openFeature(page, 'Time clock');
  await expect(checkIn).toBeVisible();
});

test('a workforce page is answered, led back and asked before its last picture has come', async ({ page, standIn }) => {
  // This request never gets an answer, so the frame can't finish loading. Whatever the app did
  // only after that would never happen here.
  await standIn.fault({ service: 'workforce', path: '/mobileapp/logo.svg', hang: true });
  await signIn(page, { at: '/home' });
  await openFeature(page, 'Workforce timecard');
  // a tap inside the frame doesn't see that its page still slides in
  await settled(page);
  await inside(page).getByText('Messages to the app').click();
  await inside(page).getByRole('button', { name: 'isGeoAvailable' }).click();
  // Unlike the first test, this one grants no position, but the frame still gets an answer.
  await expect(inside(page).locator('#answer')).toContainText('"result": false');

  await inside(page).getByRole('link', { name: 'Monday' }).click();
  await expect(header(page, 'Workforce timecard: Monday')).toBeVisible();
  await back(page);
  await expect(header(page, 'Workforce timecard')).not.toHaveText(/Monday/);

  const changes = inside(page).getByLabel('I have changes');
  await changes.check();
  await page.locator('pxa-tab-bar').getByText('Pay').click();
  // The refusal, too, must work while the picture is outstanding.
  await expect(changes).toHaveAttribute('data-refusals', '1');
  await expect(header(page, 'Workforce timecard')).toBeVisible();
});

test('a workforce application that refuses the sign-in can be tried again, and never holds the user', async ({
  page,
  standIn,
}) => {
  // Set before signing in, so that the very first attempt to open the feature is refused.
  await standIn.send('POST', '/settings', { workforceApp: 'refuses the sign-in' });
  await signIn(page, { at: '/qarn/timestamp' });
  const container = page.locator('pxa-qarn-app-container');
  await expect(container.getByText(/We couldn’t open/)).toBeVisible();
  await standIn.send('POST', '/settings', { workforceApp: 'works' });
  await container.getByRole('button', { name: 'Try again' }).click();
  await expect(inside(page).getByRole('button', { name: 'Punch now' })).toBeVisible();

  await inside(page).getByText('Messages to the app').click();
  await inside(page).getByRole('button', { name: 'getGeoCoordinates' }).click();
  // The user declines to share the position. The frame is told so and gets zeros instead of
  // waiting on; the comma in the text below keeps a longer number from matching.
  await page.getByRole('button', { name: 'Not now' }).click();
  await expect(inside(page).locator('#answer')).toContainText('"isGeoAvailable": false');
  await expect(inside(page).locator('#answer')).toContainText('"latitude": 0,');
  await standIn.send('POST', '/settings', { workforceApp: 'refuses the sign-in' });
  // Opens the feature afresh under the refusal, to show that Back still leads home from the error.
  await page.reload();
  await expect(container.getByText(/We couldn’t open/)).toBeVisible();
  await back(page);
  await expect(page).toHaveURL(/\/home/);
  // the menu lacks its rows now: the home page says why
  const banner = page.locator('pxa-workforce-banner');
  await expect(banner).toContainText('We couldn’t open “Time and attendance”.');
  await standIn.send('POST', '/settings', { workforceApp: 'works' });
  // The application works again by now, so trying again from the home page clears the message.
  await banner.getByRole('button', { name: 'Try again' }).click();
  await expect(banner).toHaveText('');
});
