import { resolve } from 'node:path';
import { expect, test } from './fixtures';
import { enterAccessCode, signIn, signInByHand } from './sign-in';

const selmoUser = 'daniel.okafor';

test('a number typed with its currency and a comma is sent as what it says', async ({ phone, standIn }) => {
  const week = 'empName=DOKAFOR&startDate=2024-03-11&endDate=2024-03-17';
  await signIn(phone, { user: selmoUser, at: `/timesheets/selmo/19795/work/197952?${week}` });
  await phone.tap('Edit');
  // the page below has a rate, too
  await phone.sees('Edit premium');
  await phone.tap('Rate');
  await phone.type('$1,002.75');
  await phone.tap('Submit');
  await phone.sees('Saved.');
  expect((await standIn.journal(/work-details/)).at(-1)?.body).toMatchObject({ rate: 1002.75 });
});

test('a PDF opens with its text', async ({ phone }) => {
  await signIn(phone, { at: '/pay/statements/C1/P20240315' });
  await phone.tap('Open the PDF');
  await phone.sees('USD 2,429.65', 'ion-modal canvas');
});

test('what a question offers to copy is copied', async ({ phone }) => {
  await signIn(phone, { user: selmoUser, at: '/schedule' });
  await phone.tap('Schedule in your calendar');
  await phone.tap('Copy address');
  await phone.sees('Copied');
});

test('reports come although their address is late, and back leads to the app', async ({ phone, standIn }) => {
  await signIn(phone);
  await standIn.fault({ path: '*/cognos/ssourl', delay: 1_500 });
  await phone.tap('Menu');
  await phone.tap('Reports');
  await phone.sees('Reports', 'h1');
  await phone.back();
  await phone.sees('Good morning, Maya');
});

test('a photo is chosen and sent', async ({ phone, standIn }) => {
  await signIn(phone, { at: '/person/myself' });
  await phone.tap('Change the photo');
  await phone.tap('Choose a photo');
  await phone.choose(resolve('docs/app.png'));
  await phone.tap('Submit');
  await phone.sees('saved');
  const [sent] = (await standIn.journal(/\/photo$/)).filter(({ method }) => method === 'POST');
  expect(sent?.body).toContain('PNG');
});

test('a day is chosen in the calendar, and times by their wheels', async ({ phone, standIn }) => {
  await signIn(phone, { user: 'tomas.rivera', at: '/time-off' });
  await phone.tap('Northlake Foods Inc.');
  await phone.tap('Request time off');
  await phone.tap('Part of a day');
  for (const [field, choice] of [
    [/^Start date/, /March 27$/],
    [/^Start time/, 'AM'],
    [/^End time/, 'PM'],
  ] as const) {
    await phone.tap(field);
    await phone.tap(choice);
    await phone.tap('Done');
    await phone.seesNo('Done');
  }
  await phone.tap('Submit');
  await phone.sees('Your request was sent.');
  const [sent] = (await standIn.journal(/time-off-requests$/)).filter(({ method }) => method === 'POST');
  expect(sent?.body).toMatchObject({
    startDate: '2024-03-27',
    // the wheels begin with the time of the day, which goes on
    partialDay: {
      startDateTime: expect.stringMatching(/^2024-03-27T09:/) as unknown,
      endDateTime: expect.stringMatching(/^2024-03-27T21:/) as unknown,
    },
  });
});

test('back from the sign-in service, one can sign in, and stays so when going back again', async ({ phone }) => {
  await enterAccessCode(phone);
  await phone.tap('Sign in');
  await phone.sees('User name');
  await phone.back();
  await signInByHand(phone);
  await phone.back();
  await phone.open('/home');
  await phone.sees('Good morning, Maya');
});
