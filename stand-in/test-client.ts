import { createHash, randomBytes } from 'node:crypto';
import { afterAll, beforeAll } from 'vitest';
import { PASSWORD } from './demo-users';
import { type StandIn, startStandIn } from './frame/stand-in';
import { openIdClient } from './identity/clients';
import type { TokenAnswer } from './identity/sessions';
import { tenants } from './tenants';

const TODAY = '2024-03-18T09:00:00-04:00';

/** A stand-in on ports that nobody else uses. */
export async function startForTest(build = '/nowhere'): Promise<StandIn> {
  for (;;) {
    // Gives multiples of 20 from 20000 to 49980. Two different starting ports are thus at least 20
    // apart, which leaves room for the ports that follow each.
    const port = 20_000 + Math.floor(Math.random() * 1_500) * 20;
    try {
      return await startStandIn({ port, today: TODAY, build });
    } catch (error) {
      // Only a port in use leads to another try; any other failure would come back on each round
      // and keep the loop going forever.
      if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error;
    }
  }
}

interface GatewayRequest {
  readonly method: string;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: string;
}

/** For the tests of an area: asks the gateway as Maya, who stays signed in for the whole file. */
export function gatewayForTest(): (path: string, request?: GatewayRequest) => Promise<Response> {
  let standIn: StandIn;
  let token: string;
  beforeAll(async () => {
    standIn = await startForTest();
    token = (await new TestClient(standIn).signIn()).access_token;
  });
  afterAll(() => standIn.close());
  // The authorization header is spread in last, so it wins over one that the request brings under
  // the same lower-case name.
  return (path, request) =>
    fetch(`${standIn.world.addresses.services.gateway}/api/v1/${path}`, {
      ...request,
      headers: { ...request?.headers, authorization: `Bearer ${token}` },
    });
}

/**
 * With URLSearchParams as the body, fetch sets the content type of a form by itself.
 */
const form = (fields: Record<string, string>) => ({ method: 'POST', body: new URLSearchParams(fields) });

/** Signs in as the app does, step by step, so that a test can go wrong at each. */
export class TestClient {
  /**
   * Stays the same for the life of the client: authorize sends its hash and exchange the text
   * itself, so a code has to be exchanged by the client that asked for it.
   */
  readonly verifier = randomBytes(32).toString('base64url');
  readonly issuer: string;
  readonly redirect: string;

  constructor(private readonly standIn: StandIn) {
    const { identity, app } = standIn.world.addresses.services;
    this.issuer = `${identity}/oauth2/t/${tenants[0]!.alias}`;
    this.redirect = `${app}${openIdClient.callbackPath}`;
  }

  /** Types name and password into the form; gives the answer that leads back to the app. */
  authorize(username: string, changes: Record<string, string> = {}): Promise<Response> {
    // The changes come last and replace the defaults, so a test can send a wrong redirect_uri, for
    // example, and keep the rest valid.
    const query = new URLSearchParams({
      response_type: 'code',
      client_id: openIdClient.id,
      scope: openIdClient.scopes.join(' '),
      state: 'a-state',
      redirect_uri: this.redirect,
      code_challenge_method: 'S256',
      code_challenge: createHash('sha256').update(this.verifier).digest('base64url'),
      ...changes,
    });
    // Redirects aren't followed, because the code is in the location header of this very answer.
    return fetch(`${this.issuer}/authorize?${query}`, {
      ...form({ username, password: PASSWORD }),
      redirect: 'manual',
    });
  }

  async code(username = 'maya.lindqvist'): Promise<string> {
    const location = (await this.authorize(username)).headers.get('location') ?? '';
    return new URL(location).searchParams.get('code') ?? '';
  }

  exchange(code: string, changes: Record<string, string> = {}): Promise<Response> {
    return this.token({
      grant_type: 'authorization_code',
      code,
      redirect_uri: this.redirect,
      code_verifier: this.verifier,
      ...changes,
    });
  }

  renew(refresh_token: string): Promise<Response> {
    return this.token({ grant_type: 'refresh_token', refresh_token });
  }

  async signIn(username?: string): Promise<TokenAnswer> {
    // The status isn't looked at, so a test that expects a refusal needs the plain Response from
    // exchange.
    return (await (await this.exchange(await this.code(username))).json()) as TokenAnswer;
  }

  /** Asks the gateway for something as a signed-in user. */
  get(path: string, token: string, headers: Record<string, string> = {}): Promise<Response> {
    return fetch(`${this.standIn.world.addresses.services.gateway}/api/v1/${path}`, {
      headers: { authorization: `Bearer ${token}`, ...headers },
    });
  }

  /**
   * Goes to the control address, without the gateway's path prefix and without a token.
   */
  control(method: string, path: string, body?: unknown): Promise<Response> {
    return fetch(`${this.standIn.world.addresses.control}${path}`, {
      method,
      body: body && JSON.stringify(body),
    } as RequestInit);
  }

  private token(fields: Record<string, string>): Promise<Response> {
    return fetch(`${this.issuer}/token`, form({ client_id: openIdClient.id, ...fields }));
  }
}
