/*
 * Runs one HTTP server for each service and takes a request from raw bytes to an answer. `receive`
 * reads and parses the body, enters the request in the journal and looks for a fault; unless the
 * fault brings its own answer, `respond` checks the token, finds the route and asks it. Refusals
 * are thrown anywhere on this path and turned into answers by `refusalOf`. The journal entry
 * starts with status 0 and gets the real one just before the answer is written. The servers share
 * one `Frame`.
 */
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { Socket } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { refuseStrayToken, sessionOf } from '../shell/access';
import { tenants } from '../tenants';
import type { ServiceName } from './addresses';
import { Answer, problem, Refusal, toAnswer } from './answer';
import type { Received } from './area';
import { answerOf, type Faults } from './faults';
import type { Journal } from './journal';
import type { ReadCopy } from './read-copy';
import type { Router } from './router';
import type { World } from './world';

/** The help desk takes files of 30 MB. */
const BODY_LIMIT = 32 * 1024 * 1024;

/** What a page of another origin may send and read. A header that is missing here must not be sent by the app. */
const allowedHeaders = [
  'authorization',
  'content-type',
  'accept',
  'timeout',
  'cache-control',
  'pragma',
  'activation-code',
  'x-tenant-id',
  'x-feature-flags',
  'high-risk-feature',
  'coid',
  'hrsd-authorization',
  'auto-content-type',
  'x-tenant',
  'x-application',
];
const peerHeaders = {
  'access-control-allow-origin': '*',
  'access-control-expose-headers': 'content-disposition, content-type, next-cursor, x-total-count',
  // On a line that was used before, a browser silently sends a request again when the line is cut, even a POST.
  connection: 'close',
};

/**
 * What the servers share. `router` and `readCopy` are replaced while the servers run, so they have
 * to be read from the frame for each request and not kept.
 */
export interface Frame {
  readonly world: World;
  readonly journal: Journal;
  readonly faults: Faults;
  /** Exchanged on every reset, like the one below. */
  router: Router;
  readCopy: ReadCopy;
  /** Lines that a fault keeps open without an answer. */
  readonly hanging: Set<Socket>;
  /** Tells the console what each peer answered. */
  readonly log: boolean;
  /** What the app's port answers to what no route covers. */
  readonly files: (request: Pick<Received, 'method' | 'path' | 'headers'>) => Promise<Answer>;
}

export async function readBody(request: IncomingMessage): Promise<Buffer> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length;
    // Checked while the chunks come in, so an oversized body is given up before it is held whole.
    if (size > BODY_LIMIT) throw problem(413, 'The body is too large');
    chunks.push(chunk);
  }
  return Buffer.concat(chunks);
}

