import { Injectable, Provider, inject } from '@angular/core';
import { MemoizedSelector, Store } from '@ngrx/store';
import { Observable, filter, take } from 'rxjs';
import { EmployeeDataService } from '../../../../core/employee-data/people/employee-data.service';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { WfmComponentsHelper } from '../../timesheets/components/wfm-components-helper';
import { getWfmEmployeeTimesheetsCurrentFiltersCurrentDate } from '../../timesheets/core/timesheet.selectors';
import { ChoicesByKey, LaborMetricChoice, LaborMetricGroup } from '../domain/labor-metrics';
import { TimeAttendanceFormat } from '../time-attendance-format';
import * as choices from './labor-metric-choices.state';

const actions = choices.laborMetricActions;

/** The store behind the workforce product's shared components, which don't know it. */
@Injectable({ providedIn: 'root' })
export class LaborMetricChoicesFacade extends WfmComponentsHelper {
  private readonly store = inject(Store);
  private readonly people = inject(EmployeeDataService);
  private readonly format = inject(TimeAttendanceFormat);
  private readonly texts = inject(ShownTexts);

  loadTaLoadLaborMetricChoicesByCodeByFilter(personaId: string, page: number, code: string): void {
    const payload = { personaId, query: '', page: page + 1, code };
    this.store.dispatch(actions.loadLaborMetricChoicesByCodeByFilter({ payload }));
  }
  loadWfmLMChoiceSetUseSearch(useSearch: boolean, lmName: string, personaId: string): void {
    this.store.dispatch(actions.setLaborMetricChoicesUseSearch({ payload: { lmName, personaId, useSearch } }));
  }
  loadWfmSearchLMChoices(lmName: string, query: string, personaId: string): void {
    this.store.dispatch(actions.searchLaborMetricChoices({ payload: { lmName, query, personaId } }));
  }
  getLmChoiceError(): Observable<unknown> {
    return this.store.select(choices.getLaborMetricChoicesError);
  }
  getPagedLmChoicesByName(personaId: string, lmName: string): Observable<readonly LaborMetricChoice[]> {
    return this.store.select(choices.getPagedLaborMetricChoicesByName({ personaId, lmName }));
  }
  getLmChoicesHasMoreByName(personaId: string, lmName: string): MemoizedSelector<object, boolean> {
    return choices.getLaborMetricChoicesHasMoreByName({ lmName, personaId });
  }
  getLmChoicesLoadingByName(lmName: string, personaId: string): Observable<boolean> {
    return this.store.select(choices.getLaborMetricChoicesLoadingByName({ lmName, personaId }));
  }
  getLmChoicesPageByName(lmName: string, personaId: string): Observable<number> {
    return this.store
      .select(choices.getLaborMetricChoicesPageByName({ lmName, personaId }))
      .pipe(filter(Boolean), take(1));
  }
  onSearch(lmName: string, personaId: string): Observable<readonly LaborMetricChoice[]> {
    return this.store.select(choices.getSearchedLaborMetricChoicesByName({ lmName, personaId }));
  }
  loadClearCascadeMask(personaId: string): void {
    this.store.dispatch(actions.clearLaborMetricCascadeMask({ payload: { personaId } }));
  }
  loadSetCascadeMask(personaId: string, choicesByKey: ChoicesByKey): void {
    this.store.dispatch(actions.setLaborMetricCascadeMask({ payload: { personaId, choicesByKey } }));
  }
  getLaborMetricGroupForPersonaByCurrentDate(date: string, personaId: string): Observable<LaborMetricGroup | null> {
    return this.store.select(choices.getLaborMetricGroupForPersonaByDate({ date, personaId }));
  }
  loadWfmLoadPxEmployee(eeId: string): void {
    this.people.loadEmployee(eeId);
  }
  getWfmEmployeeTimesheetsCurrentFiltersCurrentDate(): Observable<string> {
    return this.store.select(getWfmEmployeeTimesheetsCurrentFiltersCurrentDate);
  }
  laborMetricDisplayFilter(choice: Pick<LaborMetricChoice, 'code' | 'description'>, displayType?: string | null) {
    return this.format.laborMetricDisplayFilter(choice, displayType);
  }
  getTaLaborMetricTitle(code: string, nameKey?: string): string {
    const metrics = nameKey ? [{ laborMetric: { code, nameKey, valueTypeNameKey: '' } }] : [];
    return this.texts.translate(this.format.getTaLaborMetricTitle(code, metrics));
  }
}

/** For whoever shows the shared components. A modal stands outside its page's routes, so it names this by itself. */
export const provideWfmComponents = (): Provider => ({
  provide: WfmComponentsHelper,
  useExisting: LaborMetricChoicesFacade,
});
