import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { toDay } from '../../../core/dates/date-format';
import { today } from '../../../core/dates/instant';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { recordIn } from '../../../core/http/expected-answer';
import { GatewayPath, gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { toApiDate, toDateParam } from '../foundation/selmo-day-parameters';
import { SelmoErrorHandler, SelmoValidationResponse, SelmoValidationResult } from '../foundation/selmo-error-handler';
import { SelmoEmployeeLookup, SelmoNamed, SelmoPage, SelmoTeam } from '../foundation/selmo-records';
import { accepted } from '../shared/selmo-outcomes';
import {
  SelmoClocks,
  SelmoCodeSummary,
  SelmoElapsedTimesBody,
  SelmoEmployeeTimesheet,
  SelmoEntryKind,
  SelmoPartialAbsenceBody,
  SelmoTimeApprovals,
  SelmoTimeAttestation,
  SelmoWeek,
  SelmoWeeklySubmitBody,
  SelmoWorkDetailBody,
  SelmoWorkSummary,
  SelmoWorkmailBody,
  selmoWeekKey,
} from './selmo-timesheet.model';

/** The server stamps its days with midnight in Greenwich. */
interface WeekDto {
  readonly from: string | number;
  readonly to: string | number;
  readonly workSummaries?: readonly SelmoWorkSummary[];
  readonly status?: { readonly locName?: string } | null;
}
interface TeamMemberDto {
  readonly timesheet: WeekDto;
  readonly employee: SelmoEmployeeLookup;
  readonly timeAttestations?: readonly SelmoTimeAttestation[];
}
export interface SelmoTeamPage {
  readonly employeeTimesheets: {
    readonly entities: readonly SelmoEmployeeTimesheet[];
    readonly index: number;
    readonly requestedCount: number;
  };
  /** Also of those whose week is empty. */
  readonly employeeLookups: readonly SelmoEmployeeLookup[];
}
interface CodeSummaryDto {
  readonly from: string | number;
  readonly to: string | number;
  /** Hour types. */
  readonly cols: readonly string[];
  /** Time codes. */
  readonly rows: readonly string[];
  readonly matrix: readonly { readonly row: readonly (number | null)[] }[];
}
interface Rows {
  readonly index: number;
  readonly max: number;
}
interface TeamQuery {
  readonly teamName: string;
  readonly from: CalendarDay;
  readonly to: CalendarDay;
  readonly index?: number;
  readonly max?: number;
  readonly authStatus?: boolean | null;
  readonly full?: boolean | null;
  readonly dropEmpty?: boolean;
}
export interface SelmoLookupQuery extends Rows {
  readonly empName: string;
  readonly empId: string;
  readonly wrksId: number;
  readonly date: CalendarDay;
  readonly searchTerm?: string | null;
}

const sum = (numbers: readonly number[]): number => numbers.reduce((total, one) => total + one, 0);
const minutesOf = (entries: readonly { readonly minutes: number }[]): number =>
  sum(entries.map(({ minutes }) => minutes));

export function normalizeEmployeeTimesheet(
  response: WeekDto,
  empName: string,
  attestations?: readonly SelmoTimeAttestation[],
): SelmoEmployeeTimesheet {
  const { workSummaries = [], status } = response;
  const week = {
    empName,
    startDate: toDay(response.from, 'UTC') as CalendarDay,
    endDate: toDay(response.to, 'UTC') as CalendarDay,
  };
  return {
    ...week,
    id: selmoWeekKey(week),
    workSummaries: attestations ? workSummaries.map((day) => withAttestation(day, attestations)) : workSummaries,
    totalMinsWorked: sum(workSummaries.map(({ wrkMins }) => wrkMins)),
    statusLabel: status?.locName ?? '',
  };
}

function withAttestation(day: SelmoWorkSummary, attestations: readonly SelmoTimeAttestation[]): SelmoWorkSummary {
  const timeAttestation = attestations.find(({ startWorkDate }) => startWorkDate === day.workDate);
  return timeAttestation ? { ...day, timeAttestation } : day;
}

/** Both ways to read the server's matrix. */
function foldCodeSummary({ from, to, cols, rows, matrix }: CodeSummaryDto, empName: string): SelmoCodeSummary {
  const cell = (row: number, col: number): number => matrix[row]?.row[col] ?? 0;
  const hourTypes = cols.map((hourType, col) => {
    const details = rows.map((timeCode, row) => ({ timeCode, minutes: cell(row, col) }));
    return { hourType, minutes: minutesOf(details), details };
  });
  const timeCodes = rows.map((timeCode, row) => {
    const details = cols.map((hourType, col) => ({ hourType, minutes: cell(row, col) }));
    return { timeCode, minutes: minutesOf(details), details };
  });
  return {
    id: [empName, from, to].join('|'),
    hourType: { minutes: minutesOf(hourTypes), details: hourTypes },
    timeCode: { minutes: minutesOf(timeCodes), details: timeCodes },
  };
}

/** Timesheets at the gateway. Each request is sent once. */
@Injectable({ providedIn: 'root' })
export class SelmoTimesheetsApiService {
  private readonly gateway = inject(GatewayRequest);
  private readonly errors = inject(SelmoErrorHandler);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  /** Those whom the filter leaves without a day aren't in the list, unless it is wanted in full. */
  getTeamTimesheets(query: TeamQuery): Observable<SelmoTeamPage> {
    const { teamName, from, to, index = 0, max = this.pageSize, authStatus, full, dropEmpty = true } = query;
    const params = { teamName, from: toApiDate(from), to: toApiDate(to), index, max, authStatus, full };
    return this.gateway
      .get<SelmoPage<TeamMemberDto>>(gatewayPath`/api/v1/selmo/timesheet/team-work-summaries`, { params })
      .pipe(
        map(({ entities }) => {
          const kept =
            dropEmpty && !full ? entities.filter(({ timesheet }) => timesheet.workSummaries?.length) : entities;
          const weeks = kept.map(({ timesheet, employee, timeAttestations }) =>
            normalizeEmployeeTimesheet(timesheet, employee.name, timeAttestations),
          );
          return {
            employeeTimesheets: { entities: weeks, index, requestedCount: max },
            employeeLookups: entities.map(({ employee }) => employee),
          };
        }),
      );
  }

  getEmployeeTimesheets({ empName, startDate, endDate }: SelmoWeek): Observable<SelmoEmployeeTimesheet> {
    const params = { empName, from: toApiDate(startDate), to: toApiDate(endDate), full: true };
    return this.gateway
      .get<WeekDto>(gatewayPath`/api/v1/selmo/timesheet/work-summaries`, { params })
      .pipe(map((response) => normalizeEmployeeTimesheet(recordIn(response, 'from'), empName)));
  }

  /** Those whose timesheets the user may see today. */
  getMainManagedTeams({ index, max }: Rows, searchTerm?: string | null): Observable<SelmoPage<SelmoTeam>> {
    const fieldName = 'FIELD_TIMESHEET_TAB_MYTEAM_TEAMLOOKUP';
    const params = { fieldName, date: toDateParam(today()), index, max, searchTerm: searchTerm || null };
    return this.gateway
      .get<SelmoPage<SelmoTeam>>(gatewayPath`/api/v1/selmo/timesheet/managed-teams`, { params })
      .pipe(map((page) => recordIn(page, 'entities')));
  }

  getCodeSummary({ empName, startDate, endDate }: SelmoWeek): Observable<SelmoCodeSummary> {
    const params = { empName, from: toApiDate(startDate), to: toApiDate(endDate) };
    return this.gateway
      .get<CodeSummaryDto>(gatewayPath`/api/v1/selmo/timesheet/code-summary`, { params })
      .pipe(map((response) => foldCodeSummary(response, empName)));
  }

  /** One page of what an entry of that day can be booked to. */
  getLookupData(fieldName: string, path: GatewayPath, query: SelmoLookupQuery): Observable<SelmoPage<SelmoNamed>> {
    const { date, searchTerm, ...rest } = query;
    const days = { date: toApiDate(date), workDate: toDateParam(date) };
    return this.gateway
      .get<SelmoPage<SelmoNamed>>(path, {
        params: { ...rest, ...days, fieldName, searchTerm: searchTerm || null },
      })
      .pipe(map((page) => recordIn(page, 'entities')));
  }

  submitWeeklyTimesheets(body: SelmoWeeklySubmitBody): Observable<SelmoValidationResult> {
    return this.change(gatewayPath`/api/v1/selmo/timesheet/weekly-timesheet`, body);
  }
  updateWorkSummaryComments(workSummaryId: number, comments: string): Observable<SelmoValidationResult> {
    return this.change(gatewayPath`/api/v1/selmo/timesheet/work-summary-comments`, { workSummaryId, comments });
  }
  setWorkSummaryAbsentCode(workSummaryId: number, timecodeName: string): Observable<SelmoValidationResult> {
    return this.change(gatewayPath`/api/v1/selmo/timesheet/absent`, { workSummaryId, timecodeName });
  }
  setWorkSummaryAbsentLtaCode(body: SelmoPartialAbsenceBody): Observable<SelmoValidationResult> {
    return this.change(gatewayPath`/api/v1/selmo/timesheet/partial-absent`, body);
  }
  saveClocks(body: SelmoClocks): Observable<SelmoValidationResult> {
    return this.change(gatewayPath`/api/v1/selmo/timesheet/clocks`, body);
  }
  saveElapsedTimes(workSummaryId: number, body: SelmoElapsedTimesBody): Observable<SelmoValidationResult> {
    return this.change(gatewayPath`/api/v1/selmo/timesheet/work-summaries/${workSummaryId}/elapsed-times`, body);
  }
  saveWorkDetail(body: SelmoWorkDetailBody): Observable<SelmoValidationResult> {
    return this.change(gatewayPath`/api/v1/selmo/timesheet/work-details`, body);
  }
  deleteEntry(workSummaryId: number, kind: SelmoEntryKind, id: string | number): Observable<SelmoValidationResult> {
    return this.change(gatewayPath`/api/v1/selmo/timesheet/${kind}/delete`, { workSummaryId, id });
  }

  /** All days of the team in that time. */
  teamAuthorize(teamName: string, from: CalendarDay, to: CalendarDay, authorized: boolean): Observable<true> {
    const body = { teamName, from: toApiDate(from), to: toApiDate(to), authorized };
    return this.gateway
      .post(gatewayPath`/api/v1/selmo/timesheet/work-summary-authorized-team`, body)
      .pipe(map(() => true as const));
  }
  authorizeWorkSummaries(workSummaryIds: readonly number[], authorized: boolean): Observable<SelmoValidationResult> {
    return this.change(gatewayPath`/api/v1/selmo/timesheet/work-summary-authorized`, { workSummaryIds, authorized });
  }
  attestTimeApprovals(body: SelmoTimeApprovals): Observable<SelmoValidationResult> {
    return this.change(gatewayPath`/api/v1/selmo/timesheet/time-approvals`, body);
  }
  sendWorkmail(body: SelmoWorkmailBody): Observable<SelmoValidationResult> {
    return this.change(gatewayPath`/api/v1/selmo/timesheet/workmail`, body);
  }

  private change(path: GatewayPath, body: object): Observable<SelmoValidationResult> {
    return this.gateway
      .post<SelmoValidationResponse | null>(path, body)
      .pipe(map((answer) => accepted(this.errors.formatValidationIssues(answer))));
  }
}
