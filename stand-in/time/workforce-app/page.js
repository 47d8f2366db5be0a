// The workforce application's own script: on its pages, and on the quiet one that stands for the session.
const { app, mode, isQuiet, title, protocol } = JSON.parse(document.getElementById('data').textContent);
/**
 * The names of requests and actions come with the page's data, so this script has them from the
 * server's protocol module without importing it.
 */
const { QarnRequest: request, QARN_FILE_EXPORT_ACTION, QARN_UNIVERSAL_LINK_ACTION } = protocol;
const isFramed = window.parent !== window;
/**
 * Says nothing when the page stands in a window of its own. The target origin keeps messages from
 * a parent other than the app.
 */
const tell = (message) => isFramed && window.parent.postMessage(message, app);
/**
 * These three exist on feature pages only; on the quiet and the signed-out page they are null,
 * hence the checks further down.
 */
const keep = document.getElementById('keep');
const layer = document.getElementById('layer');
const answer = document.getElementById('answer');

/**
 * Without a body this is a GET; an empty object is enough to make it a POST. A reply that isn't
 * JSON gives a null body instead of an error.
 */
const ask = async (path, body) => {
  const headers = { 'content-type': 'application/json' };
  const response = await fetch(path, body && { method: 'POST', headers, body: JSON.stringify(body) });
  return { ok: response.ok, status: response.status, body: await response.json().catch(() => null) };
};
/**
 * Flattens the menu: a group without a uri is left out, but what is below it is kept in order.
 */
const leaves = (nodes) => nodes.flatMap((node) => [...(node.uri ? [node] : []), ...leaves(node.menu ?? [])]);

/** What each request of the app is answered with. */
const answers = {
  [request.LOGIN]: async ({ idToken }) => (await ask('/mobileapp/login', { idToken })).ok,
  [request.LOGOUT]: async () => (await ask('/mobileapp/logout', {})).ok,
  [request.GET_ALL_MENU_ITEMS]: async () => (await ask('/mobileapp/menu')).body,
  [request.GET_MENU_ITEMS]: async () =>
    leaves((await ask('/mobileapp/menu')).body).map(({ symbolicId: id, text: name, uri: url }) => ({
      id,
      name,
      embeddable: true,
      url,
    })),
  [request.DO_UNLOAD]: async () => {
    const cancel = keep?.checked || mode === 'keeps the user';
    // Counts the refusals in the element's data, so they can be read from the page.
    if (keep && cancel) keep.dataset.refusals = Number(keep.dataset.refusals ?? 0) + 1;
    return { cancel };
  },
  [request.GO_BACK]: async ({ url }) => {
    if (layer && !layer.hidden) layer.hidden = true;
    else setTimeout(() => (url && !url.startsWith('navigation-to') ? location.assign(url) : history.back()));
    return { cancel: false };
  },
  [request.API_CALLS]: async ({ apiPayload: { endpoint, method, headers, bodyData } }) => {
    // The headers arrive as JSON text, a list of name and value pairs, and are turned into an
    // object for `fetch`.
    const given = JSON.parse(headers ?? '[]').map(({ name, value }) => [name, value]);
    const response = await fetch(`/${endpoint}`, { method, headers: Object.fromEntries(given), body: bodyData });
    const payload = await response.json().catch(() => null);
    return response.ok ? { status: true, payload } : { status: false, payload: { body: payload } };
  },
};

addEventListener('message', async ({ origin, data }) => {
  if (origin !== app || mode === 'never answers') return;
  if (data.action in answers) {
    // The reply carries the request's own id, by which the app can match the two. Messages with
    // other actions are only shown on the page.
    const result = await answers[data.action](data);
    tell({ requestId: data.requestId, result });
  } else if (answer) answer.textContent = JSON.stringify(data, null, 1);
});

/** What some messages carry. */
const fields = {
  setTitle: { title: 'Renamed' },
  navigationRequest: { url: '/app/calendar' },
  log: { level: 'warn', message: 'Something odd' },
  launchNativeMap: { data: { employees: [], period: 'current' } },
  [QARN_FILE_EXPORT_ACTION]: {
    data: { fileName: '/Report Output/Time Detail: Week 1.txt', contentType: 'text/plain', content: btoa('7.5 h') },
  },
  [QARN_UNIVERSAL_LINK_ACTION]: { data: { deepLink: 'https://chat.example', tenantId: 'n1', vanityUrl: 'chat' } },
};
let count = 0;
document.addEventListener('click', async ({ target }) => {
  // A bare attribute such as `data-punch` reads as empty text, so those three are compared with
  // undefined.
  const { say, punch, close, forward } = target.dataset;
  if (say === 'from elsewhere') {
    const stray = document.createElement('iframe');
    stray.hidden = true;
    // One port lower is another origin: a page on port 4001 loads the stray one from port 4000.
    stray.src = `${location.protocol}//${location.hostname}:${Number(location.port) - 1}/stray`;
    document.body.append(stray);
  } else if (say) {
    if (say === 'navigateForward') layer.hidden = false;
    tell({ action: say, requestId: `workforce-${++count}`, ...fields[say] });
  }
  if (forward !== undefined) tell({ action: 'navigateForward', url: target.href });
  if (close !== undefined) layer.hidden = true;
  if (punch !== undefined) {
    await ask('/mobileapp/punch', {});
    // The list of punches is written by the server, so only a new load shows the one just made.
    location.reload();
  }
});

// Comes last, when the listener for messages is already in place, since the app may ask as soon as
// it hears "handlerReady".
if (isQuiet) {
  const capabilities = mode === 'tells no capabilities' ? undefined : ['getAllMenuItems'];
  if (mode !== 'never answers') tell({ action: 'handlerReady', capabilities });
} else tell({ action: 'setTitle', title });
