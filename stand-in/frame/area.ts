import type { DemoUser } from '../demo-users';
import type { Session } from '../identity/sessions';
import type { Tenant } from '../tenants';
import type { ServiceName } from './addresses';
import type { World } from './world';

/** A request as a handler sees it. */
export interface Received {
  readonly method: string;
  readonly path: string;
  /** The named segments of the route, decoded. */
  readonly params: Readonly<Record<string, string>>;
  readonly query: URLSearchParams;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: unknown;
  /** Whose address was asked. */
  readonly tenant: Tenant;
}

export interface SignedInRequest extends Received {
  readonly user: DemoUser;
  readonly session: Session;
}

interface RouteBase {
  readonly service: ServiceName;
  /** Method and path: "GET /api/v1/employees/:eeid/photo"; "*" at the end takes any rest. */
  readonly on: string;
}

/** Answers only requests with a valid access token. Plain data is sent as JSON. */
export interface GuardedRoute extends RouteBase {
  readonly open?: undefined;
  readonly answer: (request: SignedInRequest) => unknown;
}

/** Answers without a token: what the app asks before sign-in. */
export interface OpenRoute extends RouteBase {
  readonly open: true;
  readonly answer: (request: Received) => unknown;
}

export type Route = GuardedRoute | OpenRoute;

/** Most routes are of this kind: `onGateway('GET /api/v1/team/members', ({ user }) => …)`. */
export const onGateway = (on: string, answer: GuardedRoute['answer']): GuardedRoute => ({
  service: 'gateway',
  on,
  answer,
});

/**
 * One area of the app: what it is granted and what its peers answer. `routes` is called anew on every reset, so data that
 * users change live in its closure.
 */
export interface Area {
  /** Feature flags of a user. Name a flag only once the page that it opens exists in the app. */
  readonly flags?: (user: DemoUser) => Readonly<Record<string, boolean>>;
  /** Flags of what a user may do to one other employee. */
  readonly flagsFor?: (user: DemoUser, employee: { eeid: string; coid: string }) => Readonly<Record<string, boolean>>;
  readonly routes?: (world: World) => readonly Route[];
}
