/*
 * Serves the manager's side of the timesheets: settings, the list of the team's periods, a single
 * timesheet and the approval. It keeps no state of its own. The book that is handed in finds the
 * periods and checks who may see them, and the period objects it returns are the shared ones, so
 * an approval here shows at once on the employee's side. A forbidden person ends in a thrown 403,
 * while a refused approval is an ordinary answer with returnStatus 5.
 */
import { onGateway, type Route } from '../../frame/area';
import { answer, sum, type TavroTimesheetBook } from './tavro-timesheet-book';
import {
  APPROVED,
  cycleOf,
  departmentOf,
  DEPARTMENTS,
  OPEN,
  type Part,
  PAY_CYCLES,
  periodAt,
  SUBMITTED,
} from './tavro-timesheet-weeks';

const STATUSES = [
  { statusId: OPEN, status: 'Open' },
  { statusId: SUBMITTED, status: 'Submitted' },
  { statusId: APPROVED, status: 'Approved' },
  { statusId: '3', status: 'In payroll' },
];
const ALL = '100';
/**
 * Regular and overtime hours go into one list before they are summed, so rounding to hundredths
 * happens once.
 */
const hoursOf = (parts: readonly Part[]) => sum(parts.flatMap((part) => [part.dayRegHours, part.dayOvertime1]));

/** What a manager sees of the team's hours, and approves. */
export const teamTimesheetRoutes = ({
  periodOf,
  asManager,
  whose,
  timesheet,
}: TavroTimesheetBook): readonly Route[] => [
  onGateway('GET /api/tavro/v2/time-manager/settings', (request) =>
    answer({
      payCycles: PAY_CYCLES.map(({ name, policies }) => ({ name, policies })),
      approvalList: asManager(request).map(({ eeid }) => `T${eeid}`),
    }),
  ),
  onGateway('GET /api/tavro/v2/time-manager/groups', (request) => {
    // Called for its check alone: it throws for whoever isn't the manager.
    asManager(request);
    return answer([{ groupNumber: 1, groupCaption: 'Departments', groupName: 'Department' }]);
  }),
  onGateway('GET /api/tavro/v2/time-manager/timesheet', (request) =>
    answer(timesheet(whose(request, request.query.get('empId')), request.query.get('date') ?? '')),
  ),
  onGateway('POST /api/tavro/v2/time-manager/pay-cycle', (request) => {
    asManager(request);
    const { date, policies } = request.body as { date: string; policies: readonly number[] };
    // A pay cycle is recognized by its first policy number; an unknown one makes the next line
    // throw.
    const cycle = PAY_CYCLES.find((one) => one.policies[0] === policies[0])!;
    return answer({ ...periodAt(date, cycle.days), statuses: STATUSES });
  }),
  onGateway('POST /api/tavro/v2/time-manager/timesheets', (request) => {
    const { date, policies, status, page, pageSize, search, groups } = request.body as {
      date: string;
      policies: readonly number[];
      status: string;
      page: number;
      pageSize: number;
      search?: string;
      groups?: readonly { groupNumber: number; selectedValues: readonly string[] }[];
    };
    // Without a choice for group 1 all departments count, but a choice with no values in it lists
    // nobody.
    const departments = groups?.find(({ groupNumber }) => groupNumber === 1)?.selectedValues ?? DEPARTMENTS;
    // Cycle and department are tested first because periodOf creates and stores a period that
    // nobody has asked for yet. The date may be any day of the period.
    const rows = asManager(request)
      .filter((one) => cycleOf(one).policies[0] === policies[0] && departments.includes(departmentOf(one.eeid)))
      .map((one) => ({ ...one, name: `${one.lastName}, ${one.firstName}`, period: periodOf(one.eeid, date) }))
      .filter(({ name }) => name.toLowerCase().includes((search ?? '').toLowerCase()))
      .filter(({ period }) => status === ALL || period.status === status)
      .sort((one, other) => one.name.localeCompare(other.name));
    // Pages count from 1: page 2 of size 10 takes rows 10 to 19. The count returned below is that
    // of all matching rows, not of the page.
    const summaries = rows.slice((page - 1) * pageSize, page * pageSize).map(({ eeid, name, period }) => ({
      empId: `T${eeid}`,
      employeeName: name,
      status: STATUSES.find(({ statusId }) => statusId === period.status)!.status,
      hours: hoursOf(period.parts),
      details: [
        { payCode: 'worked hours', type: 'reg', hours: sum(period.parts.map((part) => part.dayRegHours)) },
        { payCode: 'worked hours', type: 'ot1', hours: sum(period.parts.map((part) => part.dayOvertime1)) },
      ].filter(({ hours }) => hours > 0),
      displayAttestation: true,
      employeeSubmittedTimesheet: period.status !== OPEN,
      employeeSubmittedAttestation: period.attested !== null,
      agreedToAttest: period.attested === true,
      missingPunch: period.parts.some(({ missedOut }) => missedOut),
    }));
    return answer({ summaries, employeeCount: rows.length });
  }),
  onGateway('POST /api/tavro/v1/time-manager/approve', (request) => {
    const { startDate, empIds } = request.body as { startDate: string; empIds: readonly string[] };
    // The time of day is cut off because periods are reckoned from plain dates.
    const found = empIds.map((empId) => periodOf(whose(request, empId), startDate.slice(0, 10)));
    // All or nothing: every period is tested before the first is changed, so one that is still
    // open leaves the others submitted.
    if (found.some(({ status }) => status !== SUBMITTED)) {
      return { returnStatus: 5, responses: { description: 'Only submitted timesheets can be approved.' } };
    }
    for (const period of found) period.status = APPROVED;
    return answer(null);
  }),
];
