import { randomUUID } from 'node:crypto';
import { type JWK, type JWTPayload, jwtVerify, SignJWT } from 'jose';
import { type DemoUser, demoUsers } from '../demo-users';
import type { Addresses } from '../frame/addresses';
import type { Clock } from '../frame/clock';
import type { Settings } from '../frame/settings';
import { gatewayAddress, type Tenant, tenants } from '../tenants';
import type { Client } from './clients';
import { ALGORITHM, type SigningKey } from './signing-key';

/** A refresh token that was already exchanged may come once more within this time: its answer can have been lost. */
const REPEAT_WITHIN_MS = 10_000;

/** Who a token speaks for. */
export interface Session {
  readonly id: string;
  readonly user: DemoUser;
  readonly tenant: Tenant;
  readonly clientId: string;
  /** Seconds since 1970 of the moment when the password was typed. */
  readonly authTime: number;
  readonly scope: string;
}

export interface TokenAnswer {
  readonly token_type: 'Bearer';
  readonly access_token: string;
  readonly refresh_token: string;
  readonly id_token: string;
  readonly expires_in: number;
  readonly scope: string;
}

interface Family {
  /** The one refresh token that may be exchanged. */
  current: string;
  /** The one before it, for the repetition of a lost answer. */
  previous?: { readonly id: string; readonly exchangedAt: number };
  revoked?: true;
}

type Kind = 'access' | 'refresh';

/** Issues tokens, renews them with rotation, and knows which were revoked. */
export class Sessions {
  private families = new Map<string, Family>();
  /** How often the tokens of a user were revoked; a token carries the count at its issue. */
  private revocations = new Map<string, number>();

  constructor(
    private readonly key: SigningKey,
    private readonly clock: Clock,
    private readonly settings: Settings,
    private readonly services: Addresses['services'],
  ) {}

  get publicKey(): JWK {
    return this.key.publicJwk;
  }

  issuerOf(tenant: Tenant): string {
    return tenant.signIn === 'authn' ? this.services.identity : `${this.services.identity}/oauth2/t/${tenant.alias}`;
  }

  async start(
    session: Omit<Session, 'id'>,
    client: Client,
    nonce?: string,
  ): Promise<TokenAnswer & { session: string }> {
    const id = randomUUID();
    const refreshId = randomUUID();
    this.families.set(id, { current: refreshId });
    return { ...(await this.tokens({ ...session, id }, client, refreshId, nonce)), session: id };
  }

  /** New tokens for a refresh token; undefined when it is worth nothing (any more). */
  async renew(refreshToken: string, client: Client): Promise<TokenAnswer | undefined> {
    const token = refreshToken.includes('.') ? refreshToken : Buffer.from(refreshToken, 'base64url').toString();
    const read = await this.read(token, 'refresh', this.services.identity);
    if (!read || read.session.clientId !== client.id) return undefined;
    const { session, tokenId } = read;
    // Unknown after a restart or a reset: the signature vouches for it.
    const family = this.families.get(session.id) ?? { current: tokenId };
    this.families.set(session.id, family);
    if (family.revoked) return undefined;

    const now = this.clock.now().getTime();
    if (tokenId === family.current) {
      family.previous = { id: tokenId, exchangedAt: now };
      family.current = randomUUID();
    } else if (tokenId === family.previous?.id && now - family.previous.exchangedAt <= REPEAT_WITHIN_MS) {
      family.previous = undefined;
    } else {
      // Used twice: one of the two users is a thief, so nobody goes on with this family.
      family.revoked = true;
      return undefined;
    }
    return this.tokens(session, client, family.current);
  }

  end(sessionId: string): void {
    const family = this.families.get(sessionId);
    if (family) family.revoked = true;
  }

  revoke(username: string, kind: Kind): void {
    const key = `${kind} ${username}`;
    this.revocations.set(key, (this.revocations.get(key) ?? 0) + 1);
  }

