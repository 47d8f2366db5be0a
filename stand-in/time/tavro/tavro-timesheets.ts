/*
 * Serves the employee's side of the timesheets, with entries, submission, attestation and
 * reopening, and appends the manager's routes to it. Both sides work on one book, so they change
 * the same periods. A period goes from open to submitted to approved and can be opened again, and
 * its status decides who may still edit it. Handlers settle the person first, then the period, and
 * change something only after the checks have passed.
 */
import { problem } from '../../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../../frame/area';
import { findEmployee } from '../../workforce';
import { TAVRO_MANAGER } from './tavro-requests';
import { teamTimesheetRoutes } from './tavro-team-timesheets';
import { answer, refuse, timesheetBook, USERS } from './tavro-timesheet-book';
import {
  APPROVED,
  departmentOf,
  emptyPart,
  groupOf,
  OPEN,
  type Part,
  PAY_CODES,
  type Period,
  SUBMITTED,
} from './tavro-timesheet-weeks';

/**
 * Minutes since midnight, cut from the text without regard to a time zone: "2024-05-01T08:30:00"
 * gives 510.
 */
const minutes = (time: string) => Number(time.slice(11, 13)) * 60 + Number(time.slice(14, 16));

interface Entry {
  readonly groups: readonly { readonly groupNumber: number; readonly selectedValue: string }[];
  readonly overtime: readonly (number | null)[];
  readonly inTime: string | null;
  readonly outTime: string | null;
  readonly reasonCode?: string | null;
  readonly timeId?: string;
  readonly empId: string;
  readonly workDate: string;
  readonly paycodeId: number;
  readonly duration: number | null;
  readonly amount: number | null;
  readonly quantityGoods: number | null;
  readonly notes: string | null;
  readonly isOnlyNotesUpdated: boolean;
}

