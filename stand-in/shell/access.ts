import type { ServiceName } from '../frame/addresses';
import { problem } from '../frame/answer';
import type { Received } from '../frame/area';
import type { World } from '../frame/world';
import type { Session } from '../identity/sessions';
import { gatewayAddress } from '../tenants';

/** How the gateways name what is wrong with a sign-in. */
const authErrors = {
  invalidAccessToken: '/error.mobile-gateway.invalid-access-token-error',
  missingLastLogin: '/error.mobile-gateway.missing-last-login-error',
  invalidLastLogin: '/error.mobile-gateway.invalid-last-login-error',
  expiredLastLogin: '/error.mobile-gateway.expired-last-login-error',
} as const;

/** The services that serve signed-in users; to all others a token must never be sent. */
const guarded: readonly ServiceName[] = ['gateway', 'performance', 'wfm', 'hr-help'];

/** Seconds that a sign-in counts as fresh for the high-risk features, by the way of signing in. */
export const highRiskSeconds = { openid: 30 * 24 * 3600, authn: 12 * 3600 } as const;

export function refuseStrayToken(service: ServiceName, headers: Received['headers']): void {
  if (!guarded.includes(service) && (headers['authorization'] || headers['hrsd-authorization'])) {
    throw problem(400, 'This service takes no access token', { detail: 'The token went to the wrong peer.' });
  }
}

/** The help desk has a header of its own, with nothing but the token in it. */
const tokenIn = (service: ServiceName, headers: Received['headers']): string | undefined =>
  service === 'hr-help' ? headers['hrsd-authorization'] : /^Bearer (\S+)$/.exec(headers['authorization'] ?? '')?.[1];

/** The session of a request, or the refusal that a real gateway gives. */
export async function sessionOf(service: ServiceName, request: Received, world: World): Promise<Session> {
  const { services } = world.addresses;
  const token = tokenIn(service, request.headers);
  const audience = service === 'gateway' ? gatewayAddress(request.tenant, services) : services[service];
  const session = token && (await world.sessions.verify(token, audience));
  if (!session) {
    throw problem(401, token ? 'The access token is not valid' : 'The access token is missing', {
      type: authErrors.invalidAccessToken,
    });
  }
  if (request.headers['high-risk-feature'] === 'true') requireFreshSignIn(session, world.clock.seconds());
  return session;
}

function requireFreshSignIn({ authTime, tenant }: Session, now: number): void {
  const refuse = (type: string): Error => problem(401, 'Sign in again for this', { type });
  if (!authTime) throw refuse(authErrors.missingLastLogin);
  if (authTime > now + 60) throw refuse(authErrors.invalidLastLogin);
  if (now - authTime > highRiskSeconds[tenant.signIn]) throw refuse(authErrors.expiredLastLogin);
}