  /** Whom an access token speaks for at the service of this address; undefined when it is no valid one there. */
  async verify(accessToken: string, audience: string): Promise<Session | undefined> {
    return (await this.read(accessToken, 'access', audience))?.session;
  }

  /** Whom an id token names: another application may sign them in by it. */
  async whoIs(idToken: string): Promise<DemoUser | undefined> {
    const verified = await jwtVerify(idToken, this.key.verify, { currentDate: this.clock.now() }).catch(
      () => undefined,
    );
    // only an id token says a name
    return demoUsers.find(
      ({ username }) => username === verified?.payload.sub && username === verified?.payload['preferred_username'],
    );
  }

  /** Forgets revocations and rotations. Whoever is signed in stays so. */
  reset(): void {
    this.families.clear();
    this.revocations.clear();
  }

  private async tokens(session: Session, client: Client, refreshId: string, nonce?: string): Promise<TokenAnswer> {
    const { accessTokenSeconds, refreshTokenSeconds, opaqueRefreshTokens, idTokensWithoutTime } = this.settings;
    const { services } = this;
    const common = { sid: session.id, tenant: session.tenant.alias, client_id: client.id, scope: session.scope };
    const audience = [
      gatewayAddress(session.tenant, services),
      services.performance,
      services.wfm,
      services['hr-help'],
    ];
    if (client.audience) audience.push(client.audience);
    const refreshToken = await this.sign(session, 'refresh', [services.identity], refreshTokenSeconds, {
      ...common,
      jti: refreshId,
    });
    return {
      token_type: 'Bearer',
      access_token: await this.sign(session, 'access', audience, accessTokenSeconds, common),
      refresh_token: opaqueRefreshTokens ? Buffer.from(refreshToken).toString('base64url') : refreshToken,
      id_token: await this.sign(session, 'id', [client.id], accessTokenSeconds, {
        preferred_username: session.user.username,
        ...(idTokensWithoutTime && { auth_time: undefined }),
        ...(nonce && { nonce }),
      }),
      expires_in: accessTokenSeconds,
      scope: session.scope,
    };
  }

  private sign(
    session: Session,
    kind: Kind | 'id',
    audience: string[],
    seconds: number,
    claims: JWTPayload,
  ): Promise<string> {
    const now = this.clock.seconds();
    const { username } = session.user;
    return new SignJWT({
      jti: randomUUID(),
      auth_time: session.authTime,
      ...(kind !== 'id' && { use: kind, revocations: this.revocations.get(`${kind} ${username}`) ?? 0 }),
      ...claims,
    })
      .setProtectedHeader({ alg: ALGORITHM, typ: 'JWT' })
      .setIssuer(this.issuerOf(session.tenant))
      .setSubject(username)
      .setAudience(audience)
      .setIssuedAt(now)
      .setExpirationTime(now + seconds)
      .sign(this.key.sign);
  }

  private async read(
    token: string,
    kind: Kind,
    audience: string,
  ): Promise<{ session: Session; tokenId: string } | undefined> {
    const payload = await jwtVerify(token, this.key.verify, { audience, currentDate: this.clock.now() }).then(
      (verified) => verified.payload,
      () => undefined,
    );
    if (!payload || payload['use'] !== kind) return undefined;
    const user = demoUsers.find(({ username }) => username === payload.sub);
    const tenant = tenants.find(({ alias }) => alias === payload['tenant']);
    if (!user || !tenant || payload.iss !== this.issuerOf(tenant)) return undefined;
    if (Number(payload['revocations']) < (this.revocations.get(`${kind} ${user.username}`) ?? 0)) return undefined;
    return {
      tokenId: String(payload.jti),
      session: {
        id: String(payload['sid']),
        user,
        tenant,
        clientId: String(payload['client_id']),
        authTime: Number(payload['auth_time']),
        scope: String(payload['scope']),
      },
    };
  }
}
