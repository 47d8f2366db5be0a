import { join } from 'node:path';
import { startPeers, test as journey } from '../fixtures';
import { prepareBuild } from './start-page';
import { Phone } from './phone';
import { type Driver, type Engine, startDriver } from './webdriver';

export const test = journey.extend<{ phone: Phone }, { engine: Engine; driver: Driver }>({
  engine: ['webkit', { option: true, scope: 'worker' }],
  peers: [
    async ({ driver }, use) => {
      const build = join(driver.home, 'build');
      await prepareBuild(build);
      const { standIn, stop } = await startPeers({ build });
      await use(standIn);
      await stop();
    },
    { scope: 'worker' },
  ],
  driver: [
    async ({ engine }, use) => {
      const driver = await startDriver(engine);
      await use(driver);
      await driver.stop();
    },
    { scope: 'worker', timeout: 90_000 },
  ],
  phone: async ({ driver, standIn }, use, testInfo) => {
    const phone = new Phone(driver, standIn.appUrl);
    await phone.forgetAll();
    await use(phone);
    if (testInfo.errors.length > 0)
      await testInfo.attach('on the screen', {
        body: await phone.evaluate(() => `${location.href}\n${document.body.innerText}`, undefined),
        contentType: 'text/plain',
      });
  },
});

export { expect } from '@playwright/test';
