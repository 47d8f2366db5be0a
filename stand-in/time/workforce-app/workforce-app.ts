/*
 * Serves the workforce application: its pages, its session and the data endpoints that the app
 * calls through them. `login` turns an id token into a session and a cookie, and the later
 * requests find the session by that cookie. The user data hand out a second secret, which `proven`
 * wants back in a header. `show` writes the settings and the protocol into each page, where
 * page.js reads them and talks with the app. Sessions and punches live in memory, and changing
 * `settings.workforceApp` makes the sign-in, the sync or the script misbehave on purpose.
 */
import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import * as protocol from '../../../src/app/embedded/frame/protocol';
import type { DemoUser } from '../../demo-users';
import { Answer, html, problem } from '../../frame/answer';
import type { Area, OpenRoute, Received } from '../../frame/area';
import { escapeHtml, page } from '../../frame/page';
import { findEmployee } from '../../workforce';
import { usesWorkforceTime } from '../workforce/workforce-time';
import { clockChanges } from './clock-changes';
import { features, menuOf } from './menu';

/**
 * Read once, when the module loads; a change to the script needs a restart to be seen.
 */
const script = readFileSync(new URL('./page.js', import.meta.url), 'utf8');
const COOKIE = 'workforce-session';
const logo =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32"><circle cx="16" cy="16" r="16" fill="#5b5076"/></svg>';

const style = `
  main { max-width: 44rem; margin: 0 auto; padding: 16px; }
  h1 { font-size: 1.25rem; }
  label { display: block; }
  ul { list-style: none; padding: 0; }
  li, .card { background: var(--card); border: 1px solid var(--line); border-radius: 12px; padding: 12px 16px; margin: 0 0 8px; }
  button { font: inherit; min-height: 44px; padding: 0 16px; border: 1px solid var(--edge); border-radius: 22px; background: none; color: inherit; }
  .main { background: var(--brand); color: var(--on-brand); border: 0; }
  .messages { display: flex; flex-wrap: wrap; gap: 8px; margin-top: 12px; }
  pre { white-space: pre-wrap; overflow-wrap: anywhere; }
  [hidden] { display: none; }`;

/** What the page offers to say to the app around it. */
const asks = ['isGeoAvailable', 'requestLocationPermission', 'getGeoCoordinates', 'getWifiInformation', 'scan'];
const tells = ['setTitle', 'navigationRequest', 'navigateForward', 'reStartSession', 'launchNativeMap', 'log'];
/**
 * Each name is both the button's label and the action that page.js sends. "from elsewhere" is the
 * exception: there the script loads a stray frame instead.
 */
const buttons = [
  ...asks,
  'challengeBiometrics',
  ...tells,
  protocol.QARN_FILE_EXPORT_ACTION,
  protocol.QARN_UNIVERSAL_LINK_ACTION,
  'from elsewhere',
];

/**
 * The cookie is HttpOnly, so a script can't read the session's id; `xsrf` is the part that scripts
 * get, from the user data.
 */
interface WorkforceSession {
  readonly user: DemoUser;
  readonly xsrf: string;
}
interface Punch {
  /** Of those that the device has kept. */
  readonly id?: string;
  /**
   * Local time without an offset. Punches made here end in seconds, those from a device keep their
   * milliseconds and their small "t".
   */
  readonly punchDtm: string;
  readonly isOffline: boolean;
}

