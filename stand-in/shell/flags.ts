import { problem } from '../frame/answer';
import { type Area, onGateway } from '../frame/area';

const asList = (flags: Readonly<Record<string, boolean>>): { key: string; active: boolean }[] =>
  Object.entries(flags).map(([key, active]) => ({ key, active }));

/** What the app asks before anyone has signed in. */
const preLogin = { IOS_ASWEBAUTHENTICATIONSESSION: true };

/** The gateway's answers on what the areas grant. */
export const flags: Area = {
  flags: () => preLogin,
  routes: ({ areas, settings }) => [
    {
      service: 'gateway',
      on: 'GET /api/v1/featureflags/pre-login',
      open: true,
      answer: () => Object.entries(preLogin).map(([key, active]) => ({ key, active: settings.flags[key] ?? active })),
    },
    onGateway('GET /api/v1/featureflags', ({ user, query, headers }) => {
      const eeid = query.get('qualifiedForEeid');
      const coid = query.get('qualifiedForCoid');
      if (eeid === null && coid === null) {
        return asList(Object.assign({}, ...areas.map((area) => area.flags?.(user)), settings.flags));
      }
      const asked = headers['x-feature-flags']?.split(',');
      if (!eeid || !coid) throw problem(400, 'qualifiedForEeid and qualifiedForCoid belong together');
      if (!asked?.every((id) => /^\w+$/.test(id))) throw problem(400, 'X-Feature-Flags names no flags');
      const granted: Record<string, boolean> = Object.assign(
        {},
        ...areas.map((area) => area.flagsFor?.(user, { eeid, coid })),
        settings.flags,
      );
      return asked.map((key) => ({ key, active: granted[key] ?? false }));
    }),
  ],
};
