import { portOf } from '../stand-in/frame/addresses';
import type { Fault } from '../stand-in/frame/faults';
import type { Entry } from '../stand-in/frame/journal';

/** The control port of the peers: what they received, and how they misbehave. */
export class StandIn {
  readonly appUrl: string;
  private readonly gatewayUrl: string;
  private readonly control: string;

  /** The peers that belong to an app's address. */
  static of(appUrl: string): StandIn {
    return new StandIn(Number(new URL(appUrl).port) - 1);
  }

  constructor(port: number) {
    this.control = `http://127.0.0.1:${port}`;
    this.appUrl = `http://127.0.0.1:${port + 1}`;
    this.gatewayUrl = `http://127.0.0.1:${portOf(port, 'gateway')}`;
  }

  /** What stands behind the address of a page that shows this item of the inbox. */
  inboxQuery(item: string): string {
    const selfHref = encodeURIComponent(`${this.gatewayUrl}/api/v1/inbox/items/${item}`);
    return `selfHref=${encodeURIComponent(selfHref)}`;
  }

  async journal(path?: RegExp): Promise<Entry[]> {
    const all = (await (await fetch(`${this.control}/journal`)).json()) as Entry[];
    return path ? all.filter((request) => request.method !== 'OPTIONS' && path.test(request.path)) : all;
  }

  clearJournal(): Promise<void> {
    return this.send('DELETE', '/journal');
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
