/*
 * Answers three routes about a team: which figures there are, one figure with its history and
 * groups, and more people of one group. Each route starts with `managerOf`, which finds the
 * employee and checks what the user may see. `peopleOf` then rebuilds the state of each person on
 * a given day from their career, and medians and groups are computed from that. Nothing is kept
 * between requests. The last two routes share `inBucket`, so their groups have the same limits and
 * order.
 */
import { careerOf, jobTitleOf } from '../careers';
import type { DemoUser } from '../demo-users';
import { problem } from '../frame/answer';
import { type Area, type SignedInRequest, onGateway } from '../frame/area';
import { type Shape, wrongWith } from '../frame/shape';
import { mayLookAfter } from '../people/people';
import { photoOf } from '../people/stored-photos';
import { type Employee, findEmployee, managersOf, reportsOf, workforce } from '../workforce';

/** Sees the figures of everybody. */
const SEES_ALL = 'ruth.castellanos';
/**
 * How many people of each bucket come with the figure itself; the third route gives the others.
 */
const FIRST_EMPLOYEES = 5;
const YEARS = 5;

/**
 * The state of an employee on one day, so the same person has other figures for another day.
 */
interface Person {
  readonly employee: Employee;
  /** In the currency of the company, without cents. */
  readonly pay: number;
  /**
   * The difference of calendar years, not full years: hired on 2023-12-31, it is 1 on 2024-01-01.
   */
  readonly years: number;
}
/**
 * The buckets must rise by `below` and end with Infinity, so that each value falls into exactly
 * one of them.
 */
interface Indicator {
  readonly id: string;
  readonly valueOf: (person: Person) => number;
  /** From the lowest on: the kind of bucket, and what its people stay below. */
  readonly buckets: readonly { readonly type: string; readonly code: string; readonly below: number }[];
}

const indicators: readonly Indicator[] = [
  {
    id: 'payMedian',
    // A limit belongs to the bucket above it: a pay of exactly 50_000 is in PAY2.
    valueOf: ({ pay }) => pay,
    buckets: [
      { type: 'payLow', code: 'PAY1', below: 50_000 },
      { type: 'payMiddle', code: 'PAY2', below: 70_000 },
      { type: 'payHigh', code: 'PAY3', below: Infinity },
    ],
  },
  {
    id: 'tenureMedian',
    valueOf: ({ years }) => years,
    buckets: [
      { type: 'tenureShort', code: 'TEN1', below: 4 },
      { type: 'tenureMiddle', code: 'TEN2', below: 8 },
      { type: 'tenureLong', code: 'TEN3', below: Infinity },
    ],
  },
];

const medianOf = (values: readonly number[]): number => {
  // A copy, so that the caller's list keeps its order, and compared as numbers, because the
  // default sort would put 10 before 9.
  const sorted = [...values].sort((a, b) => a - b);
  const middle = sorted.length / 2;
  // With an odd count the one in the middle serves as both: for 1, 2, 3 the half is 1.5, place 1
  // holds 2, and `high` takes over `low`. With 1, 2, 3, 4 the slice from 1 to 3 gives 2 and 3, so
  // 2.5. No values give 0.
  const [low = 0, high = low] = sorted.length % 2 ? [sorted[Math.floor(middle)]] : sorted.slice(middle - 1, middle + 1);
  return (low + high) / 2;
};

/** Everybody below a manager, at any distance. */
const teamOf = (eeid: string): readonly Employee[] =>
  workforce.filter((one) => managersOf(one.eeid).some((manager) => manager.eeid === eeid));

const record = (employee: Employee) => ({
  eeid: employee.eeid,
  coid: employee.coids[0],
  firstName: employee.firstName,
  lastName: employee.lastName,
  preferredName: employee.preferredName ?? null,
  jobTitle: jobTitleOf(employee),
  photoId: photoOf(employee)?.id ?? null,
});

/**
 * Being allowed to look after somebody isn't enough: the user must also have reports of their own.
 * The one name above passes without either.
 */
const maySee = (user: DemoUser, employee: Employee): boolean =>
  user.username === SEES_ALL || (mayLookAfter(user, employee) && reportsOf(user.eeid).length > 0);

const moreShape: Shape = {
  bucketCode: 'string',
  'companyId?': 'string',
  currentIndex: 'number',
  indicatorCode: 'string',
  isDirect: 'boolean',
  recordsCount: 'number',
  teamId: 'string',
};

