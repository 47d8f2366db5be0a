import { findUser } from '../demo-users';
import { problem } from '../frame/answer';
import type { Area, Received } from '../frame/area';
import { checkPasswords } from '../identity/password';
import { findEmployee } from '../workforce';

/** Who the host's cookies speak for, as this machine writes them down. */
export const HOST_USER = 'x-host-user';

const LOCALES = [
  { id: '1', name: 'American English' },
  { id: '2', name: 'Français (Canada)' },
] as const;

const userOf = ({ headers }: Received) => {
  const user = findUser(headers[HOST_USER] ?? '');
  if (!user) throw problem(401, 'Nobody is signed in to the workforce product');
  return { ...user, employee: findEmployee(user.eeid)! };
};

/** By these the workforce product knows a person, also in the keys of the settings that it keeps in the host. */
export const workforceIds = (eeid: string) => ({ tenantId: 'northlake', personId: eeid });

/** The workforce product's own web application and the messaging product, as far as the host asks them for the app. */
export const workforceWeb: Area = {
  routes: () => {
    const locales = new Map<string, (typeof LOCALES)[number]>();
    const open = (on: string, answer: (request: Received) => unknown) =>
      ({ service: 'wfm', on, open: true, answer }) as const;
    return [
      open('GET /get/UserInfo', (request) => {
        const { eeid, employee } = userOf(request);
        return { ...workforceIds(eeid), firstName: employee.firstName, lastName: employee.lastName };
      }),
      open('GET /userProfile/restcall/getAllUserLocale', (request) => userOf(request) && LOCALES),
      open('GET /get/preferences/current_user', (request) => ({
        localePolicy: locales.get(userOf(request).eeid) ?? LOCALES[0],
      })),
      open('POST /userProfile/restcall/updateUserLocale', (request) => {
        const { id } = (request.body ?? {}) as { id?: unknown };
        const locale = LOCALES.find((one) => one.id === id);
        if (!locale) throw problem(400, 'No such locale');
        locales.set(userOf(request).eeid, locale);
        return locale;
      }),
      open('POST /userProfile/restcall/changePassword', (request) => {
        checkPasswords(request.body);
        return { changed: userOf(request).username };
      }),
      open('GET /employee/preferences/resources', (request) => ({
        positionResources: [{ id: 'plant-1', of: userOf(request).eeid }],
        nonPositionBasedResource: [{ id: 'hours' }],
      })),
      open('GET /get/release/toggles', (request) => ({ ESSPhoneCalendarSync: !!userOf(request) })),
      open('POST /core-svc/user/chat/preferences', ({ headers, body }) => {
        if (!headers['x-orvo-auth-access']?.startsWith('Bearer chat-')) throw problem(401, 'No session of the product');
        const { employeeId = '' } = (body ?? {}) as { employeeId?: string };
        const employee = findEmployee(employeeId.split('|')[0] ?? '');
        if (!employee) throw problem(404, 'Nobody has this employee id');
        return {
          success: true,
          result: {
            _id: employee.eeid,
            username: `${employee.firstName} ${employee.lastName}`,
            profileImage: '',
            blocked: false,
            // one of Maya's people doesn't want to be written to
            preferences: { chat_enabled: true, one_1_chat_disbled: employee.firstName === 'Grace' },
          },
        };
      }),
    ];
  },
};