/** Timesheets of the in-house product "Tavro": what is submitted and approved moves on for employee and manager alike. */
export const tavroTimesheets: Area = {
  flags: ({ eeid }) => ({
    TAVRO_MYSELF_TIMESHEET_VIEW: USERS.includes(eeid),
    TAVRO_TEAM_TIMESHEET_VIEW: eeid === TAVRO_MANAGER,
    TAVRO_TEAM_TIMESHEET_EDIT: eeid === TAVRO_MANAGER,
  }),
  routes: (world) => {
    const book = timesheetBook(world);
    const { periods, periodOf, own, whose, timesheet } = book;
    // Numbers the new entries across all people and periods, which makes the ids E1, E2 and so on.
    let entries = 0;
    /** What employees have handed in they don't change; managers may, until it is approved. */
    const editable = (request: SignedInRequest, eeid: string, date: string) => {
      const period = periodOf(eeid, date);
      const isManager = eeid !== request.user.eeid;
      return period.status === OPEN || (isManager && period.status === SUBMITTED) ? period : null;
    };
    // Writes an entry into a part, which may be new or stored already. The id and the day of work
    // stay as they are, and the pay code must be a known one, which takeEntry checks.
    const fill = (part: Part, entry: Entry) => {
      // A note is added on a new line below the earlier ones and doesn't replace them.
      if (entry.notes) part.notes = [part.notes, entry.notes].filter(Boolean).join('\n');
      // Has to come before the rest, or a mere note would overwrite hours and times with whatever
      // the entry carries.
      if (entry.isOnlyNotesUpdated) return;
      const payCode = PAY_CODES.find(({ id }) => id === entry.paycodeId)!;
      const [start, end] = [entry.inTime, entry.outTime];
      // A day's minutes are added so that a shift may pass midnight: 22:00 to 06:00 is 360 - 1320
      // + 1440, so 480 minutes or 8 hours. With a time missing, or a pay code that isn't
      // calculated, the duration entered counts.
      const worked =
        payCode.isCalculated && start && end ? ((minutes(end) - minutes(start) + 1440) % 1440) / 60 : entry.duration;
      const chosen = (number: number) => entry.groups.find(({ groupNumber }) => groupNumber === number)?.selectedValue;
      const [department, line] = [chosen(1), chosen(2)];
      Object.assign(part, {
        payCodeId: entry.paycodeId,
        group1: department ? groupOf(department) : null,
        group2: line ? groupOf(line) : null,
        timeIn: payCode.isCalculated ? start : null,
        timeOut: payCode.isCalculated ? end : null,
        timePunchDate: start?.slice(0, 10) ?? part.workDate,
        missedOut: payCode.isCalculated && !!start && !end,
        dayRegHours: Math.min(worked ?? 0, 8),
        dayOvertime1: entry.overtime.find((hours) => hours) ?? Math.max(0, (worked ?? 0) - 8),
        amount: entry.amount ?? 0,
        quantityGoods: entry.quantityGoods ?? 0,
        reasonCode: entry.reasonCode || null,
      });
    };
    // Serves both creating and changing; a timeId in the body makes the difference.
    const takeEntry = (request: SignedInRequest) => {
      const entry = request.body as Entry;
      const period = editable(request, whose(request, entry.empId), entry.workDate);
      if (!period || !PAY_CODES.some(({ id }) => id === entry.paycodeId)) return refuse;
      // Looked up only in the period of the entry's workDate, so an id from another period is
      // refused and not turned into a new entry.
      const known = period.parts.find(({ id }) => id === entry.timeId);
      if (entry.timeId && !known) return refuse;
      const part = known ?? {
        ...emptyPart,
        id: `E${++entries}`,
        workDate: entry.workDate,
        timePunchDate: entry.workDate,
      };
      fill(part, entry);
      // A known part was changed in place and must not be added a second time.
      if (!known) period.parts.push(part);
      return answer({ timeId: part.id });
    };
    // Changes the status only from one of the given states. A refusal is the shared refuse object,
    // by which callers can recognize it.
    const move = (period: Period | null, from: readonly string[], to: string) => {
      if (!period || !from.includes(period.status)) return refuse;
      period.status = to;
      return answer(null);
    };
    return [
      onGateway('GET /api/tavro/v2/time-employee/timesheet', (request) =>
        answer(timesheet(own(request), request.query.get('date') ?? '')),
      ),
      onGateway('GET /api/tavro/v2/time-employee/settings', (request) => {
        const eeid = whose(request, request.query.get('empId'));
        const isAtPlant = findEmployee(eeid)!.coids.includes('C1');
        const groups = [
          { groupNumber: 1, groupName: 'Department', defaultGroup: groupOf(departmentOf(eeid)) },
          { groupNumber: 2, groupName: 'Line', defaultGroup: null },
        ];
        return answer({
          timesheetView: isAtPlant ? 0 : 2,
          allPaycodes: PAY_CODES,
          // a bonus is the manager's to give
          paycodes: eeid === request.user.eeid ? PAY_CODES.slice(0, 2) : PAY_CODES,
          reasonCodes: [
            { reasonCode: 'FGT', description: 'Forgot to punch' },
            { reasonCode: 'DEV', description: 'The clock didn’t work' },
          ],
          overtime: ['Overtime'],
          availableTimesheetColumns: ['EARN', 'QTY', 'MNOTE'],
          currencySymbol: ' $ ',
          quantityCaption: 'Pallets packed',
          detail: { allowEdit: true, groups },
          hourly: { allowEdit: true, allowCalcOr: true, groups: groups.slice(0, 1) },
          attestationConfiguration: isAtPlant
            ? {
                displayAttestation: true,
                allowDisagree: true,
                attestationMessage:
                  'I have looked at the hours of this period. They are all the hours that I have worked, and I could take my meals and breaks as the rules of the plant say. Where I couldn’t, the premium for it is listed below. I know that I can disagree without any disadvantage.',
                disagreementMessage: 'Please tell us what is wrong. Your manager will look at it with you.',
              }
            : { displayAttestation: false },
        });
      }),
      onGateway('POST /api/tavro/v1/timeEmployee/timesheet/submit', (request) => {
        const { startDate } = request.body as Period;
        // The timesheet gives its dates with "T00:00:00" behind them, which is cut off here
        // because periods are found by plain dates.
        return move(periodOf(own(request), startDate.slice(0, 10)), [OPEN], SUBMITTED);
      }),
      onGateway('POST /api/tavro/v1/timeEmployee/timesheet/attest', (request) => {
        const { startDate, attested, employeeComment } = request.body as Period & { employeeComment: string };
        const period = periodOf(own(request), startDate.slice(0, 10));
        // Disagreeing needs a comment. The status is tested before anything is written, so a
        // refused attestation leaves the earlier answer alone.
        if (period.status !== OPEN || (!attested && !employeeComment)) return refuse;
        Object.assign(period, { attested, comment: employeeComment });
        // Attesting submits as well, so no separate call to submit is needed.
        return move(period, [OPEN], SUBMITTED);
      }),
      onGateway('POST /api/tavro/v1/timeEmployee/timesheet/open', (request) => {
        const { startDate, empIds } = request.body as { startDate: string; empIds: readonly string[] };
        // Only the first id is used, so one call opens one timesheet.
        const eeid = whose(request, empIds[0]);
        const period = periodOf(eeid, startDate.slice(0, 10));
        // Employees can take back what is submitted, the manager also what is approved. A paid
        // period stays closed.
        const moved = move(period, eeid === request.user.eeid ? [SUBMITTED] : [SUBMITTED, APPROVED], OPEN);
        // An attestation holds for the hours as they were, so it is dropped once they can change
        // again; after a refusal it stays.
        if (moved !== refuse) period.attested = null;
        return moved;
      }),
      onGateway('POST /api/tavro/v2/time-employee/time-entry', takeEntry),
      onGateway('PUT /api/tavro/v2/time-employee/time-entry', takeEntry),
      onGateway('DELETE /api/tavro/v2/time-employee/time-entry/:id', (request) => {
        // The request names only the entry, so the stored periods are searched for it and the
        // owner is read from the key.
        for (const [key, period] of periods) {
          const at = period.parts.findIndex(({ id }) => id === request.params['id']);
          if (at < 0) continue;
          // The letter is put in front because whose cuts off the first character. This throws for
          // somebody outside the team before anything is removed.
          const eeid = whose(request, `T${key.split(' ')[0]}`);
          if (!editable(request, eeid, period.startDate)) return refuse;
          period.parts.splice(at, 1);
          return answer(null);
        }
        throw problem(404, 'No such entry');
      }),
      ...teamTimesheetRoutes(book),
    ];
  },
};
