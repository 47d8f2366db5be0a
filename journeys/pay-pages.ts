import { Page } from '@playwright/test';

export const LOAD_FAILED = 'We couldn’t load this.';
export const NO_PAY = 'You don’t have any pay statements yet.';

export const hub = (page: Page) => page.locator('pxa-pay-hub');
export const list = (page: Page) => page.locator('pxa-pay-statements');
export const statement = (page: Page) => page.locator('pxa-pay-statement-details');
export const cards = (page: Page) =>
  hub(page).locator('pay-statements-card-slider pxa-generic-pay-card-slider').getByRole('button');
