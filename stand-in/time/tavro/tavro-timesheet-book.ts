/*
 * Keeps the timesheet periods of all people in one map and decides who may reach which of them. A
 * handler first gets a permitted eeid from own or whose, then passes it on with a date; periodOf
 * and timesheet check no rights themselves. Periods come into being when first asked for, and from
 * then on the same object is returned, so changes made by the handlers last as long as the book.
 */
import { problem } from '../../frame/answer';
import type { SignedInRequest } from '../../frame/area';
import type { World } from '../../frame/world';
import { findEmployee } from '../../workforce';
import { TAVRO_MANAGER } from './tavro-requests';
import { cycleOf, daysOf, firstPeriod, PAY_CODES, type Period, periodAt, tavroTeam } from './tavro-timesheet-weeks';

export const USERS = ['100311', '200087', TAVRO_MANAGER];
export const answer = (responses: unknown) => ({ returnStatus: 0, responses });
export const refuse = { returnStatus: 5, responses: null };
/**
 * Rounds to hundredths, so that 0.1 and 0.2 make 0.3 and not 0.30000000000000004.
 */
export const sum = (values: readonly number[]) => Math.round(values.reduce((all, one) => all + one, 0) * 100) / 100;

/** The periods of everybody, and who may see which. */
export function timesheetBook({ clock }: World) {
  const periods = new Map<string, Period>();
  // The date may be any day of the period, since the key uses the first day: for a weekly cycle
  // 2024-04-25 and 2024-05-01 find the same one. An unknown eeid throws.
  const periodOf = (eeid: string, date: string): Period => {
    const today = clock.today();
    // The eeid has to stay in front of the space: the deletion of an entry reads the owner back
    // from the key.
    const key = `${eeid} ${periodAt(date, cycleOf(findEmployee(eeid)!).days).startDate}`;
    const found = periods.get(key) ?? firstPeriod(eeid, date, today);
    periods.set(key, found);
    return found;
  };
  const own = ({ user }: SignedInRequest) => {
    if (!USERS.includes(user.eeid)) throw problem(403, 'Has no timesheet in this product');
    return user.eeid;
  };
  // Checks and fetches in one: returns the manager's team, or throws 403.
  const asManager = ({ user }: SignedInRequest) => {
    if (user.eeid !== TAVRO_MANAGER) throw problem(403, 'Leads nobody in this product');
    return tavroTeam();
  };
  /** Oneself, or somebody whom one leads. */
  const whose = (request: SignedInRequest, empId: string | null | undefined) => {
    // Cuts off the letter in front of the eeid. No id at all means oneself.
    const eeid = empId?.slice(1);
    if (!eeid || eeid === request.user.eeid) return own(request);
    if (!asManager(request).some((one) => one.eeid === eeid)) throw problem(403, 'Not in the team');
    return eeid;
  };
  const timesheet = (eeid: string, date: string) => {
    const period = periodOf(eeid, date);
    const { startDate, endDate, status, attested, comment, parts } = period;
    const { firstName = '', lastName = '' } = findEmployee(eeid) ?? {};
    return {
      startDate: `${startDate}T00:00:00`,
      endDate: `${endDate}T00:00:00`,
      empId: `T${eeid}`,
      employeeName: `${firstName} ${lastName}`,
      status,
      totalRegHours: sum(parts.map(({ dayRegHours }) => dayRegHours)),
      totalOvertime1: sum(parts.map(({ dayOvertime1 }) => dayOvertime1)),
      attestationDetail: { attested, comment, mealPremiumSummary: 1, breakPremiumSummary: 0 },
      days: daysOf(period).map((day) => {
        // Grouped by the day of work, not of the punch, so a shift that begins after midnight
        // stays with the day it belongs to.
        const ofDay = parts.filter(({ workDate }) => workDate === day);
        return {
          date: `${day}T00:00:00`,
          totalDayRegHours: sum(ofDay.map(({ dayRegHours }) => dayRegHours)),
          totalDayOvertime1: sum(ofDay.map(({ dayOvertime1 }) => dayOvertime1)),
          parts: ofDay.map((part) => {
            const payCode = PAY_CODES.find(({ id }) => id === part.payCodeId)!;
            return {
              ...part,
              payCode: payCode.code,
              payCodeDescription: payCode.description,
              calculatedPaycode: payCode.isCalculated,
            };
          }),
        };
      }),
    };
  };
  return { periods, periodOf, own, asManager, whose, timesheet };
}
export type TavroTimesheetBook = ReturnType<typeof timesheetBook>;
