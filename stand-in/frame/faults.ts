import { serviceNames } from './addresses';
import { Answer, type Headers, json } from './answer';
import { isRecord, type Shape, wrongWith } from './shape';

/** How a peer misbehaves. Without `status` and `body` it does its work, and only the answer is late or lost. */
export interface Fault {
  /** Every peer when missing. The app's own files fail only by name: "app". */
  readonly service?: string;
  readonly method?: string;
  /** The whole path; `*` stands for any text. */
  readonly path?: string;
  /** Of GraphQL: all its requests have one path. */
  readonly operation?: string;
  readonly status?: number;
  readonly body?: unknown;
  readonly headers?: Headers;
  /** Milliseconds before the answer. */
  readonly delay?: number;
  readonly hang?: boolean;
  readonly drop?: boolean;
  /** How many requests it meets; all of them when missing. */
  readonly times?: number;
}

const wholeNumber = (from: number, to: number) => (value: unknown) =>
  Number.isInteger(value) && Number(value) >= from && Number(value) <= to;

const shape: Shape = {
  'service?': (value) => (serviceNames as readonly unknown[]).includes(value),
  'method?': 'string',
  'path?': 'string',
  'operation?': 'string',
  'status?': wholeNumber(200, 599),
  'body?': () => true,
  'headers?': 'object',
  'delay?': wholeNumber(0, 3_600_000),
  'hang?': 'boolean',
  'drop?': 'boolean',
  'times?': wholeNumber(1, 1_000_000),
};

function pathPattern(path: string): RegExp {
  const parts = path.split('*').map((part) => part.replace(/[.+?^${}()|[\]\\]/g, '\\$&'));
  return new RegExp(`^${parts.join('.*')}$`, 's');
}

export interface Asked {
  readonly service: string;
  readonly method: string;
  /** The path as sent and, for a gateway that serves several tenants, the path below the tenant's address. */
  readonly paths: readonly string[];
  readonly body?: unknown;
}

export class Faults {
  private active: { readonly fault: Fault; readonly path?: RegExp; left: number }[] = [];

  /** Gives what is wrong with the fault, in words, instead of adding it. */
  add(fault: unknown): string | undefined {
    const wrong = wrongWith(fault, shape);
    if (wrong) return wrong;
    const added = fault as Fault;
    const headers = Object.entries(added.headers ?? {}).map(([name, value]) => [name.toLowerCase(), String(value)]);
    this.active.push({
      fault: { ...added, headers: Object.fromEntries(headers) as Headers },
      path: added.path === undefined ? undefined : pathPattern(added.path),
      left: added.times ?? Infinity,
    });
    return undefined;
  }

  /** The oldest fault that fits the request, which counts as met. A preflight only meets a fault that names OPTIONS. */
  meet({ service, method, paths, body }: Asked): Fault | undefined {
    const met = this.active.find(
      ({ fault, path }) =>
        (fault.service === undefined ? service !== 'app' : fault.service === service) &&
        (fault.method === undefined ? method !== 'OPTIONS' : fault.method.toUpperCase() === method) &&
        (path === undefined || paths.some((one) => path.test(one))) &&
        (fault.operation === undefined || (isRecord(body) && body['operationName'] === fault.operation)),
    );
    if (met && --met.left === 0) this.active.splice(this.active.indexOf(met), 1);
    return met?.fault;
  }

  list(): readonly Fault[] {
    return this.active.map(({ fault, left }) => (left === Infinity ? fault : { ...fault, times: left }));
  }

  clear(): void {
    this.active = [];
  }
}

/** The answer that a fault prescribes in place of the peer's own. */
export function answerOf({ status, body }: Fault): Answer | undefined {
  if (status === undefined && body === undefined) return undefined;
  if (typeof body === 'string') return new Answer(status ?? 200, { 'content-type': 'text/plain; charset=utf-8' }, body);
  if (body === undefined) return new Answer(status ?? 200);
  const isProblem = isRecord(body) && 'type' in body && 'title' in body;
  return json(body, status, isProblem ? { 'content-type': 'application/problem+json' } : {});
}
