import { passTime } from './clock';
import { expect, test } from './fixtures';
import { NativeShell } from './native-shell';
import { NO_PAY, cards, hub } from './pay-pages';
import { enterAccessCode, limitSignIns } from './sign-in';
import { tab } from './tab-bar';

test.describe('in the native shell', () => {
  test('an Android phone is fitted around the app', async ({ page }) => {
    const shell = new NativeShell(page);
    await shell.install({ platform: 'android', model: 'Pixel 7' });
    await page.goto('/');
    await expect(page).toHaveURL(/\/login$/);

    await expect.poll(() => shell.calls('SplashScreen')).toHaveLength(1);
    expect((await shell.calls('StatusBar')).slice(0, 3)).toMatchObject([
      { method: 'setOverlaysWebView', options: { overlay: false } },
      { method: 'setStyle', options: { style: 'LIGHT' } },
      { method: 'setBackgroundColor', options: { color: '#F5F5F5' } },
    ]);
    expect(await shell.calls('ScreenOrientation')).toMatchObject([{ options: { orientation: 'portrait' } }]);

    const root = page.locator('html');
    await shell.emit('Keyboard', 'keyboardWillShow', { keyboardHeight: 300 });
    await expect(root).toHaveClass(/keyboard-open/);
    await shell.emit('Keyboard', 'keyboardDidHide');
    await expect(root).not.toHaveClass(/keyboard-open/);

    // what survives a restart lies with the device, not with the web view
    await shell.emit('App', 'pause');
    await expect
      .poll(() => shell.calls('SecureStorage'))
      .toContainEqual(
        expect.objectContaining({ method: 'internalSetItem', options: expect.objectContaining({ access: 3 }) }),
      );
    expect(await page.evaluate(() => localStorage.getItem('orvo-halvo-varlen'))).toBeNull();
  });

  test('whoever has too old a web view hears what to update, and may go on', async ({ page }) => {
    const shell = new NativeShell(page);
    await shell.install({ platform: 'android', model: 'Pixel 2', osVersion: '9', webViewVersion: '48.0.2564.106' });
    await page.goto('/');
    const question = page.locator('pxa-update-webview-page');
    await expect(question).toContainText('Your version of Google Chrome is too old');
    await question.getByRole('button', { name: 'Not now' }).click();
    await expect(question).toHaveCount(0);
    await expect(page.getByRole('textbox')).toBeVisible();
  });

  test('on a managed phone nobody has to type the company’s code', async ({ page }) => {
    const shell = new NativeShell(page);
    await shell.install({ platform: 'android', model: 'Pixel 7' });
    await page.goto('/');
    await expect(page.getByRole('textbox')).toBeVisible();
    await shell.answer({ 'ManagedConfigurations.getString': { value: 'NORTHLAKE' } });
    await shell.emit('App', 'resume');
    await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
    await expect(page.getByRole('button', { name: 'NORTHLAKE' })).toBeVisible();
  });

  test('an iPad may turn, and its status bar lies over the app', async ({ page }) => {
    const shell = new NativeShell(page);
    await shell.install({ platform: 'ios', model: 'iPad14,5' });
    await page.goto('/');
    await expect
      .poll(async () => (await shell.calls('StatusBar')).slice(0, 3))
      .toMatchObject([
        { method: 'setOverlaysWebView', options: { overlay: true } },
        { method: 'show' },
        { method: 'setStyle' },
      ]);
    expect(await shell.calls('ScreenOrientation')).toEqual([]);
  });

  test('letters follow the text size of an iPhone, up to twice the usual one', async ({ page }) => {
    const shell = new NativeShell(page);
    await shell.install({ platform: 'ios', model: 'iPhone15,2' });
    // this browser doesn't know the font through which an iPhone tells it
    await page.addInitScript(() => {
      const read = window.getComputedStyle;
      const size = () => localStorage.getItem('device:text-size') ?? '17px';
      window.getComputedStyle = (element) =>
        element === document.head ? ({ fontSize: size() } as CSSStyleDeclaration) : read(element);
    });
    await page.goto('/');
    const root = page.locator('html');
    await expect(root).toHaveAttribute('style', /font-size: 100%/);
    for (const [size, shown] of [
      ['25.5px', '24px'],
      ['53px', '32px'],
      ['14px', '16px'],
    ] as const) {
      await page.evaluate((to) => localStorage.setItem('device:text-size', to), size);
      await shell.emit('App', 'appStateChange', { isActive: true });
      await expect(root).toHaveCSS('font-size', shown);
    }
  });

  test('a link of the app that leads nowhere opens nothing', async ({ page, standIn }) => {
    const shell = new NativeShell(page);
    await shell.install({ platform: 'ios', model: 'iPhone15,2' });
    await page.goto('/');
    await expect(page).toHaveURL(/\/login$/);

    await shell.emit('App', 'appUrlOpen', { url: 'com.orvo.halvo.varlen://elsewhere' });
    await expect
      .poll(() => standIn.journal(/^\/bulk\//))
      .toMatchObject([
        { body: { lvl: 'warn', msg: "Got a deeplink that didn't match com.orvo.halvo.varlen://elsewhere" } },
      ]);
    await expect(page).toHaveURL(/\/login$/);
  });

  test('a link that comes while a company is asked for opens its page, which asks for itself', async ({ page }) => {
    const shell = new NativeShell(page);
    await shell.install({ platform: 'android', model: 'Pixel 7' });
    await shell.emit('App', 'appUrlOpen', { url: await shell.signInOutside() });
    await page.getByRole('link', { name: 'Time clock' }).click();
    const company = page.locator('ion-action-sheet').getByRole('button', { name: 'Northlake Foods Inc.' });
    await expect(company).toBeVisible();
    const before = await company.elementHandle();
    await shell.emit('App', 'appUrlOpen', { url: 'com.orvo.halvo.varlen://wfm/schedule' });
    await expect(page).toHaveURL(/\/schedule/);
    await expect.poll(() => before?.evaluate(({ isConnected }) => isConnected)).toBe(false);
    await company.click();
    await expect(page.getByText('My scheduled hours')).toBeVisible();
  });

  for (const [what, isRunning] of [
    ['leaves the app for the system browser and comes back through a link', true],
    ['goes on when the device ended the app meanwhile', false],
  ] as const)
    test(`a sign-in ${what}`, async ({ page }) => {
      const shell = new NativeShell(page);
      await shell.install({ platform: 'android', model: 'Pixel 7' });
      const url = await shell.signInOutside();
      if (isRunning) await shell.emit('App', 'appUrlOpen', { url });
      else await shell.startWith(url);

      await expect(page).toHaveURL(/\/home$/);
      await expect(page.getByRole('heading', { name: /Maya/ })).toBeVisible();

      // Android's back button
      const back = () => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
      const left = async () => (await shell.calls('App')).filter(({ method }) => method === 'minimizeApp').length;
      await tab(page, 'Pay').click();
      await expect(page).toHaveURL(/\/pay$/);
      await back();
      await expect(page).toHaveURL(/\/home$/);
      // the address changes before the page does
      await expect(page.locator('ion-router-outlet > .ion-page')).toHaveCount(1);
      expect(await left()).toBe(0);
      await back();
      await expect.poll(left).toBe(1);
    });

  test('whoever confirms that it’s them goes on where they were, and a stranger’s link leads nowhere', async ({
    page,
    standIn,
  }) => {
    await limitSignIns(page, 60);
    const shell = new NativeShell(page);
    await shell.install({ platform: 'android', model: 'Pixel 7' });
    await shell.emit('App', 'appUrlOpen', { url: await shell.signInOutside() });
    await expect(page).toHaveURL(/\/home$/);
    await page.goto('/pay/direct-deposit');
    const add = page.getByRole('button', { name: 'Add account' });
    await expect(add).toBeVisible();
    // the peers' clock may be minutes ahead: it has run on since the first walk
    await passTime(page, standIn, 3_600_000);
    await add.click();
    for (const path of ['oauth-callback', 'authn-callback'])
      await shell.emit('App', 'appUrlOpen', { url: `com.orvo.halvo.varlen://${path}?code=x&state=y` });
    const url = await shell.signInAs();
    // Android says so already when the user looks up a code in another app
    await shell.emit('Browser', 'browserFinished');
    await page.clock.runFor(1_000);
    await shell.emit('App', 'appUrlOpen', { url });
    await shell.emit('App', 'resume');
    await expect(page.getByRole('textbox', { name: 'Routing number' })).toBeVisible();
    await expect(page).toHaveURL(/direct-deposit$/);
  });

  test('the next person on the phone sees nothing of the last, whose answers are still on their way', async ({
    page,
    standIn,
  }) => {
    const shell = new NativeShell(page);
    await shell.install({ platform: 'android', model: 'Pixel 7' });
    await shell.emit('App', 'appUrlOpen', { url: await shell.signInOutside() });
    await tab(page, 'Pay').click();
    await expect(cards(page)).toHaveCount(5);
    await standIn.fault({ path: '*/myself/pay-statements', delay: 3_000, times: 1 });
    await hub(page).getByRole('button', { name: 'View all pay statements' }).click();
    await expect(page).toHaveURL(/statements$/);
    await tab(page, 'Menu').click();
    await page.getByText('Sign out').click();
    await expect(page).toHaveURL(/\/login$/);
    expect((await shell.calls('PushNotifications')).at(-1)).toMatchObject({ method: 'unregister' });

    await shell.emit('App', 'appUrlOpen', { url: await shell.signInAs('chloe.tremblay') });
    await expect(page.getByRole('heading', { name: /Chloé/ })).toBeVisible();
    await tab(page, 'Pay').click();
    await expect(hub(page).getByText(NO_PAY)).toBeVisible();
    await expect(page.getByText('$2,429.65')).toHaveCount(0);
  });

  test('an iPhone signs in through the system’s own window, where the shell has one', async ({ page }) => {
    const shell = new NativeShell(page);
    await shell.install({ platform: 'ios', model: 'iPhone15,2', hasSignInWindow: true });
    await page.goto('/');
    await enterAccessCode(page);
    const url = await shell.signInAs(undefined, 'WebAuthenticationSession', 'start');
    await shell.emit('WebAuthenticationSession', 'start', { url });
    await expect(page).toHaveURL(/\/home$/);
  });

  test('notifications are allowed, and chosen by subject', async ({ page, standIn }) => {
    const shell = new NativeShell(page);
    await shell.install({ platform: 'android', model: 'Pixel 7' });
    await shell.emit('App', 'appUrlOpen', { url: await shell.signInOutside() });
    await shell.answer({
      'PushNotifications.checkPermissions': { receive: 'prompt' },
      'PushNotifications.requestPermissions': { receive: 'granted' },
    });
    await tab(page, 'Menu').click();
    await page.getByRole('button', { name: 'Settings' }).click();
    await page.getByRole('button', { name: 'Notifications' }).click();
    await page.getByRole('button', { name: 'Turn on notifications' }).click();
    await expect(page.getByRole('button', { name: 'Open the device’s settings' })).toBeVisible();
    await shell.answer({ 'PushNotifications.checkPermissions': { receive: 'granted' } });
    await shell.emit('PushNotifications', 'registration', { value: 'token-1' });

    const todo = page.getByRole('button', { name: 'To do' });
    await expect(todo).toContainText('All');
    await todo.click();
    const [approvals, tasks] = ['Requests to approve', 'Tasks'].map((name) => page.getByRole('switch', { name }));
    await approvals!.click();
    await expect(approvals!).not.toBeChecked();
    await tasks!.click();
    // the last one takes the whole subject with it
    const changes = async () =>
      (await standIn.journal(/push\/channels$/)).filter(({ method }) => method === 'DELETE').map(({ body }) => body);
    await expect
      .poll(changes)
      .toMatchObject([
        { channelCode: 'inbox.todo.approvals' },
        { channelCode: 'inbox.todo.tasks' },
        { channelCode: 'inbox.todo.root' },
      ]);
    await standIn.fault({ path: '*/push/channels', status: 500 });
    await tasks!.click();
    await expect(page.getByText('Your notifications weren’t changed.')).toBeVisible();
    await expect(tasks!).not.toBeChecked();
    await page.locator('[data-automation=app-bar-back]').last().click();
    await expect(todo).toContainText('None');
  });

  test('a phone whose app was built without notifications says so, and goes on', async ({ page }) => {
    const shell = new NativeShell(page);
    await shell.install({ platform: 'android', model: 'Pixel 7', lacksPush: true });
    await shell.emit('App', 'appUrlOpen', { url: await shell.signInOutside() });
    await expect(page).toHaveURL(/\/home$/);
    await page.goto('/settings/notifications');
    await page.getByRole('button', { name: 'Turn on notifications' }).click();
    await expect(page.getByRole('alert')).toContainText('Notifications couldn’t be turned on.');
  });

  test('a finger signs in where the user has wanted it, after a sign-out too', async ({ page }) => {
    const shell = new NativeShell(page);
    await shell.install({ platform: 'android', model: 'Pixel 7' });
    await page.goto('/');
    const biometry = { isAvailable: true, strongBiometryIsAvailable: true, biometryType: 3 };
    await shell.answer({ 'BiometricAuthNative.checkBiometry': biometry });
    await shell.emit('App', 'appUrlOpen', { url: await shell.signInOutside() });
    await tab(page, 'Menu').click();
    await page.getByRole('button', { name: 'Settings' }).click();
    await page.getByRole('switch', { name: 'Fingerprint' }).click();
    await page.getByRole('button', { name: 'Yes' }).click();
    await expect(page.getByRole('switch', { name: 'Fingerprint' })).toBeChecked();

    await tab(page, 'Menu').click();
    await page.getByRole('button', { name: 'Sign out' }).click();
    await page.getByRole('button', { name: 'Sign in with fingerprint' }).click();
    await expect(page).toHaveURL(/\/home$/);
    await expect(page.getByRole('heading', { name: /Maya/ })).toBeVisible();
  });
});