/** The workforce web application: a page of its own, which the app shows in frames. */
export const workforceApp: Area = {
  // All six flags hang on the one question whether the person uses the workforce time product.
  flags: ({ eeid }) => {
    const isUser = usesWorkforceTime(eeid);
    return {
      QARN_TENANT_HAS_EMBEDDED_APP: isUser,
      QARN_ON_UNLOAD_POST_MESSAGE_SUPPORTED: isUser,
      QARN_MYSELF_TIME_OFF_VIEW: isUser,
      QARN_MYSELF_CALENDAR_VIEW: isUser,
      QARN_MYSELF_TIMECARD_VIEW: isUser,
      QARN_MYSELF_PUNCH_VIEW: isUser,
    };
  },
  routes: ({ addresses, sessions: identities, settings, clock }) => {
    const sessions = new Map<string, WorkforceSession>();
    // Keyed by eeid and not by session, so punches outlast a sign-out and are shared by all
    // sessions of a person.
    const punches = new Map<string, Punch[]>();
    // Finds the session's id among the cookies; the pattern fits the letters, digits and hyphens
    // of a UUID. Without the header or the cookie the result is undefined, and the caller decides
    // what that means.
    const sessionOf = ({ headers }: Received): WorkforceSession | undefined =>
      sessions.get(new RegExp(`${COOKIE}=([\\w-]+)`).exec(headers['cookie'] ?? '')?.[1] ?? '');
    const signedIn = (request: Received): WorkforceSession => {
      const session = sessionOf(request);
      if (!session) throw problem(401, 'Nobody is signed in here');
      return session;
    };
    /** What changes something, or tells of others, needs the proof of the session as well. */
    const proven = (request: Received): WorkforceSession => {
      const session = signedIn(request);
      if (request.headers['x-xsrf-token'] !== session.xsrf) throw problem(403, 'The header X-XSRF-TOKEN is wrong');
      return session;
    };
    // Hands out the stored list itself, so that a push by the caller is kept. New punches go to
    // the end, the order in which the page shows them.
    const punchesOf = ({ eeid }: DemoUser): Punch[] => {
      const known = punches.get(eeid) ?? [];
      punches.set(eeid, known);
      return known;
    };
    // Open routes get no user from the frame around them, so handlers here look up the session on
    // their own.
    const route = (on: string, answer: OpenRoute['answer']): OpenRoute => ({
      service: 'workforce',
      on,
      open: true,
      answer,
    });
    // Builds the HTML around the content and adds the data and the script. The content goes in as
    // it is, so callers have to escape names and titles in it themselves.
    const show = (title: string, content: string, isQuiet = false): Answer => {
      const data = JSON.stringify({
        app: new URL(addresses.app).origin,
        mode: settings.workforceApp,
        isQuiet,
        title,
        protocol,
      });
      return html(
        page({
          title,
          style,
          body: `${content}<script type="application/json" id="data">${data.replaceAll('<', '\\u003c')}</script><script type="module" src="/mobileapp/page.js"></script>`,
        }),
      );
    };
    const featurePage = (request: Received, isDetail: boolean): Answer => {
      const session = sessionOf(request);
      // A visitor without a session gets a page with a way to sign in again, not the 401 of the
      // data endpoints, since this shows in a frame.
      if (!session) {
        return show(
          'Signed out',
          '<main><h1>Nobody is signed in here</h1><button class="main" data-say="reStartSession">Sign in again</button></main>',
        );
      }
      const path = request.params['feature'] ?? '';
      // The start page has no feature in its path, so it falls back to "Workforce", as an unknown
      // feature does. "/app/punch/monday" gives "Quick punch: Monday".
      const text = features.find(({ uri }) => uri === `/app/${path}`)?.text ?? 'Workforce';
      const title = isDetail ? `${text}: Monday` : text;
      const rows = punchesOf(session.user)
        .map(({ punchDtm, isOffline }) => `<li>${escapeHtml(punchDtm)}${isOffline ? ' (offline)' : ''}</li>`)
        .join('');
      const link = isDetail ? '' : `<p><a href="/app/${path}/monday" data-forward>Monday</a></p>`;
      return show(
        title,
        `<main><img src="/mobileapp/logo.svg" alt="" width="32" height="32"><h1>${escapeHtml(title)}</h1><p class="who">${escapeHtml(nameOf(session.user))}</p>
        <ul>${rows || '<li>No punches yet.</li>'}</ul>
        ${path === 'punch' ? '<button class="main" data-punch>Punch now</button>' : ''}${link}
        <label class="card"><input type="checkbox" id="keep"> I have changes that aren’t saved</label>
        <section class="card" id="layer" hidden>A layer <button data-close>Close</button></section>
        <details><summary>Messages to the app</summary><div class="messages">${buttons
          .map((name) => `<button data-say="${name}">${name}</button>`)
          .join('')}</div></details>
        <pre id="answer" role="status"></pre></main>`,
      );
    };

    return [
      route(
        'GET /mobileapp/page.js',
        () => new Answer(200, { 'content-type': 'text/javascript; charset=utf-8' }, script),
      ),
      route('GET /mobileapp/logo.svg', () => new Answer(200, { 'content-type': 'image/svg+xml' }, logo)),
      route(`GET /${protocol.SESSION_PAGE}`, () => show('Session', '', true)),
      route('GET /sso', () => show('Sign-on', '<main><h1>Workforce, in a window of its own</h1></main>')),
      route('GET /', (request) => featurePage(request, false)),
      route('GET /app/:feature', (request) => featurePage(request, false)),
      route('GET /app/:feature/monday', (request) => featurePage(request, true)),
      {
        service: 'public-site',
        on: 'GET /stray',
        open: true,
        // What page.js loads into its hidden frame. It speaks to the top window, past the
        // workforce page, and with "*" the message goes out whatever the origin of that window.
        answer: () => html('<script>top.postMessage({ action: "setTitle", title: "Taken over" }, "*")</script>'),
      },
      route('POST /mobileapp/login', async ({ body }) => {
        // A missing body or token becomes the text "undefined", so `whoIs` gets a string in any
        // case.
        const user = await identities.whoIs(String((body as { idToken?: unknown } | undefined)?.idToken));
        // The setting refuses even a valid token, with the same answer as for an unknown one.
        if (!user || settings.workforceApp === 'refuses the sign-in') throw problem(401, 'The id token is not valid');
        const id = randomUUID();
        // Id and proof are two separate random values: knowing the one doesn't give the other. A
        // second sign-in adds a session and leaves the earlier one in force.
        sessions.set(id, { user, xsrf: randomUUID() });
        return new Answer(200, { 'set-cookie': `${COOKIE}=${id}; Path=/; HttpOnly; SameSite=Lax` }, '{}');
      }),
      route('POST /mobileapp/logout', (request) => {
        // Compares the session objects, so only the one of this cookie ends and others of the same
        // person go on. Without a session nothing is deleted, and the answer is still a 200 that
        // clears the cookie.
        for (const [id, session] of sessions) if (session === sessionOf(request)) sessions.delete(id);
        return new Answer(200, { 'set-cookie': `${COOKIE}=; Path=/; Max-Age=0` }, '{}');
      }),
      route('GET /mobileapp/menu', (request) => menuOf(signedIn(request).user)),
      route('POST /mobileapp/punch', (request) => {
        const now = clock.now();
        // Shifts the time by the machine's own offset, so that the UTC text reads as local time:
        // with an offset of 300 minutes, 13:00 UTC is written as 08:00:00. The cut at 19
        // characters drops the milliseconds and the "Z", which would no longer be true.
        const local = new Date(now.getTime() - now.getTimezoneOffset() * 60_000).toISOString().slice(0, 19);
        punchesOf(signedIn(request).user).push({ punchDtm: local, isOffline: false });
      }),
      route(`GET /${protocol.ServerEndpoint.USER_DATA}`, (request) => {
        // The cookie alone has to do here, because this answer is where the app learns the `xsrf`
        // that `proven` asks for.
        const { user, xsrf } = signedIn(request);
        const employee = findEmployee(user.eeid, 'C1');
        return {
          userDetails: { userId: Number(user.eeid), firstName: employee?.firstName, lastName: employee?.lastName },
          logonProfile: {
            configuredForMobileExtendedAuthentication: false,
            localAuthenticationTypeForPunch: 'notrequired',
          },
          facps: [
            { name: 'EMPLOYEE_OFFLINE_MOBILE_PUNCH', actions: usesWorkforceTime(user.eeid) ? ['ALLOWED'] : [] },
            { name: 'TS_CANCEL_MEAL_DEDUCTS', actions: ['ALLOWED'] },
            { name: 'EMPLOYEE_LOCATION_RECORD_DATA', actions: [] },
          ],
          serverTime: clock.now().toISOString(),
          userName: user.username,
          mobileExtras: { xsrf, hasPunchTile: true, knownPlacesInMap: true },
          mruTransfers: [
            { transferString: 'Northlake/Tacoma/Production planning', orgJob: '' },
            { transferString: 'Northlake/Tacoma/Inventory count', orgJob: '' },
          ],
          lastPunch: null,
        };
      }),
      route(`GET /${protocol.ServerEndpoint.TIME}`, (request) => {
        proven(request);
        // The changes are those of the current UTC year, and their fields stand beside
        // `serverTime` in one flat object.
        return { serverTime: clock.now().toISOString(), ...clockChanges(clock.now().getUTCFullYear()) };
      }),
      route(`POST /${protocol.ServerEndpoint.OFFLINE_SYNC}`, (request) => {
        const { user } = proven(request);
        const { punches: sent = [], functionArea } = request.body as {
          punches?: { id?: string; punchDtm: string }[];
          functionArea?: string;
        };
        // Checks the whole batch before anything is kept, so one bad time refuses all. The form
        // has a small "t" and exactly three decimals, as in "t08:00:00.000"; an empty batch
        // passes.
        if (functionArea !== 'OFFLINE_DATA' || !sent.every(({ punchDtm }) => /^[\d-]+t[\d:]+\.\d{3}$/.test(punchDtm)))
          throw problem(400, 'These are no offline punches');
        const refusesLast = settings.workforceApp === 'refuses a punch';
        // In this mode the last punch is held back while the others are kept. Of three sent, two
        // are stored and `rejected` is [2], its position counted from 0.
        const taken = refusesLast ? sent.slice(0, -1) : sent;
        const known = punchesOf(user);
        // A device may send the same punch again after a lost reply; an id that is already stored
        // is skipped. Without an id there is nothing to compare, so such a punch is added each
        // time.
        const isNew = ({ id }: { id?: string }) => id === undefined || !known.some((one) => one.id === id);
        known.push(...taken.filter(isNew).map(({ id, punchDtm }) => ({ id, punchDtm, isOffline: true })));
        return refusesLast
          ? { offlineSyncResult: { errorCode: 'PUNCH_REFUSED', rejected: [sent.length - 1] } }
          : { offlineSyncResult: {} };
      }),
      route('POST /mobileapp/timecarddata', (request) => {
        const { user } = proven(request);
        // Online and offline punches come out alike here, in the order in which they arrived and
        // not sorted by time.
        const own = punchesOf(user).map(({ punchDtm }) => ({ dateTime: punchDtm }));
        return [{ name: nameOf(user), punches: own }];
      }),
      route('POST /mobileapp/knownplacesmulti', (request) => {
        proven(request);
        return [{ name: 'Tacoma plant', latitude: 47.25, longitude: -122.44, radius: 150 }];
      }),
    ];
  },
};

/**
 * Falls back to the eeid, so pages and timecards have something to show for a user without an
 * employee record.
 */
function nameOf({ eeid }: DemoUser): string {
  const employee = findEmployee(eeid, 'C1');
  return employee ? `${employee.firstName} ${employee.lastName}` : eeid;
}
