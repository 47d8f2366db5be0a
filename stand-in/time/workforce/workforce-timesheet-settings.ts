/*
 * Answers what the timesheet screens need to know before they show hours: the rules of a company,
 * its punch types, and the codes, shifts and labor choices to pick from. The routes only read.
 * Most answers are constants, some chosen by the company of the request or of the persona in the
 * path, and the time codes and pay types are the same lists from which the days are built.
 */
import { addDays } from '../../../src/app/core/dates/calendar-day';
import { onGateway, type Route } from '../../frame/area';
import { CHOICES, companyOf, metrics, personaFor, personaOf, PUNCH_TYPES } from './workforce-time';
import { dayOf, type TimesheetBook } from './workforce-timesheet-book';
import { PAY_TYPES, TIME_CODES } from './workforce-timesheet-days';

/**
 * Clock times without day or zone, while the shift of a Day holds full instants. Each one lasts
 * 8.5 hours.
 */
const SHIFTS = [
  { id: 'shift-early', name: 'Early shift', startTime: '06:00', endTime: '14:30' },
  { id: 'shift-day', name: 'Day shift', startTime: '08:00', endTime: '16:30' },
  { id: 'shift-late', name: 'Late shift', startTime: '14:00', endTime: '22:30' },
];
/**
 * Keyed by company id, like ZONES; a new company needs an entry in both.
 */
const CONFIG_GROUPS: Readonly<Record<string, { readonly id: string; readonly name: string }>> = {
  C1: { id: 'rules-plant', name: 'Plant, by the clock' },
  C2: { id: 'rules-office', name: 'Office, by the hour' },
};

/** By what rules somebody’s hours are kept, and what there is to choose. */
export const timesheetSettingRoutes = (book: TimesheetBook): readonly Route[] => [
  onGateway('GET /api/v1/wfm/timesheet-config-groups/team-in-range', (request) => {
    book.askedTeams(request);
    // A list of one, since the rules depend on the company and not on the teams asked for.
    return [CONFIG_GROUPS[companyOf(request)]];
  }),
  onGateway('GET /api/v1/wfm/timesheet-config-groups/:persona', (request) => {
    const { coId } = book.personaIn(request).componentCompany;
    // The date has no effect on the answer: the same rules hold on all days.
    dayOf(request.query.get('date'));
    return {
      ...CONFIG_GROUPS[coId],
      // both companies have a clock, even where the hours are typed
      timesheetType: 'TIME_CLOCK',
      punchTypes: PUNCH_TYPES[coId]?.map((punchType) => ({ punchType })),
      laborMetricSettings: metrics.map((laborMetric) => ({ display: true, laborMetric })),
      laborMetricDisplayType: 'NAME',
      timeCodeDisplayType: 'NAME',
      payTypeDisplayType: 'NAME',
      attestationRequired: coId === 'C1',
      attestationMessage: 'I confirm that these hours are complete and correct, and that I had my meal breaks.',
      showHolidays: true,
      timeCodeSettings: TIME_CODES.map(({ code }) => ({
        timeCode: { code },
        timeCodeEntryType: code === 'TRN' ? 'HOURLY' : 'DURATION',
      })),
      payTypeSummaries: [
        { name: 'Regular', payTypes: [PAY_TYPES.regular] },
        { name: 'Time off', payTypes: [PAY_TYPES.timeOff] },
      ],
    };
  }),
  onGateway('GET /api/v1/wfm/ta/companies', (request) => ({
    displayPreferences: { durationDisplayOption: companyOf(request) === 'C1' ? 'HOURS_AND_MINUTES' : 'HOURS' },
  })),
  onGateway('GET /api/v1/wfm/ta/employees/eeid/:eeid/coid/:coid', (request) => {
    const { eeid = '', coid = '' } = request.params;
    // The employee and company numbers give a persona, whose id goes through personaFor together
    // with the request before it is returned.
    return personaFor(request, personaOf(eeid, coid).id).id;
  }),
  onGateway('GET /api/v1/wfm/ta/employees/:persona/status', (request) => {
    // The same employee number for which freshDay leaves the days empty. Change both together, or
    // the status and the hours disagree.
    const isAway = book.personaIn(request).employee.eeId === '100326';
    return [
      {
        startDate: isAway ? addDays(book.today(), -40) : '2020-01-06',
        status: isAway ? 'LEAVE_OF_ABSENCE' : 'ACTIVE',
      },
    ];
  }),
  onGateway('GET /api/v1/wfm/ta/employees/:persona/labor-metric-choices', (request) => {
    book.personaIn(request);
    // Adds the time codes to the other choices under the key TIME_CODE.
    return { ...CHOICES, TIME_CODE: TIME_CODES };
  }),
  onGateway('GET /api/v1/wfm/pay-rule-groups/persona/:persona/active-payrule-configurations', (request) => {
    book.personaIn(request);
    // The value is the text true, not a boolean.
    const parameterMap = { eligibilityOverrideSelected: { value: 'true' } };
    return [{ payRule: { payRuleType: 'PUBLIC_HOLIDAY', parameterMap } }];
  }),
  onGateway('GET /api/v1/wfm/ta/shifts', (request) => {
    // The shifts are the same for all companies, so the result isn't used.
    companyOf(request);
    return SHIFTS;
  }),
  onGateway('GET /api/v1/wfm/labor-metric', (request) => {
    companyOf(request);
    return metrics;
  }),
];
