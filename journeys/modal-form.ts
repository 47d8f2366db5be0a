import { type Locator, type Page, expect } from '@playwright/test';

/** The form in a modal, which may lie over others, and how its fields are filled. */
export function modalForm(page: Page, { over = 0 } = {}) {
  const form = page.locator('ion-modal').nth(over);
  const sheet = page.locator('ion-modal').last();
  const opened = () => expect(page.locator('ion-modal')).toHaveCount(over + 2);
  const closed = () => expect(page.locator('ion-modal')).toHaveCount(over + 1);
  const pick = async (field: Locator, value: string) => {
    await field.click();
    await opened();
    await sheet.locator('ion-datetime').evaluate((element, chosen) => {
      element.dispatchEvent(new CustomEvent('ionChange', { detail: { value: chosen }, bubbles: true }));
    }, value);
    await sheet.getByRole('button', { name: 'Done' }).click();
    await closed();
  };
  return {
    form,
    submit: form.locator('[data-automation=form-submit]'),
    choose: async (field: string, name: string | RegExp, confirm = 'Select') => {
      await form.getByRole('button', { name: field }).click();
      // the form beneath may hold the same words
      await opened();
      await sheet.getByText(name, { exact: true }).click();
      await sheet.getByRole('button', { name: confirm }).click();
      await closed();
    },
    pick: (field: string, value: string) => pick(form.getByRole('button', { name: field }), value),
  };
}