/** Figures about teams, made from what the companies know of their people. */
export const insights: Area = {
  routes: ({ clock }) => {
    const yearOf = (day: string) => Number(day.slice(0, 4));
    const stateIn = (employee: Employee, day: string): Person | undefined => {
      // Read as running from the newest step to the oldest: the first one that isn't after the day
      // is in force then, and the last one tells when the person was hired.
      const steps = careerOf(employee);
      const step = steps.find(({ date }) => date <= day);
      const hired = steps.at(-1)?.date ?? day;
      // Not yet hired on that day, or gone by then: the person doesn't count.
      if (!step || step.status === 'T') return undefined;
      // The pay of a step is divided by 100 to get from cents to whole units: 6_000_000 becomes
      // 60_000.
      return { employee, pay: step.annualPay / 100, years: yearOf(day) - yearOf(hired) };
    };
    // Who is in the team is read from today's structure, for past days too. An earlier day shows
    // how today's people stood then, not who made up the team at that time.
    const peopleOf = ({ params }: SignedInRequest, scope: 'team' | 'teamDirect' | 'employee', day = clock.today()) => {
      const eeid = params['eeid']!;
      // Picks the function by scope and calls just that one. The employee is taken as existing, so
      // `managerOf` has to run before this.
      const all = { team: teamOf, teamDirect: reportsOf, employee: () => [findEmployee(eeid)!] }[scope](eeid);
      return all.map((one) => stateIn(one, day)).filter((one) => one !== undefined);
    };
    // Throws for an unknown employee before it looks at rights, so the two cases have different
    // statuses.
    const managerOf = (request: SignedInRequest): Employee => {
      const employee = findEmployee(request.params['eeid'] ?? '', request.query.get('coid'));
      if (!employee) throw problem(404, 'No such employee');
      if (!maySee(request.user, employee)) throw problem(403, 'Only for managers of these people');
      return employee;
    };
    const indicatorOf = ({ params }: SignedInRequest): Indicator => {
      const found = indicators.find(({ id }) => id === params['indicator']);
      if (!found) throw problem(404, 'No such indicator');
      return found;
    };
    const inBucket = ({ buckets, valueOf }: Indicator, at: number, people: readonly Person[]) =>
      people.filter((person) => {
        const value = valueOf(person);
        // From the limit of the bucket before, up to but without its own. The first bucket has
        // none before it and is open downwards. A pay of 70_000 is not below the limit of PAY2 and
        // lands in PAY3.
        return value < buckets[at]!.below && value >= (buckets[at - 1]?.below ?? -Infinity);
      });

    return [
      onGateway('GET /api/v1/talent/insights/:eeid', (request) => {
        const employee = managerOf(request);
        // The first manager of the list. Whoever has none gets no parent team.
        const [above] = managersOf(employee.eeid);
        return {
          team: { employee: record(employee) },
          parentTeam: above && { hasAccess: maySee(request.user, above), employee: record(above) },
          lastUpdate: clock.today(),
          insights: (['team', 'teamDirect', 'employee'] as const).map((scope) => {
            // Counts those with a state today, so people who have left are not in the number.
            const numberOfEmployees = peopleOf(request, scope).length;
            // nobody has no median
            const known = numberOfEmployees > 0 ? indicators : [];
            return { scope, numberOfEmployees, indicators: known.map(({ id }) => ({ indicatorId: id })) };
          }),
        };
      }),
      onGateway('GET /api/v1/talent/insights/:eeid/insights/:indicator', (request) => {
        // Called for its checks alone; without it the figures would go out to users who may not
        // see them.
        managerOf(request);
        const indicator = indicatorOf(request);
        // The scope of a single employee goes before `isDirect`. Without either it is the whole
        // team at any distance.
        const scope =
          request.query.get('scope') === 'employee'
            ? 'employee'
            : request.query.get('isDirect') === 'true'
              ? 'teamDirect'
              : 'team';
        const people = peopleOf(request, scope);
        const year = yearOf(clock.today());
        // The first of January of five years, the current one last: in 2024 it begins with 2024 -
        // 5 + 1 = 2020. A year in which nobody was there yet is left out, so the list can be
        // shorter.
        const score = Array.from({ length: YEARS }, (_, at) => `${year - YEARS + 1 + at}-01-01`).flatMap((date) => {
          const then = peopleOf(request, scope, date);
          return then.length > 0 ? [{ date, value: medianOf(then.map(indicator.valueOf)) }] : [];
        });
        // The text carries the median of today, while the last point of `score` is that of the
        // first of January, so the two can differ.
        return {
          indicatorId: indicator.id,
          score,
          insightText: {
            insightId: `mobile.talent.insights.${indicator.id}.${scope === 'employee' ? 'own.' : ''}text`,
            values: [String(medianOf(people.map(indicator.valueOf)))],
          },
          buckets: indicator.buckets.map(({ type }, at) => {
            const all = inBucket(indicator, at, people);
            const first = all.slice(0, FIRST_EMPLOYEES).map(({ employee }) => record(employee));
            // The cursor is the number of people already given: with 12 in the bucket it is 5 of
            // 12. The third route counts `currentIndex` from the same start, so 5 goes on with the
            // sixth person.
            return {
              category: { type },
              item: { employeeCursor: first.length, totalEmployees: all.length },
              employees: first,
            };
          }),
        };
      }),
      onGateway('POST /api/v1/talent/insights/:eeid/insights/:indicator/employees', (request) => {
        managerOf(request);
        // The types in the cast below hold because of this check, so it has to come first.
        const wrong = wrongWith(request.body, moreShape);
        if (wrong) throw problem(400, wrong);
        const { bucketCode, currentIndex, recordsCount, isDirect } = request.body as {
          bucketCode: string;
          currentIndex: number;
          recordsCount: number;
          isDirect: boolean;
        };
        const indicator = indicatorOf(request);
        // Looked up within this indicator: a code that belongs to the other one is refused as
        // well.
        const at = indicator.buckets.findIndex(({ code }) => code === bucketCode);
        if (at < 0) throw problem(400, 'bucketCode names no bucket');
        // The team comes from the route, not from the `teamId` of the body. The people are in the
        // same order as in the bucket of the second route, and an index past the end gives an
        // empty list.
        return inBucket(indicator, at, peopleOf(request, isDirect ? 'teamDirect' : 'team'))
          .slice(currentIndex, currentIndex + recordsCount)
          .map(({ employee }) => record(employee));
      }),
    ];
  },
};
