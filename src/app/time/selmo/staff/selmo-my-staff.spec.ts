import { TestBed } from '@angular/core/testing';
import { Store, provideState, provideStore } from '@ngrx/store';
import { expect, test } from 'vitest';
import { SelmoAttendanceStatus } from './selmo-my-staff-api.service';
import { SelmoMyStaffActions as actions, selectSelmoStaff, selmoMyStaffFeature } from './selmo-my-staff.state';

test('a tab shows its own people only, each of them once', () => {
  TestBed.configureTestingModule({ providers: [provideStore(), provideState(selmoMyStaffFeature)] });
  const store = TestBed.inject(Store);
  const load = (status: SelmoAttendanceStatus, index = 0) =>
    store.dispatch(actions.loadEmployees({ payload: { status, index, max: 2 } }));
  const answer = (status: SelmoAttendanceStatus, index: number, ...names: string[]) => {
    const employees = names.map((name) => ({ id: name, name, fullname: name, homeTeam: '' }));
    store.dispatch(actions.loadEmployeesSuccess({ payload: { status, index, max: 2, employees } }));
    return store
      .selectSignal(selectSelmoStaff)()
      .map(({ name }) => name);
  };
  load('absent');
  load('present');
  expect(answer('absent', 0, 'Ann')).toEqual([]);
  expect(answer('present', 0, 'Ben', 'Cleo')).toEqual(['Ben', 'Cleo']);
  load('present', 2);
  expect(answer('present', 2, 'Dan')).toEqual(['Ben', 'Cleo', 'Dan']);
  load('present');
  expect(answer('present', 0, 'Ben', 'Cleo')).toEqual(['Ben', 'Cleo']);
});
