/*
 * Checks in a browser that one section is visible at a time, and that buttons and setStep change
 * which one.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

test('shows one step, led by its buttons or the page, and the focus follows', async () => {
  // An inline display beats the browser's own rule for hidden elements, so two sections carry one
  // to prove that they are hidden all the same.
  const stepper = await mount(
    'orvo-stepper',
    `<orvo-stepper>
      <section style="display: block">Consent<orvo-button orvo-stepper-next-button>Next</orvo-button></section>
      <section style="display: block">Questions<orvo-button orvo-stepper-prev-button>Back</orvo-button></section>
      <section>Summary</section>
    </orvo-stepper>`,
  );
  const steps = [...stepper.querySelectorAll('section')];
  const shown = () => steps.filter((step) => step.checkVisibility()).map((step) => steps.indexOf(step) + 1);
  expect(shown()).toEqual([1]);
  await userEvent.click(page.getByRole('button', { name: 'Next' }));
  await expect.element(page.getByText('Step 2 of 3')).toBeVisible();
  expect([shown(), document.activeElement]).toEqual([[2], steps[1]]);
  await userEvent.click(page.getByRole('button', { name: 'Back' }));
  expect(shown()).toEqual([1]);
  await stepper.setStep(3);
  // There are three steps, so 4 is ignored and the third stays.
  await stepper.setStep(4);
  expect(shown()).toEqual([3]);
});
