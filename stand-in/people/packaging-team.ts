import type { Employee } from '../workforce';

type Member = readonly [eeid: string, name: string, jobTitle: string, annualPay: number, rest?: Partial<Employee>];

/** The 34 people who report to Leila Haddad: more than one page of a list, and each kind of record that breaks pages. */
export const packagingTeam: readonly Member[] = [
  [
    '100501',
    'Amara Boateng',
    'Shift Supervisor',
    74_400,
    {
      photo: { skin: '#6b4430', hair: '#1f1a1a', long: true, shirt: '#8a4f5c' },
    },
  ],
  [
    '100502',
    'Henrik Solberg',
    'Shift Supervisor',
    73_200,
    {
      photo: { skin: '#f0c4a0', hair: '#d8c08a', shirt: '#54683c' },
    },
  ],
  [
    '100503',
    'Yuki Tanaka',
    'Packaging Engineer',
    88_800,
    {
      photo: { skin: '#efc9a6', hair: '#1f1a1a', long: true, shirt: '#3f5f8a' },
    },
  ],
  // markup and an apostrophe in a name, which must stay text everywhere
  ['100504', 'Sean', 'Machine Operator', 48_000, { lastName: "O'Neil <b>" }],
  [
    '100505',
    'Marta Kowalczyk',
    'Machine Operator',
    48_720,
    {
      photo: { skin: '#f2cfb3', hair: '#8a5a3a', long: true, shirt: '#5b5076' },
    },
  ],
  // left the company; the older employee search doesn't find him
  ['100506', 'Peter Vance', 'Machine Operator', 47_520, { status: 'T', terminationDate: '2024-02-29' }],
  ['300014', 'Imogen Clarke', 'Packaging Buyer', 52_800, { coids: ['C3'] }],
  ['200091', 'Luc Gagnon', 'Packaging Technician', 61_200, { coids: ['C2'] }],
  ['100509', 'Fatima Zahra', 'Quality Technician', 54_000, { status: 'L' }],
  ['100510', 'Maximiliana Hernández-Etcheverry', 'Continuous Improvement and Safety Coordinator', 69_600],
  ['100511', 'Kofi Mensah', 'Machine Operator', 47_040],
  ['100512', 'Elena Petrova', 'Machine Operator', 47_280],
  [
    '100513',
    'Jonah Fields',
    'Maintenance Mechanic',
    62_400,
    {
      photo: { skin: '#d9a27c', hair: '#5a3a26', shirt: '#2f6f6b' },
    },
  ],
  ['100514', 'Nadia Rahman', 'Maintenance Planner', 64_800],
  ['100515', 'Oscar Lund', 'Line Lead', 57_600, { preferredName: 'Ozzie' }],
  ['100516', 'Beatriz Campos', 'Line Lead', 57_840],
  ['100517', 'Dmitri Volkov', 'Machine Operator', 46_800],
  ['100518', 'Hannah Weiss', 'Material Handler', 42_480],
  ['100519', 'Caleb Stone', 'Material Handler', 42_240],
  ['100520', 'Zanele Dube', 'Material Handler', 42_720],
  ['100521', 'Ravi Menon', 'Packaging Technician', 55_200],
  ['100522', 'Sofie Jensen', 'Packaging Technician', 54_960],
  ['100523', 'Miguel Torres', 'Machine Operator', 47_760],
  ['100524', 'Aoife Byrne', 'Machine Operator', 48_240],
  ['100525', 'Tunde Adeyemi', 'Machine Operator', 47_160],
  ['100526', 'Lena Brandt', 'Label Specialist', 50_400],
  ['100527', 'Omar Saleh', 'Machine Operator', 46_560],
  ['100528', 'Ingrid Dahl', 'Quality Technician', 53_520],
  ['100529', 'Thomas Reed', 'Sanitation Lead', 49_200],
  ['100530', 'Carmen Ortiz', 'Sanitation Worker', 40_800],
  ['100531', 'Wei Zhang', 'Packaging Engineer', 86_400],
  ['100532', 'Alice Moore', 'Machine Operator', 47_400],
  ['100533', 'Youssef Amrani', 'Machine Operator', 46_920],
  ['100534', 'Julia Novak', 'Production Clerk', 43_200],
];
