import { MemoizedSelector } from '@ngrx/store';
import { Observable } from 'rxjs';
import { ChoicesByKey, LaborMetricChoice, LaborMetricGroup } from '../../shared/domain/labor-metrics';

/**
 * What the shared components need of the application around them. It keeps the labor metrics of a persona in its store;
 * the order of the arguments differs between the operations.
 */
export abstract class WfmComponentsHelper {
  /** Loads the page behind the given one. */
  abstract loadTaLoadLaborMetricChoicesByCodeByFilter(personaId: string, page: number, code: string): void;
  /** Whether the list shows what was searched for, or all pages that were loaded. */
  abstract loadWfmLMChoiceSetUseSearch(useSearch: boolean, lmName: string, personaId: string): void;
  abstract loadWfmSearchLMChoices(lmName: string, query: string, personaId: string): void;
  abstract getLmChoiceError(): Observable<unknown>;
  /** The choices on offer now. */
  abstract getPagedLmChoicesByName(personaId: string, lmName: string): Observable<readonly LaborMetricChoice[]>;
  abstract getLmChoicesHasMoreByName(personaId: string, lmName: string): MemoizedSelector<object, boolean>;
  abstract getLmChoicesLoadingByName(lmName: string, personaId: string): Observable<boolean>;
  /** The last page that was loaded, once there is one. */
  abstract getLmChoicesPageByName(lmName: string, personaId: string): Observable<number>;
  abstract onSearch(lmName: string, personaId: string): Observable<readonly LaborMetricChoice[]>;
  abstract loadClearCascadeMask(personaId: string): void;
  abstract loadSetCascadeMask(personaId: string, choicesByKey: ChoicesByKey): void;
  abstract getLaborMetricGroupForPersonaByCurrentDate(
    date: string,
    personaId: string,
  ): Observable<LaborMetricGroup | null>;
  abstract loadWfmLoadPxEmployee(eeId: string): void;
  /** The day of the timesheet's day page. */
  abstract getWfmEmployeeTimesheetsCurrentFiltersCurrentDate(): Observable<string>;
  abstract laborMetricDisplayFilter(
    choice: Pick<LaborMetricChoice, 'code' | 'description'>,
    displayType?: string | null,
  ): string;
  /** The name of a labor metric in the user's language. */
  abstract getTaLaborMetricTitle(code: string, nameKey?: string): string;
}
export { WfmComponentsHelper as WfmComponentsHelperService };
