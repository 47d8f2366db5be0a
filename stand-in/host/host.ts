import { readFileSync } from 'node:fs';
import { decodeJwt } from 'jose';
import { findUser } from '../demo-users';
import { Answer, html, problem } from '../frame/answer';
import type { Area } from '../frame/area';
import { page } from '../frame/page';
import { openIdClient } from '../identity/clients';
import type { TokenAnswer } from '../identity/sessions';
import { tenantRecord, tenants } from '../tenants';
import { HOST_USER, workforceIds } from './workforce-web';

const script = readFileSync(new URL('./host-page.js', import.meta.url), 'utf8');

const style = `
  body { display: grid; grid-template-columns: 390px minmax(0, 1fr); gap: 24px; padding: 16px; }
  iframe { position: sticky; top: 16px; align-self: start; width: 390px; height: 844px; border: 1px solid var(--line); border-radius: 14px; background: #fff; }
  @media (max-width: 900px) { body { grid-template-columns: minmax(0, 1fr); } }
  fieldset { border: 1px solid var(--line); border-radius: 14px; margin: 0 0 16px; display: flex; flex-wrap: wrap; gap: 8px 16px; }
  button, select { font: inherit; min-height: 36px; }
  pre { max-height: 480px; overflow: auto; font-size: 0.8125rem; background: var(--card); border-radius: 14px; padding: 12px; }`;

const PRODUCTS = ['halvo meridane chatwell', 'halvo', 'meridane', 'chatwell'];

/** The app's session as the app itself keeps it in the host. */
const toHostTokens = ({ access_token, refresh_token, id_token, expires_in }: TokenAnswer, now: number) => ({
  accessToken: { value: access_token, sub: decodeJwt(access_token).sub, expireTime: now + expires_in * 900 },
  refreshToken: { value: refresh_token, expireTime: (decodeJwt(refresh_token).exp ?? 0) * 1000 },
  idToken: { value: id_token },
});

const checkbox = (name: string, label: string): string =>
  `<label><input type="checkbox" name="${name}"> ${label}</label>`;

const body = `
<iframe title="The app"></iframe>
<main>
  <h1>Quillon, the host application</h1>
  <form><fieldset><legend>How the host behaves (loads the app anew)</legend>
    <label>Device <select name="platform"><option>android</option><option>ios</option></select></label>
    <label>Signed in <select name="user"><option value="">nobody</option><option>maya.lindqvist</option><option>daniel.okafor</option><option>priya.nair</option></select></label>
    <label>The company’s products <select name="products">${PRODUCTS.map((one) => `<option>${one}</option>`).join('')}</select></label>
    ${checkbox('late', 'Bridge comes a second late')}
    ${checkbox('silent', 'Never answers')}
    ${checkbox('refuses', 'Refuses everything')}
  </fieldset></form>
  <fieldset><legend>What the host does</legend>
    <button data-act="menu">Ask for the menu</button>
    <button data-act="pause">Pause</button>
    <button data-act="resume">Resume</button>
    <button data-act="reload">Load again</button>
  </fieldset>
  <p>Opened for the app: <output id="opened">nothing yet</output></p>
  <fieldset><legend>The app’s menu</legend><div id="menu">Not asked yet.</div></fieldset>
  <h2>Journal</h2><pre id="journal"></pre>
</main>
<script type="module" src="/host/host-page.js"></script>`;

/** The application that the app can run inside, as a page that frames it. It lies on the app's own port: a frame of another one couldn't reach its parent. */
export const host: Area = {
  routes: ({ addresses, areas, sessions, settings, clock }) => [
    {
      service: 'app',
      on: 'GET /host',
      open: true,
      answer: () => html(page({ title: 'Quillon', style, body })),
    },
    {
      service: 'app',
      on: 'GET /host/host-page.js',
      open: true,
      answer: () => new Answer(200, { 'content-type': 'text/javascript; charset=utf-8' }, script),
    },
    {
      // whom the host has signed in, and their company
      service: 'app',
      on: 'POST /host/session',
      open: true,
      answer: async ({ body }) => {
        const tenant = tenants[0]!;
        const user = findUser((body as { username?: string } | undefined)?.username ?? '');
        const tokens =
          user &&
          (await sessions.start(
            {
              user,
              tenant,
              clientId: openIdClient.id,
              authTime: clock.seconds(),
              scope: openIdClient.scopes.join(' '),
            },
            openIdClient,
          ));
        return {
          tenant: tenantRecord(tenant, addresses.services),
          vanityUrl: addresses.services.wfm,
          ...(user &&
            tokens && {
              userData: {
                'halvo.auth.tokens': toHostTokens(tokens, clock.now().getTime()),
                'halvo.featureFlags': Object.assign({}, ...areas.map((area) => area.flags?.(user)), settings.flags),
                // the device that the host has registered for notifications
                appFCMToken: `host-device-${user.username}`,
                'chatwell.auth.token': { token: `chat-${user.username}` },
              },
              ...workforceIds(user.eeid),
            }),
        };
      },
    },
    {
      // the host asks the workforce product itself, with its own cookies
      service: 'app',
      on: 'POST /host/http',
      open: true,
      answer: async ({ body }) => {
        const { user, url, method, configData } = body as {
          user: string;
          url: string;
          method: string;
          configData?: { headers?: { name: string; value: string }[]; body?: unknown };
        };
        const own = Object.values(addresses.services).some((address) => url.startsWith(`${address}/`));
        if (!own) throw problem(400, 'The host reaches only the peers of this machine');
        const response = await fetch(url, {
          method,
          headers: {
            [HOST_USER]: user,
            'content-type': 'application/json',
            ...Object.fromEntries((configData?.headers ?? []).map(({ name, value }) => [name.toLowerCase(), value])),
          },
          body: configData?.body === undefined ? undefined : JSON.stringify(configData.body),
        });
        return { responseCode: response.status, body: await response.text() };
      },
    },
  ],
};
