/*
 * Compiles the routes once into path segments and then finds the one for a request by comparing
 * segment by segment. Routes are kept by service in the order given, and the first that fits in
 * both path and method wins, so a specific path must come before a general one. When just the
 * method differs, the methods that would have fitted are collected, which lets the caller tell 405
 * from 404.
 */
import type { Route } from './area';
import type { ServiceName } from './addresses';

interface Compiled {
  readonly route: Route;
  readonly method: string;
  readonly segments: readonly string[];
}

export type Found =
  | { readonly route: Route; readonly params: Readonly<Record<string, string>> }
  | { readonly allowed: readonly string[] };

function segmentsOf(path: string): readonly string[] | undefined {
  try {
    // Split before decoding, so an encoded slash stays inside its segment.
    return path.split('/').slice(1).map(decodeURIComponent);
  } catch {
    // A malformed escape such as `%zz` fits no route, and so ends like an unknown path.
    return undefined;
  }
}

function match(pattern: readonly string[], path: readonly string[]): Record<string, string> | undefined {
  const rest = pattern.at(-1) === '*';
  if (rest ? path.length < pattern.length - 1 : path.length !== pattern.length) return undefined;
  const params: Record<string, string> = {};
  for (const [at, segment] of pattern.entries()) {
    if (rest && at === pattern.length - 1) break;
    if (segment.startsWith(':')) {
      // A parameter must not be empty, so `/people/` doesn't fit `/people/:id`.
      if (!path[at]) return undefined;
      params[segment.slice(1)] = path[at];
    } else if (segment !== path[at]) return undefined;
  }
  return params;
}

/** Finds the first route of a service that fits; without one, the methods that the path does take. */
export class Router {
  private readonly routes = new Map<ServiceName, Compiled[]>();

  constructor(routes: readonly Route[]) {
    for (const route of routes) {
      const [method = '', path = ''] = route.on.split(' ');
      const ofService = this.routes.get(route.service) ?? [];
      ofService.push({ route, method, segments: path.split('/').slice(1) });
      this.routes.set(route.service, ofService);
    }
  }

  find(service: ServiceName, method: string, path: string): Found {
    const segments = segmentsOf(path);
    const allowed: string[] = [];
    for (const candidate of segments ? (this.routes.get(service) ?? []) : []) {
      const params = match(candidate.segments, segments ?? []);
      if (params && candidate.method === method) return { route: candidate.route, params };
      if (params) allowed.push(candidate.method);
    }
    return { allowed };
  }
}
