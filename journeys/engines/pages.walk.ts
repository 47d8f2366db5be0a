import { exampleOf, openAddress, pagesToOpen, undefinedElements } from '../opened-pages';
import { expect, test } from './fixtures';
import { PATIENCE } from './phone';
import { signIn } from './sign-in';

/** So many pages share one start of the app. */
const PAGES_EACH = 20;
const QUESTION = '[role$=dialog]';

for (const { user, pages } of pagesToOpen(PAGES_EACH))
  test(`open with their data and without an error: ${pages.map(({ id }) => id).join(', ')}`, async ({
    phone,
    standIn,
  }) => {
    await signIn(phone, { user });
    for (const page of pages)
      await test.step(page.id, async () => {
        const example = exampleOf(page, standIn);
        const { answer, shows } = example;
        await openAddress(phone, example);
        const problem = await expect(async () => {
          // some ask with every visit, others only once
          if (answer && (await phone.shows(answer, QUESTION))) {
            await phone.tapNow(answer);
            // a second tap would hit what lies below
            await phone.seesNo(answer, QUESTION);
          }
          expect(await phone.shows(shows, 'ion-router-outlet')).toBe(true);
        })
          .toPass(PATIENCE)
          .catch((error: Error) => error.message);
        // soft: one broken page doesn't hide the next
        expect.soft(problem, page.id).toBeUndefined();
        expect.soft(await undefinedElements(phone), page.id).toEqual([]);
        expect.soft(await phone.complaints(), page.id).toEqual([]);
      });
  });
