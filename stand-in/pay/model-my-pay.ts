/*
 * Answers the requests behind a modelled paycheck: the settings to start from, the calculation,
 * and the lookups that fill its choices. An address passes through three routes: suggest gives
 * texts and keys, candidate turns one into coordinates, and local-tax-codes turns those into taxes
 * by county. The codes of such taxes are what calculate accepts as local taxes.
 */
import { findCompany } from '../companies';
import { type Answer, problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import type { World } from '../frame/world';
import { type Employee, findEmployee } from '../workforce';
import { settingsOf } from './last-pay-settings';
import { countiesOf, findPlaces, places } from './local-taxes';
import { type Asked, calculate } from './modelled-pay';
import { before2020, since2020, stateForm, taxCategories } from './withholding-questions';

function routes({ clock }: World) {
  // The person comes from the sign-in and only the company from the path. Somebody not employed
  // there and a company outside the USA get the same 404.
  const employeeAt = ({ params, user }: SignedInRequest): Employee => {
    const employee = findEmployee(user.eeid, params['coid']);
    if (!employee || findCompany(params['coid'] ?? '')?.country !== 'USA') throw problem(404, 'No such company');
    return employee;
  };
  // An empty value is refused like a missing one.
  const stateIn = ({ query }: SignedInRequest): string => {
    const state = query.get('stateAbbreviation');
    if (!state) throw problem(400, 'stateAbbreviation is missing');
    return state;
  };
  const own = '/api/v1/mmp/employees/myself/companies/:coid';
  const levyra = '/api/v1/levyra/addresses';
  return [
    onGateway(`GET ${own}/pay-settings/current`, (request) =>
      settingsOf(employeeAt(request), request.params['coid']!, clock.today()),
    ),
    onGateway(`POST ${own}/pay-statements/calculate`, (request): Answer | object => {
      // Called only for its refusal; the employee plays no part in the sum. It has to run before
      // anything is reckoned.
      employeeAt(request);
      const asked = request.body as Asked & { readonly companyId?: string };
      // The company in the body must agree with the path. The question mark lets a missing body
      // end in this 400 instead of a TypeError.
      if (asked?.companyId !== request.params['coid']) throw problem(400, 'The statement is of another company');
      return calculate(asked);
    }),
    onGateway('GET /api/v1/mmp/tax-categories/deductions', () => taxCategories),
    onGateway('GET /api/v1/mmp/taxes/inputs/latest', (request) => stateForm(stateIn(request))),
    onGateway('GET /api/v1/taxes/usfit/filing-statuses', (request) => {
      // The state is required but does not change the answer.
      stateIn(request);
      // Only the exact text "true" gives the newer list; a missing value gives the older one.
      return request.query.get('has2020FederalW4') === 'true' ? since2020 : before2020;
    }),
    onGateway('GET /api/v1/taxes/forms/w4/routes/latest', () => ({ federal: 'us/federal/w-4' })),
    onGateway('GET /api/v1/taxes/:state/counties', ({ params }) => countiesOf(params['state'] ?? '')),
    onGateway(`POST ${levyra}/suggest`, ({ body }) => {
      const { searchToken } = (body ?? {}) as { searchToken?: string };
      // Also keeps an empty text from reaching findPlaces, where it would match every place.
      if (!searchToken) throw problem(400, 'searchToken is missing');
      return { suggestions: findPlaces(searchToken).map(({ text, magicKey }) => ({ text, magicKey })) };
    }),
    onGateway(`POST ${levyra}/candidate`, ({ body, query }) => {
      const { searchToken = '' } = (body ?? {}) as { searchToken?: string };
      const key = query.get('magicKey');
      // A key wins over the text. Without a key the whole address must match to the letter, and
      // with neither, the empty text matches no place and ends in the 404.
      const found = places.find(({ text, magicKey }) => (key ? magicKey === key : text === searchToken));
      if (!found) throw problem(404, 'No such address');
      const { stateAbbreviation, latitude, longitude } = found;
      return { stateAbbreviation, latitude, longitude };
    }),
    onGateway('POST /api/v1/taxes/local-tax-codes', ({ body }) => {
      // Coordinates are compared exactly, so they must come back just as candidate gave them.
      // Rounded ones find nothing, and the answer is an empty object, as for a place without local
      // taxes.
      const at = (body ?? {}) as { latitude?: number; longitude?: number };
      return (
        places.find(({ latitude, longitude }) => latitude === at.latitude && longitude === at.longitude)?.taxes ?? {}
      );
    }),
  ];
}

/** What a paycheck would be with other figures, for those who are paid in the United States. */
export const modelMyPay: Area = {
  // Shown to those employed at C1, while the routes check the company in each path.
  flags: ({ eeid }) => ({ CORE_MYSELF_PAY_MODEL_MY_PAY_VIEW: !!findEmployee(eeid, 'C1') }),
  routes,
};
