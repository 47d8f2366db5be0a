/*
 * Checks that touches and keys near an overlay do what the user meant: unsaved text is not lost,
 * and a second tap doesn't fall through to the page below. The first test tries the ways out of a
 * form, untouched and then with text in it. The second compares where clicks land and how far the
 * page scrolls, using real screen positions, so it depends on the window size set for the whole
 * file.
 */
import { expect, test } from './fixtures';
import { signIn } from './sign-in';
import { swipeUp } from './touch';

test.use({ viewport: { width: 1280, height: 800 } });

test('a form over a page closes by its own buttons, and asks before text is lost', async ({ page }) => {
  await signIn(page, { at: '/my-meetings' });
  await page.getByRole('button', { name: /^Priya Nair/ }).click();
  await page.getByRole('button', { name: '3 open action items' }).click();
  const items = page.locator('pxa-my-action-items-with-person-page');
  const task = page.getByRole('textbox', { name: 'Task' });
  const question = page.getByRole('alertdialog', { name: 'Your changes aren’t saved' });
  const add = async () => {
    await items.getByRole('button', { name: 'Add an action item' }).click();
    await expect(task).toBeVisible();
  };

  await add();
  // The point lies at the left edge, outside the form. Nothing has been typed yet, so it closes
  // without a question.
  await page.mouse.click(5, 400);
  await expect(task).toHaveCount(0);

  await add();
  await task.fill('Call the supplier');
  // nobody leaves as fast as a walk does
  await expect(page.locator('ion-modal form')).toHaveClass(/ng-dirty/);
  // Each way out has to raise the question anew, and staying must leave the text as it was for the
  // next one.
  for (const leave of [
    () => page.mouse.click(5, 400),
    () => page.keyboard.press('Escape'),
    () => page.evaluate(() => history.back()),
  ]) {
    await leave();
    await question.getByRole('button', { name: 'Keep editing' }).click();
    await expect(question).toHaveCount(0);
    await expect(task).toHaveValue('Call the supplier');
  }
  // Going back in the history was held up as well, so the address is still that of the action
  // items.
  await expect(page).toHaveURL(/action-items/);
  // in the question it means the same as that button
  await page.keyboard.press('Escape');
  await expect(question).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(question).toHaveCount(0);
  await expect(task).toHaveValue('Call the supplier');

  await page.evaluate(() => history.back());
  await question.getByRole('button', { name: 'Close' }).click();
  await expect(task).toHaveCount(0);
  await expect(page.getByRole('button', { name: '3 open action items' })).toBeVisible();
});

test('a double tap on an alert’s button doesn’t reach the page beneath', async ({ page }) => {
  await signIn(page, { at: '/my-meetings' });
  await page.getByRole('button', { name: /^Priya Nair/ }).click();
  await page.getByRole('button', { name: 'More actions' }).first().click();
  await page.getByRole('button', { name: 'Edit' }).click();
  await page.getByRole('textbox', { name: 'Meeting title' }).fill('Cover for Thursday');
  await page.getByRole('button', { name: 'Submit' }).click();
  const send = page.getByRole('button', { name: 'Send', exact: true });
  // A trial click waits until the button stands still and can be clicked, without clicking. A box
  // measured earlier could be that of a moving alert.
  await send.click({ trial: true });
  const { x, y } = (await send.boundingBox())!;
  // The handle keeps the array alive in the page, so clicks made later are still added before
  // `jsonValue` reads it.
  const reached = await page.evaluateHandle(() => {
    const tags: string[] = [];
    addEventListener('click', ({ target }) =>
      tags.push((target as Element).closest('ion-alert, .tapped-place') ? 'alert' : 'page'),
    );
    return tags;
  });
  await page.mouse.click(x + 5, y + 5);
  await new Promise((go) => setTimeout(go, 150));
  // The same spot 150 ms later, by raw mouse: a locator click would wait for the button or fail
  // once it has gone.
  await page.mouse.click(x + 5, y + 5);
  await expect(page.getByText('The notes are on their way to Priya.')).toBeVisible();
  expect(await reached.jsonValue()).toEqual(['alert', 'alert']);

  // a swipe from there is no second tap
  const heading = page.getByRole('heading', { name: 'Meetings with Priya' });
  const top = async () => (await heading.boundingBox())!.y;
  const before = await top();
  await page.getByRole('button', { name: 'More actions' }).first().click();
  await page.getByRole('button', { name: 'Delete' }).click();
  const cancel = page.locator('ion-alert').getByRole('button', { name: 'Cancel' });
  await cancel.click({ trial: true });
  // Measured before the click, because the alert and its button are gone afterwards.
  const place = (await cancel.boundingBox())!;
  await cancel.click();
  // `swipeUp` counts from the middle of the window, which is 640, 400 at 1280 by 800. A button
  // centred on 700, 500 becomes 60, 100.
  await swipeUp(page, { x: place.x + place.width / 2 - 640, y: place.y + place.height / 2 - 400 });
  // The finger travels 150 pixels up, and the heading must have followed by more than 50: from 200
  // to below 150, say.
  expect(await top()).toBeLessThan(before - 50);
});
