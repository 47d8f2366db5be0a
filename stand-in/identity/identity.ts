/*
 * Plays an identity service for two clients, with authorization codes, PKCE and refresh tokens.
 * The authorize handler checks the request, signs the user in by form or cookie, and stores a code
 * with all that the exchange must compare later. The token handler trades that code for a session,
 * or has sessions renew one. Both handlers are built per client but share one map of codes, so a
 * code must first be requested and then exchanged within the same call of routes. Tokens and keys
 * themselves come from the world's sessions.
 */
import { createHash, randomBytes } from 'node:crypto';
import { type DemoUser, findUser, PASSWORD } from '../demo-users';
import { Answer, json, problem } from '../frame/answer';
import type { Area, OpenRoute, Received } from '../frame/area';
import { isRecord } from '../frame/shape';
import type { World } from '../frame/world';
import { builtInTenant, type Tenant, tenants } from '../tenants';
import { authNClient, type Client, isRedirectOf, openIdClient } from './clients';
import { signInPage, stopPage } from './sign-in-page';

const CODE_LIVES_MS = 60_000;

interface IssuedCode {
  readonly client: Client;
  readonly tenant: Tenant;
  readonly user: DemoUser;
  readonly redirect: string;
  readonly challenge: string;
  readonly scope: string;
  readonly authTime: number;
  readonly expires: number;
  readonly nonce?: string;
  /** Set once it is exchanged. */
  session?: string;
}

const noStore = { 'cache-control': 'no-store' };
const refused = (error: string, description: string, status = 400): Answer =>
  json({ error, error_description: description }, status, noStore);

/**
 * Gives the scopes back joined by single spaces, or undefined when openid is missing or one name
 * is not the client's. Callers use it both as a check and as the value to store.
 */
function scopeOf(client: Client, asked: string | null): string | undefined {
  const scopes = (asked ?? '').split(' ').filter(Boolean);
  return scopes.includes('openid') && scopes.every((scope) => client.scopes.includes(scope))
    ? scopes.join(' ')
    : undefined;
}

/** What is wrong with an authorization request whose sender is known, as the OAuth error to send back. */
function wrongRequest(client: Client, query: URLSearchParams): [error: string, description: string] | undefined {
  const challenge = query.get('code_challenge') ?? '';
  if (query.get('response_type') !== 'code') return ['unsupported_response_type', 'response_type must be "code"'];
  if (query.get('code_challenge_method') !== 'S256') return ['invalid_request', 'code_challenge_method must be "S256"'];
  // A SHA-256 has 32 bytes, which make 43 characters in base64url without padding.
  if (!/^[\w-]{43}$/.test(challenge)) return ['invalid_request', 'code_challenge is no SHA-256 in base64url'];
  if (!query.get('state')) return ['invalid_request', 'state is missing'];
  if (!scopeOf(client, query.get('scope'))) return ['invalid_scope', 'scope needs "openid" and known names only'];
  // A missing audience passes here, while the exchange demands the exact one.
  if (client.audience && ![null, client.audience].includes(query.get('audience')))
    return ['invalid_request', 'audience is unknown'];
  return undefined;
}

const COOKIE = 'known-user';

