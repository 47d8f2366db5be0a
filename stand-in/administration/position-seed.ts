import { careerOf } from '../careers';
import type { Employee } from '../workforce';
import { type OrgUnit, employed, unitsOf } from './org-units';
import { type Holder, type Position, type PositionStatus, type PositionVersion, dayAfter } from './position-book';

/** Where most positions are open: more of them than two pages of a list hold. */
const OPERATORS = { job: 'Machine Operator', location: 'HALL-A', count: 60 };
/** Three people who share one position, by employee number. */
const SHARING = ['100518', '100519', '100520'];
/** Her position gets a second holder next month. */
const FOLLOWED = { eeid: '100528', by: '100509' };
const PENDING = '100522';
/** In these jobs people work half of their time: the other half is free. */
const HALF_JOBS = ['Machine Operator', 'Quality Technician', 'Packaging Technician'];

const version = (
  number: number,
  title: string,
  start: string,
  more: Partial<PositionVersion> = {},
): PositionVersion => ({
  start,
  end: null,
  titles: { 'en-US': title, 'fr-CA': `Poste : ${title}` },
  positionNumber: String(number),
  alternatePositionNumber: number % 3 === 0 ? `ALT-${number}` : '',
  notes: {},
  fte: 1,
  statusCode: 'ACTIVE',
  ...more,
});

/** A position for everybody who works there, and the open ones of the machine operators. */
export function firstPositions(today: string): readonly Position[] {
  const year = Number(today.slice(0, 4));
  const lastYear = `${year - 1}-01-01`;
  let number = 10_000;
  const position = (
    units: Readonly<Record<string, OrgUnit>>,
    holders: readonly Holder[],
    versions: (number: number) => readonly PositionVersion[],
  ): Position => ({ positionId: `P${++number}`, units, holders, versions: versions(number) });

  const holder = (eeid: string, employeeFte = 1): Holder => ({
    eeid,
    employeeFte,
    from: lastYear,
    ...(eeid === PENDING && { isPending: true }),
  });
  const holdersOf = (employee: Employee): readonly Holder[] => {
    const { eeid } = employee;
    if (eeid === SHARING[0]) return SHARING.map((one, at) => holder(one, at === 0 ? 0.4 : 0.3));
    const later = { eeid: FOLLOWED.by, employeeFte: 0.5, from: dayAfter(today, 30) };
    const share = HALF_JOBS.includes(careerOf(employee)[0]?.jobTitle ?? '') ? 0.5 : 1;
    return eeid === FOLLOWED.eeid ? [holder(eeid, 0.5), later] : [holder(eeid, share)];
  };
  const held = employed()
    .filter(({ eeid }) => !SHARING.includes(eeid) || eeid === SHARING[0])
    .map((employee) => {
      const title = careerOf(employee)[0]?.jobTitle ?? employee.jobTitle;
      return position(unitsOf(employee, today), holdersOf(employee), (number) => [version(number, title, lastYear)]);
    });

  const operators = held.filter(
    ({ units }) => units['LOC']?.orgUnitCode === OPERATORS.location && units['JOB']?.orgUnitTitle === OPERATORS.job,
  );
  const units = operators[0]?.units ?? {};
  const open = Array.from({ length: OPERATORS.count - operators.length }, (_, at) =>
    position(units, [], (number) => openVersions(number, at, today)),
  );
  return [...held, ...open];
}

/** Some have been changed before, some will be, some begin only next month, some are closed. */
function openVersions(number: number, at: number, today: string): readonly PositionVersion[] {
  const year = Number(today.slice(0, 4));
  const [before, now, soon] = [`${year - 2}-01-01`, `${year - 1}-07-01`, dayAfter(today, 30)];
  const title = `${OPERATORS.job} ${String(at + 1).padStart(2, '0')}`;
  const status: PositionStatus = at % 8 === 5 ? 'INACTIVE' : 'ACTIVE';
  if (at % 10 === 9) return [version(number, title, soon, { statusCode: 'PROPOSED' })];
  const current = version(number, title, now, { statusCode: status, fte: at % 4 === 3 ? 0.5 : 1 });
  return [
    ...(at % 3 === 0 ? [version(number, `${title}, night shift`, before, { end: dayAfter(now, -1) })] : []),
    at % 3 === 1 ? { ...current, end: dayAfter(soon, -1) } : current,
    ...(at % 3 === 1 ? [version(number, `${title}, line 2`, soon)] : []),
  ];
}
