/** One request as the peers received it. */
export interface Received {
  readonly n: number;
  readonly at: string;
  readonly service: string;
  readonly method: string;
  readonly path: string;
  readonly query: Readonly<Record<string, string>>;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: unknown;
  readonly status: number;
}

export interface Fault {
  readonly service?: string;
  readonly method?: string;
  readonly path?: string;
  readonly status?: number;
  readonly body?: unknown;
  readonly headers?: Readonly<Record<string, string>>;
  readonly delay?: number;
  readonly hang?: boolean;
  readonly drop?: boolean;
  readonly times?: number;
}

/** The control port of the peers: what they received, and how they misbehave. */
export class StandIn {
  readonly appUrl: string;
  private readonly control: string;

  constructor(port: number) {
    this.control = `http://127.0.0.1:${port}`;
    this.appUrl = `http://127.0.0.1:${port + 1}`;
  }

  async journal(path?: RegExp): Promise<Received[]> {
    const all = (await (await fetch(`${this.control}/journal`)).json()) as Received[];
    return path ? all.filter((request) => request.method !== 'OPTIONS' && path.test(request.path)) : all;
  }

  fault(fault: Fault): Promise<void> {
    return this.send('POST', '/faults', fault);
  }

  /** No peer can be reached any more: requests fail before anybody has read them. The app's own files are still served. */
  cutOff(): Promise<void> {
    return this.fault({ status: 503, drop: true });
  }

  repair(): Promise<void> {
    return this.send('DELETE', '/faults');
  }

  /** The demo data as they were, no faults, an empty journal. */
  reset(): Promise<void> {
    return this.send('POST', '/reset');
  }

  async send(method: string, path: string, body?: unknown): Promise<void> {
    const response = await fetch(`${this.control}${path}`, {
      method,
      headers: { 'content-type': 'application/json' },
      body: body === undefined ? undefined : JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`${method} ${path}: ${response.status} ${await response.text()}`);
  }
}