function routes({ clock, sessions, addresses, settings }: World): OpenRoute[] {
  // Codes stay in the map after their use. That is how a second use can be told from an unknown
  // code and can end the session that the first one began.
  const codes = new Map<string, IssuedCode>();
  const identity = addresses.services.identity;

  const authorize =
    (client: Client, tenantOf: (alias?: string) => Tenant | undefined) =>
    ({ method, params, query, headers, body }: Received): Answer => {
      const tenant = tenantOf(params['alias']);
      const redirect = query.get('redirect_uri') ?? '';
      const language = headers['accept-language'];
      // These three checks answer with a page and must come before back: until the redirect is
      // known to belong to the client, nothing may be sent to it.
      if (!tenant) return stopPage('Unknown company.', language);
      if (query.get('client_id') !== client.id) return stopPage('Unknown client_id.', language);
      if (!isRedirectOf(client, redirect)) return stopPage('The redirect_uri isn’t registered.', language);

      const back = (answer: Record<string, string | null>): Answer => {
        const location = new URL(redirect);
        // Null values are left out, so iss is absent for the client without an issuer here. The
        // 303 below makes the browser follow with a GET, also after the posted form.
        for (const [name, value] of Object.entries({ ...answer, state: query.get('state') }))
          if (value) location.searchParams.set(name, value);
        return new Answer(303, { location: location.href, ...noStore });
      };
      const wrong = wrongRequest(client, query);
      if (wrong) return back({ error: wrong[0], error_description: wrong[1] });
      const letIn = (user: DemoUser, authTime: number): Answer => {
        const code = randomBytes(32).toString('base64url');
        codes.set(code, {
          client,
          tenant,
          user,
          redirect,
          challenge: query.get('code_challenge') ?? '',
          scope: scopeOf(client, query.get('scope')) ?? '',
          authTime,
          expires: clock.now().getTime() + CODE_LIVES_MS,
          nonce: query.get('nonce') ?? undefined,
        });
        return back({ code, iss: client === openIdClient ? sessions.issuerOf(tenant) : null });
      };
      if (method === 'GET') {
        // A cookie of known-user=maya.lindqvist:1700000000 gives the name and the second of the
        // sign-in by password. That second becomes the authTime of the new code, so getting in by
        // cookie doesn't count as a fresh sign-in.
        const [, name = '', time] = new RegExp(`${COOKIE}=([\\w.]+):(\\d+)`).exec(headers['cookie'] ?? '') ?? [];
        const known = findUser(name);
        // Three cases for a known user: 'sign in again' shows the page each time, 'are let in'
        // skips it unless prompt=login asks for it, and any other setting skips it even then.
        const isWished = query.get('prompt') === 'login' && settings.knownUsers === 'are let in';
        return known && settings.knownUsers !== 'sign in again' && !isWished
          ? letIn(known, Number(time))
          : signInPage({ acceptLanguage: language });
      }

      const form = isRecord(body) ? body : {};
      const user = findUser(String(form['username']));
      if (!user || form['password'] !== PASSWORD) {
        return signInPage({ acceptLanguage: language, username: String(form['username'] ?? ''), wrong: true });
      }
      const answer = letIn(user, clock.seconds());
      const cookie = `${COOKIE}=${user.username}:${clock.seconds()}; Path=/; HttpOnly; SameSite=Lax`;
      return new Answer(answer.status, { ...answer.headers, 'set-cookie': cookie }, answer.body);
    };

  const exchange = async (client: Client, form: Record<string, unknown>): Promise<Answer> => {
    const code = String(form['code']);
    const issued = codes.get(code);
    // Both clients share the map, so a code of the other one is turned away here. It isn't marked
    // as used yet and stays good for its own client.
    if (!issued || issued.client !== client) return refused('invalid_grant', 'The code is unknown.');
    if (issued.session !== undefined) {
      // a code that comes twice was stolen: its session ends as well
      sessions.end(issued.session);
      return refused('invalid_grant', 'The code was used before.');
    }
    // Any value but undefined marks the code as used. It is set before the checks, so a failed
    // attempt spends the code too, and before the await, so a second request in the meantime gets
    // no tokens.
    issued.session = '';
    const verifier = String(form['code_verifier']);
    const challenge = createHash('sha256').update(verifier).digest('base64url');
    // A code is still good in the very millisecond in which it expires, and too old one later.
    if (issued.expires < clock.now().getTime()) return refused('invalid_grant', 'The code has expired.');
    if (form['redirect_uri'] !== issued.redirect) return refused('invalid_grant', 'redirect_uri is another one.');
    if (!/^[\w.~-]{43,128}$/.test(verifier) || challenge !== issued.challenge)
      return refused('invalid_grant', 'code_verifier does not fit.');
    if (client.audience && form['audience'] !== client.audience)
      return refused('invalid_request', 'audience is wrong.');
    if (client.audience && !scopeOf(client, String(form['scope']))) return refused('invalid_scope', 'scope is wrong.');
    // An account with refusedAs can sign in and get a code; it learns the reason only here, as the
    // description of a 403.
    if (issued.user.refusedAs) return refused('access_denied', issued.user.refusedAs, 403);

    // The session's id is kept out of the answer and stored with the code, where a second use
    // finds it and ends that session.
    const { session, ...tokens } = await sessions.start({ ...issued, clientId: client.id }, client, issued.nonce);
    issued.session = session;
    return json(tokens, 200, noStore);
  };

  const token =
    (client: Client) =>
    async ({ headers, body }: Received): Promise<Answer> => {
      if (!headers['content-type']?.startsWith('application/x-www-form-urlencoded') || !isRecord(body))
        return refused('invalid_request', 'The body must be a form.');
      if (body['client_id'] !== client.id) return refused('invalid_client', 'client_id is unknown here.', 401);
      if (body['grant_type'] === 'authorization_code') return exchange(client, body);
      if (body['grant_type'] !== 'refresh_token') return refused('unsupported_grant_type', 'grant_type is unknown.');
      const tokens = await sessions.renew(String(body['refresh_token']), client);
      return tokens ? json(tokens, 200, noStore) : refused('invalid_grant', 'The refresh token is not valid any more.');
    };

  const openIdTenant = (alias?: string): Tenant | undefined =>
    tenants.find((tenant) => tenant.signIn === 'openid' && tenant.alias === alias);
  const open = (on: string, answer: OpenRoute['answer']): OpenRoute => ({
    service: 'identity',
    open: true,
    on,
    answer,
  });

  return [
    open('GET /oauth2/t/:alias/.well-known/openid-configuration', ({ params }) => {
      const tenant = openIdTenant(params['alias']);
      if (!tenant) throw problem(404, 'This company does not sign in with OpenID');
      const issuer = sessions.issuerOf(tenant);
      return {
        issuer,
        authorization_endpoint: `${issuer}/authorize`,
        token_endpoint: `${issuer}/token`,
        jwks_uri: `${identity}/keys`,
        response_types_supported: ['code'],
        grant_types_supported: ['authorization_code', 'refresh_token'],
        subject_types_supported: ['public'],
        id_token_signing_alg_values_supported: ['ES256'],
        code_challenge_methods_supported: ['S256'],
        scopes_supported: openIdClient.scopes,
      };
    }),
    open('GET /keys', () => ({ keys: [sessions.publicKey] })),
    open('GET /oauth2/t/:alias/authorize', authorize(openIdClient, openIdTenant)),
    open('POST /oauth2/t/:alias/authorize', authorize(openIdClient, openIdTenant)),
    open('POST /oauth2/t/:alias/token', token(openIdClient)),
    open(
      'GET /authorize',
      authorize(authNClient, () => builtInTenant),
    ),
    open(
      'POST /authorize',
      authorize(authNClient, () => builtInTenant),
    ),
    open('POST /token', token(authNClient)),
  ];
}

export const identity: Area = { routes };
