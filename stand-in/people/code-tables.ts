import { problem } from '../frame/answer';
import { type Area, onGateway } from '../frame/area';

const countries: Readonly<Record<string, string>> = {
  CAN: 'Canada',
  FRA: 'France',
  DEU: 'Germany',
  IND: 'India',
  MEX: 'Mexico',
  SGP: 'Singapore',
  GBR: 'United Kingdom',
  USA: 'United States',
};

export const countryName = (code: string | null | undefined): string | undefined => countries[code ?? ''];

/** The other countries have none. */
const states: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  USA: {
    CA: 'California',
    ID: 'Idaho',
    IL: 'Illinois',
    MT: 'Montana',
    NY: 'New York',
    OR: 'Oregon',
    TX: 'Texas',
    UT: 'Utah',
    WA: 'Washington',
  },
  CAN: { AB: 'Alberta', BC: 'British Columbia', MB: 'Manitoba', ON: 'Ontario', QC: 'Quebec', SK: 'Saskatchewan' },
  MEX: { BCN: 'Baja California', CMX: 'Mexico City', JAL: 'Jalisco' },
  IND: { DL: 'Delhi', KA: 'Karnataka', KL: 'Kerala', MH: 'Maharashtra' },
};

interface Code {
  readonly code: string;
  readonly description: string;
}
/** Areas add the tables that their forms ask for. */
const tables: Readonly<Record<string, readonly Code[]>> = {
  EmployeeType: [
    { code: 'REG', description: 'Regular' },
    { code: 'SEA', description: 'Seasonal' },
  ],
  FullOrPartTime: [
    { code: 'F', description: 'Full time' },
    { code: 'P', description: 'Part time' },
  ],
  LicenseProvider: [
    { code: 'APIC', description: 'Association for Planning' },
    { code: 'CROSS', description: 'First Aid Society' },
    { code: 'OSAC', description: 'Office of Safety' },
    { code: 'STATE', description: 'State of Washington' },
  ],
  LicenseType: [
    { code: 'FAID', description: 'First aid' },
    { code: 'FOOD', description: 'Food handler' },
    { code: 'FORK', description: 'Forklift operator' },
    { code: 'PLAN', description: 'Certified planner' },
  ],
  SalaryOrHourly: [
    { code: 'H', description: 'Hourly' },
    { code: 'S', description: 'Salaried' },
  ],
  PhoneType: ['Home', 'Work', 'Mobile', 'Fax', 'Pager'].map((code) => ({ code, description: code })),
};

export const codesOf = (table: string): readonly Code[] => tables[table] ?? [];

/** The lists that forms offer. */
export const codeTables: Area = {
  routes: () => [
    onGateway('GET /api/v1/resources/countries', () => countries),
    onGateway('GET /api/v1/resources/countries/:code/stateprovinces', ({ params }) => {
      if (!countries[params['code'] ?? '']) throw problem(404, 'No such country');
      return states[params['code'] ?? ''] ?? {};
    }),
    onGateway('GET /api/v1/codes', ({ query }) => {
      const asked = query.get('codeTables')?.split(',') ?? [];
      const unknown = asked.find((name) => !tables[name]);
      if (!asked[0] || unknown !== undefined) throw problem(400, `No such code table: ${unknown ?? ''}`);
      return Object.fromEntries(asked.map((name) => [name, tables[name]]));
    }),
  ],
};
