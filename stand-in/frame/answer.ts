export type Headers = Readonly<Record<string, string>>;

/** What a peer sends back. A handler may also return plain data, which is sent as JSON, or nothing, which is a 204. */
export class Answer {
  constructor(
    readonly status: number,
    readonly headers: Headers = {},
    readonly body: string | Buffer = '',
  ) {}
}

/** Thrown by a handler that refuses a request. */
export class Refusal extends Error {
  constructor(readonly answer: Answer) {
    super(`${answer.status} ${answer.body.toString()}`);
  }
}

export const json = (value: unknown, status = 200, headers: Headers = {}): Answer =>
  new Answer(status, { 'content-type': 'application/json; charset=utf-8', ...headers }, JSON.stringify(value));

export const html = (page: string, status = 200): Answer =>
  new Answer(status, { 'content-type': 'text/html; charset=utf-8', 'cache-control': 'no-store' }, page);

export interface ProblemParts {
  readonly type?: string;
  readonly detail?: string;
  readonly errors?: unknown;
}

/** `throw problem(404, 'No such employee')`: a failure as the gateways report it. */
export const problem = (status: number, title: string, { type = 'about:blank', ...rest }: ProblemParts = {}): Refusal =>
  new Refusal(json({ type, title, status, ...rest }, status, { 'content-type': 'application/problem+json' }));

export function toAnswer(result: unknown): Answer {
  if (result instanceof Answer) return result;
  return result === undefined ? new Answer(204) : json(result);
}
