import { Observable } from 'rxjs';
import { ChoicesByKey, LaborMetric, LaborMetricChoice, LaborMetricGroup } from '../shared/domain/labor-metrics';
import { PayRulesByType } from '../shared/domain/pay-rules';
import { WfmDurationDisplayOption, WfmProductArea } from '../shared/domain/timesheets';

export interface TimesheetIssue {
  readonly type: string;
  readonly startTime?: string | null;
  readonly endTime?: string | null;
  readonly timeZone?: string;
  readonly breakType?: string | null;
  readonly breakIdentifier?: string | null;
  readonly timeCode?: { readonly code?: string | null } | null;
  /** In minutes. */
  readonly duration?: number | null;
}
export interface TimesheetIssueType {
  readonly code: string;
  readonly nameKey: string;
}
export interface EmploymentStatusPeriod {
  readonly startDate: string;
  readonly status: string;
}
export interface TimesheetDays {
  readonly days?: readonly { readonly date: string }[] | null;
}

/**
 * What timesheets need of the application around them: whose they are, its store of labor metrics, and how it writes
 * values. The order of the arguments differs between the operations.
 */
export abstract class TimesheetsApiService {
  /** Empty until a company is known. */
  abstract getCurrentTaCoid(): Observable<string | null>;
  /** Why no company could be learned; nothing is loaded without one. */
  abstract getTaCompanyError(): Observable<unknown>;
  abstract loadTaCompanies(): void;
  /** What the company's rules for pay say of the persona's day, by kind of rule. */
  abstract getActivePayRules(personaId: string, date: string): Observable<PayRulesByType>;
  /** Whether the user may take back an approval. */
  abstract getTaManagerRole(): Observable<boolean>;

  abstract WfmApiLoadAllLaborMetrics(): void;
  abstract getAllLaborMetrics(): Observable<readonly LaborMetric[]>;
  abstract getAllLmChoicesByLmPersona(personaId: string): Observable<ChoicesByKey>;
  /** What the persona is booked to without saying anything comes first. */
  abstract getPrimaryLmChoicesByPersona(personaId: string): Observable<ChoicesByKey>;
  /** The one of today. */
  abstract getLaborMetricGroupForPersonaByCurrentDate(personaId: string): Observable<LaborMetricGroup | null>;
  abstract TaLoadLaborMetricChoicesByCodeByFilter(personaId: string, page: number, query: string, code: string): void;
  /** Whether the list shows what was searched for, or all pages that were loaded. */
  abstract WfmLMChoiceSetUseSearch(useSearch: boolean, lmName: string, personaId: string): void;
  abstract WfmSearchLMChoices(lmName: string, query: string, personaId: string): void;
  abstract getLmChoicesLoadingByName(lmName: string, personaId: string): Observable<boolean>;
  abstract getLmChoicesHasMoreByName(lmName: string, personaId: string): Observable<boolean>;
  abstract getLmChoicesPageByName(lmName: string, personaId: string): Observable<number>;
  abstract getLmChoiceError(): Observable<unknown>;

  abstract getTaLaborMetricTitle(code: string): string;
  abstract laborMetricDisplayFilter(
    choice: Pick<LaborMetricChoice, 'code' | 'description'>,
    displayType?: string | null,
  ): string;
  abstract getLaborMetricValueType(valueType: string): string | null;
  abstract getHourMinutesForTotalMinutes(totalMinutes: number, displayType?: WfmDurationDisplayOption): string;
  abstract formatTime(start: string, end: string, timeZone?: string): string;
  abstract currencyFormat(value: number, currency: string): string | null;
  abstract getPunchType(type: string): string | null;
  /** "14:05" of a moment or of a typed time; nothing of anything else. */
  abstract formatISODateTime(value: string | null | undefined): string;
  /** "14:05" → "02:05 pm" */
  abstract convert24HourTo12Hour(time: string): string;
  abstract isEndTimeOnNextDay(start: string, end: string): boolean;
  abstract isUntilCurrentDay(date: string): boolean;
  /** Whether a field of the change history holds a punch. */
  abstract isValidPunch(fieldName: string): boolean;
  /** When something is wrong, and whether a punch is missing there: texts, or keys of texts. */
  abstract getIssueText(issue: TimesheetIssue): readonly { readonly key: string; readonly value: string }[];
  abstract getIssueLabel(issue: TimesheetIssue, issueTypes: readonly TimesheetIssueType[]): string;
  abstract getEmployeeStatusObj(
    periods: readonly EmploymentStatusPeriod[],
    timesheet: TimesheetDays,
    date: string,
  ): EmploymentStatusPeriod | undefined;
  abstract getErrorMessageTranslated(response: unknown, product: WfmProductArea): string | undefined;
}