/** A form or JSON as what it holds, whatever the sender called it; else the text. */
export function parseBody(bytes: Buffer, contentType = ''): unknown {
  // No body is `undefined`, which the check of the content type in `respond` lets through.
  if (bytes.length === 0) return undefined;
  // one character a byte: it may hold files
  if (contentType.startsWith('multipart/')) return bytes.toString('latin1');
  const text = bytes.toString('utf8');
  if (contentType.startsWith('application/x-www-form-urlencoded')) return Object.fromEntries(new URLSearchParams(text));
  // Tried whatever the content type says, so JSON sent as plain text also arrives here as an
  // object; `respond` refuses it later where a session is needed.
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/**
 * Answers a browser's question before a request from another origin. One unknown header refuses
 * the whole request, and the refusal names it.
 */
function preflight({ headers }: Received): Answer {
  const asked = (headers['access-control-request-headers'] ?? '').split(',').map((name) => name.trim().toLowerCase());
  // Without the asked header the split gives one empty name, which is skipped and so allowed.
  const refused = asked.filter((name) => name && !allowedHeaders.includes(name));
  if (refused.length > 0) throw problem(403, `Headers that this service does not allow: ${refused.join(', ')}`);
  return new Answer(204, {
    'access-control-allow-methods': 'GET, POST, PUT, PATCH, DELETE',
    'access-control-allow-headers': allowedHeaders.join(', '),
    'access-control-max-age': '600',
  });
}

async function respond(service: ServiceName, request: Received, frame: Frame): Promise<Answer> {
  const { world, router, readCopy, files } = frame;
  refuseStrayToken(service, request.headers);
  // Comes before the router, because no session can be asked for here: browsers send these
  // requests without a token.
  if (request.method === 'OPTIONS') return preflight(request);
  const found = router.find(service, request.method, request.path);
  if (!('route' in found)) {
    // The app's port hands unmatched paths to the files, so 404 and 405 below concern the other
    // services.
    if (service === 'app') return files(request);
    if (found.allowed.length === 0) throw problem(404, `Nothing answers at ${request.path}`);
    throw problem(405, `${request.path} takes ${found.allowed.join(', ')}`);
  }
  const asked = { ...request, params: found.params };
  // Open routes are answered before a session is looked up, and get none.
  if (found.route.open) return toAnswer(await found.route.answer(asked));
  const session = await sessionOf(service, asked, world);
  // `parseBody` reads JSON under any content type, so a wrong or missing header shows up here, as
  // 415.
  if (typeof asked.body === 'object' && !/json|form/.test(asked.headers['content-type'] ?? ''))
    throw problem(415, 'The header Content-Type must tell that the body is JSON');
  const { answer } = found.route;
  // Wrapped in a function because the read copy decides whether and when to call it, and may call
  // it again later to take its copy.
  const ask = async (): Promise<Answer> => toAnswer(await answer({ ...asked, session, user: session.user }));
  return service === 'gateway' ? readCopy.answer(request, session.user.username, ask) : ask();
}

/**
 * An expected refusal carries its own answer; anything else is a failure of the program, which is
 * logged and becomes a 500.
 */
function refusalOf(error: unknown): Answer {
  if (error instanceof Refusal) return error.answer;
  console.error(error);
  return problem(500, 'The stand-in itself failed', { detail: String(error) }).answer;
}

async function receive(
  service: ServiceName,
  incoming: IncomingMessage,
  outgoing: ServerResponse,
  frame: Frame,
): Promise<void> {
  const { journal, faults, world, hanging, log } = frame;
  // The request line holds just path and query, so a host is put in front to make it parseable.
  const url = new URL(`http://stand-in${incoming.url}`);
  const headers = Object.fromEntries(Object.entries(incoming.headers).map(([name, value]) => [name, String(value)]));
  const method = incoming.method ?? 'GET';
  const tenant = tenants.find(({ gatewayPath }) => gatewayPath && url.pathname.startsWith(`${gatewayPath}/`));
  // Routes are written without the tenant's prefix: with a `gatewayPath` of `/t/a`, `/t/a/api/v1`
  // is routed as `/api/v1`. The journal keeps the full path, and faults are compared with both.
  const path = service === 'gateway' && tenant ? url.pathname.slice(tenant.gatewayPath.length) : url.pathname;

  // Read before the entry is made, so a body over the limit leaves no trace in the journal.
  const bytes = await readBody(incoming);
  const body = parseBody(bytes, headers['content-type']);
  const entry = journal.add({
    at: world.clock.now().toISOString(),
    service,
    method,
    path: url.pathname,
    query: Object.fromEntries(url.searchParams),
    headers,
    body,
    status: 0,
  });
  const fault = faults.meet({ service, method, paths: [url.pathname, path], body });
  const request: Received = {
    method,
    path,
    params: {},
    query: url.searchParams,
    headers,
    body,
    tenant: tenant ?? tenants[0]!,
  };
  // When the fault has no answer of its own, the route runs even if the line is cut or left
  // hanging below, so its changes stay although the sender never hears of them.
  const answer = (fault && answerOf(fault)) ?? (await respond(service, request, frame).catch(refusalOf));

  if (fault?.delay) await wait(fault.delay);
  if (fault?.drop) return void incoming.socket.destroy();
  if (fault?.hang) {
    // Remembered so that a reset can cut the line; the listener below takes it out again once it
    // is closed.
    hanging.add(incoming.socket);
    incoming.socket.once('close', () => hanging.delete(incoming.socket));
    return;
  }
  entry.status = answer.status;
  if (log) console.log(answer.status, service, method, url.pathname);
  const { status, headers: own, body: content } = answer;
  // Later spreads win: a route's headers go over the shared ones, and a fault's go over
  // everything. 204 and 304 have no body, hence no length.
  outgoing.writeHead(status, {
    ...(service !== 'app' && peerHeaders),
    ...own,
    ...(status !== 204 && status !== 304 && { 'content-length': String(Buffer.byteLength(content)) }),
    ...fault?.headers,
  });
  outgoing.end(method === 'HEAD' ? undefined : content);
}

export const serviceServer = (service: ServiceName, frame: Frame): Server =>
  createServer((incoming, outgoing) => {
    // Catches what fails outside `respond`, such as a body over the limit.
    receive(service, incoming, outgoing, frame).catch((error: unknown) => {
      // With the line gone there is nobody left to answer.
      if (outgoing.destroyed) return;
      const { status, headers, body } = refusalOf(error);
      outgoing.writeHead(status, { ...peerHeaders, ...headers }).end(body);
    });
  });
