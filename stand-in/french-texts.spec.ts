// @vitest-environment node
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { StandIn } from './frame/stand-in';
import { startForTest, TestClient } from './test-client';

let standIn: StandIn;
beforeAll(async () => {
  standIn = await startForTest();
});
afterAll(() => standIn.close());

/**
 * Signs the user in once and gives a function that asks in any language with that token: GET
 * without a body, POST with one.
 */
async function clientOf(user: string) {
  const { access_token } = await new TestClient(standIn).signIn(user);
  return async (language: string, path: string, body?: object): Promise<unknown> => {
    const response = await fetch(`${standIn.world.addresses.services.gateway}${path}`, {
      headers: {
        authorization: `Bearer ${access_token}`,
        'accept-language': language,
        'content-type': 'application/json',
      },
      ...(body && { method: 'POST', body: JSON.stringify(body) }),
    });
    return response.json();
  };
}

test('what was asked for in French is checked and kept like any other, and read in English', async () => {
  const ask = await clientOf('daniel.okafor');
  const path = '/api/v1/selmo/time-off';
  const { entities } = (await ask('fr-CA', `${path}/types`)) as { entities: { name: string; locName: string }[] };
  // Found by its code, which stays the same in each language; `locName` is the text that changes.
  const type = entities.find(({ name }) => name === 'VAC')!;
  expect(type.locName).toBe('Vacances');

  // Sends the type back as it was received, with its French name in it.
  const days = (dates: readonly string[]) => ({
    type: 'REQUEST',
    days: dates.map((date) => ({
      date: `${date}T00:00:00.000Z`,
      type,
      status: 'UNSUBMITTED',
      fullDay: true,
      reason: {},
      empComment: 'Vacation',
      payInAdv: null,
    })),
  });
  const week = ['08', '09', '10', '11', '12'].map((day) => `2024-07-${day}`);
  // Seven full days are more than the balance holds, so the whole request is refused; the single
  // day below then goes through, which shows that the refused one left nothing in its way.
  expect(await ask('fr-CA', `${path}/requests`, days([...week, '2024-07-15', '2024-07-16']))).toEqual({
    messages: [{ error: true, text: 'Il ne vous reste pas autant d’heures.' }],
  });
  expect(await ask('fr-CA', `${path}/requests`, days(week.slice(0, 1)))).toEqual({ messages: [] });

  const first = async (language: string) =>
    ((await ask(language, `${path}/requests?index=0&max=1`)) as { entities: unknown[] }).entities[0];
  // The French name that was sent doesn't come back to an English reader.
  expect(await first('en-US')).toMatchObject({ days: [{ type: { locName: 'Vacation' }, empComment: 'Vacation' }] });
  // The comment stays `Vacation` although the dictionary knows the word, because it is something a
  // person typed.
  expect(await first('fr-CA')).toMatchObject({ days: [{ type: { locName: 'Vacances' }, empComment: 'Vacation' }] });
});

// Covers texts at several depths: a status, a description inside an object, and title and
// description inside a list.
test('a manager reads in French what speaks against a request', async () => {
  const ask = await clientOf('leila.haddad');
  expect(await ask('fr-CA', '/api/v2/tavro/team-timeoff/requests/R100')).toMatchObject({
    responses: {
      requestStatus: 'En attente',
      requestType: { description: 'Congé de maladie' },
      alerts: [{ title: 'Solde insuffisant', description: 'Il manquerait 8 heures à l’employé.' }],
    },
  });
});
