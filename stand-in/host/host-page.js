// Plays the host application for the framed app: keeps its data, answers its messages, asks for its menu.
const frame = document.querySelector('iframe');
const form = document.querySelector('form');
const journal = document.querySelector('#journal');
const menu = document.querySelector('#menu');
const opened = document.querySelector('#opened');

const encode = (value) =>
  btoa(JSON.stringify(value).replace(/[\u0100-\uffff]/g, (c) => `\\u${c.charCodeAt(0).toString(16).padStart(4, '0')}`));
/** What the host keeps of each user; the rest is the device's. */
const users = new Map();
/**
 * `load` puts the map of the chosen user in `user`, so read it through `stores` each time.
 * `global` is shared by the users and outlives a reload of the frame.
 */
const stores = { user: new Map(), global: new Map() };
let tenant;
/** The host speaks one before anybody has chosen. */
const language = { isoCultureCode: 'en-US', halvo: { legacyPellixLanguageCode: '1033' } };
const watched = new Set();

/** Kept for tests, which read `quillonHost.messages`. */
const messages = [];
const note = (direction, message) => {
  messages.push({ direction, ...message });
  journal.prepend(`${direction} ${JSON.stringify(message)}\n`);
};

function tell(message) {
  note('→', message);
  // Taken from the frame at each call, because its document changes when it loads again. The event
  // is built with the frame's own class and hides the outer `document` here.
  const { CustomEvent, document } = frame.contentWindow;
  document.dispatchEvent(new CustomEvent('OrvoEvent', { detail: message }));
}

const ok = (value) => ({ success: true, value });

/**
 * Keyed by action; an action found here gets a reply, and a function may return a promise.
 */
const answers = {
  setUserData: ({ key, value }) => {
    stores.user.set(key, value);
    // Goes out before the reply to the setting itself, which waits for a timer.
    if (watched.has(key)) tell({ action: 'getUserDataSubscription', data: { key, value } });
    return ok();
  },
  getUserData: ({ key }) => ok(stores.user.get(key)),
  deleteUserData: ({ key }) => ok(stores.user.delete(key) || undefined),
  // `&& undefined` drops the Map that `set` returns, which would otherwise be the value of the
  // answer.
  setGlobalData: ({ key, value }) => ok(stores.global.set(key, value) && undefined),
  getGlobalData: ({ key }) => ok(stores.global.get(key)),
  deleteGlobalData: ({ key }) => ok(stores.global.delete(key) || undefined),
  upsertTenant: (record) => {
    tenant = record;
    // Kept with the user too, so that `load` finds it again after a switch to another user and
    // back.
    users.get(form.user.value).tenant = record;
    return ok();
  },
  getCurrentTenant: () => ok(tenant),
  upsertUser: () => ok(),
  getCurrentUser: () => ok({}),
  unsavedData: () => ok(false),
  getDeviceInfo: () => ok({ platform: form.platform.value }),
  getMrdnMobileAppHeader: () => ok(''),
  OpenInSystemBrowser: ({ url }) => ok(void window.open(url, '_blank')),
  confirmationDialog: ({ message }) => ({ success: window.confirm(message) }),
  httpRequest: async (request) => {
    const response = await fetch('/host/http', {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ user: form.user.value, ...request }),
    });
    // Goes back as encoded text, without the `success` wrapper of the other answers.
    return encode(await response.json());
  },
};
const replyKinds = { httpRequest: 'httpResponse' };

/**
 * Acted on without a reply.
 */
const notices = {
  getUserDataSubscription: ({ key }) => watched.add(key),
  cancelUserDataSubscription: ({ key }) => watched.delete(key),
  navigateBack: () => frame.contentWindow.history.back(),
  navigateForward: ({ label, url }) => (opened.textContent = `${label}: ${url}`),
  getMenuItemsResponse: ({ menuItems }) => menu.replaceChildren(list(menuItems)),
};

/**
 * Calls itself for nested items. An entry without an address is shown but can't be clicked; a
 * click sends the whole item back to the app.
 */
function list(items) {
  const rows = document.createElement('ul');
  for (const item of items) {
    const row = document.createElement('li');
    const button = document.createElement('button');
    button.textContent = item.label;
    button.disabled = !item.url;
    button.onclick = () => tell({ action: 'navigateInternally', data: { direction: 'forward', menu: item } });
    row.append(button, ...(item.menuItems?.length ? [list(item.menuItems)] : []));
    rows.append(row);
  }
  return rows;
}

