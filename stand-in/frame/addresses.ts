/** The peers of the app, each on a port of its own so that a request sent to the wrong one is noticed. The order is the order of the ports. */
export const serviceNames = [
  'app',
  'tenants',
  'identity',
  'gateway',
  'logger',
  'analytics',
  'crashes',
  'performance',
  'wfm',
  'hr-help',
  'public-site',
  'workforce',
] as const;

export type ServiceName = (typeof serviceNames)[number];

export interface Addresses {
  readonly control: string;
  /** What a person opens. */
  readonly app: string;
  readonly services: Readonly<Record<ServiceName, string>>;
}

export const portOf = (firstPort: number, service: ServiceName): number =>
  firstPort + 1 + serviceNames.indexOf(service);

export function addresses(firstPort: number): Addresses {
  const at = (port: number): string => `http://127.0.0.1:${port}`;
  return {
    control: at(firstPort),
    app: at(portOf(firstPort, 'app')),
    services: Object.fromEntries(
      serviceNames.map((service) => [service, at(portOf(firstPort, service))]),
    ) as Addresses['services'],
  };
}
