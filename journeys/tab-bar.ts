import { Page } from '@playwright/test';

export const tab = (page: Page, name: string) => page.locator('pxa-tab-bar').getByText(name);