async function receive(text) {
  const message = JSON.parse(text);
  note('←', message);
  const { action, requestID, sender, data } = message;
  // Runs before the test for silence, so a silent host still keeps subscriptions and shows the
  // menu.
  notices[action]?.(data ?? {});
  if (!answers[action] || form.silent.checked) return;
  const refused = { success: false, message: 'The host refuses.' };
  // When the host refuses, the action isn't run and the stores stay as they were.
  const answer = form.refuses.checked ? refused : await answers[action](data ?? {});
  // The timer lets the app's own call return before its answer arrives. `requestID` and
  // `respondingTo` let the app match the two.
  setTimeout(() =>
    tell({ requestID, action: replyKinds[action] ?? `${action}Response`, respondingTo: sender, data: answer }),
  );
}

/** The framed page takes these before its first script of its own. */
function objectsFor(page) {
  const event = { fireEvent: receive, postMessage: receive };
  const log = { log: (text) => note('log', JSON.parse(text)), postMessage: (text) => note('log', JSON.parse(text)) };
  const isAndroid = form.platform.value === 'android';
  const provider = { OrvoIdProvider: { getID: () => 'content-1' } };
  // When late, the provider is left out of the returned objects and put on the page a second
  // later, so the app has to wait for it.
  if (form.late.checked) setTimeout(() => Object.assign(page, provider), 1000);
  return {
    ...(!form.late.checked && provider),
    ...(isAndroid
      ? { OrvoPlatform: {}, OrvoEvent: event, OrvoMobileLog: log }
      : { webkit: { messageHandlers: { OrvoEvent: event, OrvoMobileLog: log } } }),
  };
}

/** Settings that the workforce product keeps in the host: of this user, and of one whose id begins alike. */
function keepWorkforceSettings({ tenantId, personId }) {
  // The last key belongs to the id with a 0 added: a match on the beginning that leaves out the
  // closing colon would take it in as well.
  const keys = [
    `personalization:schedule:${tenantId}:${personId}:view`,
    `personalization:timekeeping:${tenantId}:${personId}:columns`,
    `personalization${tenantId}:${personId}:start`,
    `personalization:schedule:${tenantId}:${personId}0:view`,
  ];
  for (const key of keys) stores.global.set(key, encode('kept'));
  // The list of keys is itself stored, and `load` looks for it to fill these settings just once.
  stores.global.set('mrdn_storage_keys', encode(keys));
}

async function load() {
  const response = await fetch('/host/session', {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ username: form.user.value }),
  });
  const session = await response.json();
  // A user seen before keeps their data and tenant; a new one starts with the language alone.
  const known = users.get(form.user.value) ?? { data: new Map([['common.i18n', encode(language)]]), tenant: undefined };
  users.set(form.user.value, known);
  stores.user = known.data;
  const products = form.products.value.split(' ');
  if (session.userData) {
    for (const [key, value] of Object.entries(session.userData)) stores.user.set(key, encode(value));
    known.tenant = {
      name: session.tenant.activationCode,
      products,
      attributes: encode({
        parentProduct: products[0],
        ...(products.includes('halvo') && {
          halvo: { tmsTenant: session.tenant, companyAccessCode: session.tenant.activationCode, prod: false },
        }),
        ...(products.includes('meridane') && { meridane: { vanityUrl: session.vanityUrl } }),
        ...(products.includes('chatwell') && { chatwell: { vanityUrl: session.vanityUrl } }),
      }),
    };
    if (!stores.global.has('mrdn_storage_keys')) keepWorkforceSettings(session);
  }
  tenant = known.tenant;
  stores.global.set('common.support', encode({ supportCode: 'quillon-4711', isDiagnosticMode: false }));
  // The app starts afresh and has to subscribe again.
  watched.clear();
  // Comes last, because the app may ask for its data as soon as it starts.
  frame.src = '/zaveruvoz/index.html';
}

const acts = {
  // The items come back as a `getMenuItemsResponse` notice, which draws the menu.
  menu: () => tell({ action: 'getMenuItems', recipientID: 'host-menu' }),
  pause: () => tell({ action: 'onPause' }),
  resume: () => tell({ action: 'onResume' }),
  reload: load,
};
// One listener serves the buttons by their `data-act`; clicks elsewhere find no act and do
// nothing.
document.addEventListener('click', ({ target }) => acts[target.dataset?.act]?.());
form.addEventListener('change', load);

// Must be set before `load` starts the frame, whose page takes its objects from here.
window.quillonHost = { objectsFor, stores, messages, tell, load };
await load();
