import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, provideState, provideStore } from '@ngrx/store';
import { Subject, of } from 'rxjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { EmployeeDataService } from '../people/employee-data.service';
import { EmployeePage } from '../people/employee.model';
import { PXEmployeeService } from '../people/px-employee.service';
import { DirectoryPageEffects } from './directory-page.effects';
import * as directory from './directory.actions';
import { peopleSearchFeature, selectSearch } from './directory.state';

const forgotten$ = new Subject<void>();
const addEmployees = vi.fn();
let asked: { params: object; answer: Subject<EmployeePage> }[];
let store: Store<object>;

const page = (number: number, hasMore: boolean, ...ids: string[]) =>
  ({ items: ids.map((id) => ({ id })), page: number, limit: 2, totalCount: null, hasMore }) as unknown as EmployeePage;
const found = (instanceId: string) => store.selectSignal(selectSearch(instanceId))().found.ids;

beforeEach(() => {
  asked = [];
  const search = (params: object) => {
    const answer = new Subject<EmployeePage>();
    asked.push({ params, answer });
    return answer;
  };
  const getSearchFilters = vi.fn(() => of([{ key: 'companyId', label: 'Company', values: [] }]));
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideState(peopleSearchFeature),
      provideEffects(DirectoryPageEffects),
      { provide: PXEmployeeService, useValue: { search, getSearchFilters } },
      { provide: EmployeeDataService, useValue: { addEmployees, onClearEmployeeData: () => forgotten$ } },
    ],
  });
  store = TestBed.inject<Store<object>>(Store);
});

test('searches of one screen replace each other, those of two screens never do', () => {
  store.dispatch(directory.InitDirectorySearch({ instanceId: 'one', query: '' }));
  store.dispatch(directory.SetDirectoryQuery({ instanceId: 'one', query: 'an' }));
  store.dispatch(directory.SetDirectoryQuery({ instanceId: 'two', query: 'bo' }));
  expect(asked.map(({ params }) => params)).toEqual([{ page: 1 }, { page: 1, name: 'an' }, { page: 1, name: 'bo' }]);
  expect(asked.map(({ answer }) => answer.observed)).toEqual([false, true, true]);
  asked[1].answer.next(page(1, true, 'Ann', 'Andy'));
  asked[2].answer.next(page(1, false, 'Bo'));
  expect([found('one'), found('two')]).toEqual([['Ann', 'Andy'], ['Bo']]);
  expect(addEmployees).toHaveBeenCalledTimes(2);

  store.dispatch(directory.DirectorySearchClear({ instanceId: 'two' }));
  expect([found('one'), found('two')]).toEqual([['Ann', 'Andy'], []]);
  forgotten$.next();
  expect(found('one')).toEqual([]);
});

test('further pages come behind the first; a filter starts anew with its first value', () => {
  const instanceId = 'one';
  store.dispatch(directory.InitDirectorySearch({ instanceId, query: 'an' }));
  store.dispatch(directory.LoadMoreDirectoryResults({ instanceId })); // the first page is still on its way
  expect(asked).toHaveLength(1);
  asked[0].answer.next(page(1, true, 'Ann'));
  store.dispatch(directory.LoadMoreDirectoryResults({ instanceId }));
  asked[1].answer.next(page(2, false, 'Andy'));
  expect(found(instanceId)).toEqual(['Ann', 'Andy']);

  store.dispatch(directory.SetDirectoryFilters({ instanceId, filters: { companyId: ['C1', 'C2'], state: [] } }));
  expect(found(instanceId), 'a tap would open somebody who wasn’t asked for').toEqual([]);
  expect(asked[2].params).toEqual({ page: 1, companyId: 'C1', name: 'an' });
  asked[2].answer.next(page(1, false, 'Andy'));
  expect(found(instanceId)).toEqual(['Andy']);
});
