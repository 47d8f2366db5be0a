import type { DemoUser } from '../demo-users';
import { problem } from '../frame/answer';
import { type Area, onGateway } from '../frame/area';
import { isRecord, type Shape, wrongWith } from '../frame/shape';

interface Device {
  readonly deviceUuid: string;
  readonly registrationToken: string;
  readonly eeid: string;
  readonly notificationsEnabled: boolean;
}

/** Each subject with its finer ones. */
const subjects: Readonly<Record<string, readonly string[]>> = {
  'inbox.todo.root': ['inbox.todo.approvals', 'inbox.todo.tasks'],
  'inbox.observing.root': ['inbox.observing.requests'],
  'broadcast.root': ['broadcast.community'],
  'pay.root': ['pay.statement', 'pay.directdeposit'],
  'people.safety.root': ['people.safety.alert'],
};

const text = (value: unknown): boolean => typeof value === 'string' && value !== '';
const deviceShape: Shape = {
  tenantId: text,
  eeid: text,
  registrationToken: text,
  deviceUuid: text,
  languageTag: (value) => typeof value === 'string' && /^[a-z]{2}-[A-Z]{2}$/.test(value),
  'oldRegistrationToken?': text,
};
const subscriptionShape: Shape = { registrationToken: text, eeid: text, 'channelCode?': text };

/** Which notifications go to which device. */
export const push: Area = {
  routes: () => {
    const devices = new Map<string, Device>();
    /** What the user doesn't want, by employee. */
    const refused = new Map<string, Set<string>>();
    const refusedBy = (eeid: string): Set<string> => {
      const codes = refused.get(eeid) ?? new Set();
      refused.set(eeid, codes);
      return codes;
    };

    const register = ({ body, user }: { body: unknown; user: DemoUser }): void => {
      const wrong = wrongWith(body, deviceShape);
      if (wrong) throw problem(400, wrong);
      const { deviceUuid, registrationToken, eeid } = body as Device;
      if (eeid !== user.eeid) throw problem(403, 'Nobody gets the notifications of somebody else');
      const known = devices.get(deviceUuid);
      // whoever registers the same device again doesn't turn its notifications on
      const notificationsEnabled = known?.eeid === eeid ? known.notificationsEnabled : true;
      devices.set(deviceUuid, { deviceUuid, registrationToken, eeid, notificationsEnabled });
    };
    /** The device of the token, which must be the user's. */
    const deviceOf = (token: unknown, eeid: unknown, user: DemoUser): Device => {
      const device = [...devices.values()].find(({ registrationToken }) => registrationToken === token);
      if (eeid !== user.eeid || device?.eeid !== eeid) throw problem(403, 'This device is not registered for the user');
      return device;
    };
    const subscribe =
      (enabled: boolean) =>
      ({ body, user }: { body: unknown; user: DemoUser }): void => {
        const wrong = wrongWith(body, subscriptionShape);
        if (wrong || !isRecord(body)) throw problem(400, wrong ?? 'The body is missing');
        const device = deviceOf(body['registrationToken'], body['eeid'], user);
        const code = body['channelCode'];
        if (typeof code !== 'string') {
          devices.set(device.deviceUuid, { ...device, notificationsEnabled: enabled });
          return;
        }
        if (!Object.entries(subjects).flat(2).includes(code)) throw problem(404, 'No such channel');
        if (enabled) refusedBy(user.eeid).delete(code);
        else refusedBy(user.eeid).add(code);
      };

    return [
      onGateway('GET /api/v1/push/devices', ({ query }) => {
        const device = devices.get(query.get('deviceUuid') ?? '');
        if (!device) throw problem(404, 'This device is not registered');
        return device;
      }),
      onGateway('POST /api/v1/push/devices', register),
      onGateway('PUT /api/v1/push/devices', register),
      onGateway('GET /api/v1/push/channels', ({ query, user }) => {
        deviceOf(query.get('registrationToken'), query.get('eeid'), user);
        const asChannel = (code: string) => ({ code, enabled: !refusedBy(user.eeid).has(code) });
        return Object.entries(subjects).map(([code, finer]) => ({
          ...asChannel(code),
          subChannels: finer.map(asChannel),
        }));
      }),
      onGateway('PUT /api/v1/push/channels', subscribe(true)),
      onGateway('DELETE /api/v1/push/channels', subscribe(false)),
    ];
  },
};
