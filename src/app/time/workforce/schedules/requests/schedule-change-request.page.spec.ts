import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Action, Store, combineReducers, provideStore } from '@ngrx/store';
import { expect, test, vi } from 'vitest';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { provideKeysAsTexts } from '../../../../core/text/text.fixtures';
import { TIME_FEATURE } from '../../../shared/time.state';
import { getCurrentSchedPersona } from '../../shared/personas.state';
import { scheduleValueActions } from '../schedule-values';
import { employeeScheduleActions } from '../schedule.actions';
import { ScheduleDayPart, ScheduleTeam } from '../schedule.records';
import { wfmScheduleReducer } from '../schedule.reducer';
import { shiftRequestActions as actions } from '../shift-request.actions';
import { WfmScheduleChangeRequestModal } from './schedule-change-request.modal';
import { AuthDataService } from '../../../../core/session/session';
import { FakeSession } from '../../../../core/session/session.fixtures';

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

const shift = (id: string) =>
  ({ id, startTime: '2999-03-18T12:00:00.000Z', endTime: '2999-03-18T20:00:00.000Z', lmMap: {} }) as ScheduleDayPart;
const week = (...parts: ScheduleDayPart[]) => ({ personaSchedule: { days: [{ parts }] } }) as never;
const [tom, eva] = [
  { id: 'tom', preferredName: 'Tom' },
  { id: 'eva', preferredName: 'Eva' },
];

test('what was chosen for one request never goes out with another', async () => {
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      provideStore({ [TIME_FEATURE]: combineReducers({ wfm: combineReducers({ schedule: wfmScheduleReducer }) }) }),
      provideEffects(),
      { provide: ModalController, useValue: {} },
      { provide: AuthDataService, useValue: new FakeSession() },
    ],
  });
  getCurrentSchedPersona.setResult({ id: 'me' });
  const store = TestBed.inject(Store);
  const value = [{ id: 'dock', timezone: 'America/New_York' } as ScheduleTeam];
  const range = { from: Date.parse('2999-03-18'), to: Date.parse('2999-03-24') };
  store.dispatch(employeeScheduleActions.loadEmployeeScheduleTeams({ payload: { personaIds: ['me'], ...range } }));
  store.dispatch(scheduleValueActions.loadSuccess({ payload: { topic: 'employeeTeams', owner: null, value } }));
  store.dispatch(employeeScheduleActions.setEmployeeScheduleCurrentTeam({ payload: { teamId: 'dock' } }));
  store.dispatch(employeeScheduleActions.setEmployeeScheduleDateRange({ payload: range }));
  const dispatch = vi.spyOn(store, 'dispatch');
  const sent = (type: string) =>
    dispatch.mock.calls.map(([action]) => action as unknown as Action).filter((a) => a.type === type);

  const fixture = TestBed.createComponent(WfmScheduleChangeRequestModal);
  const page = fixture.nativeElement as HTMLElement;
  const { controls } = fixture.componentInstance['form'];
  const fields = controls.coworker.controls;
  const settle = () => fixture.whenStable();
  const submit = async () => {
    page.querySelector('form')?.requestSubmit();
    await settle();
    return sent(actions.createShiftRequest.type);
  };
  await settle();
  store.dispatch(actions.loadShiftSwapMyScheduleSuccess({ payload: week(shift('mine'), shift('later')) }));
  await settle();

  controls.myShift.setValue(shift('mine'));
  controls.changeType.setValue('SWAP');
  await settle();
  store.dispatch(actions.loadScheduleShiftMatchPersonasSuccess({ payload: { matchPersonas: [tom, eva] } }));
  fields.requestEmployee.setValue(tom);
  await settle();
  store.dispatch(actions.loadShiftSwapSelectedEmployeeScheduleSuccess({ payload: week(shift('his')) }));
  fields.selectedEmployeeShift.setValue(shift('his'));
  // another coworker has other shifts
  fields.requestEmployee.setValue(eva);
  await settle();
  expect(fields.selectedEmployeeShift.value).toBeNull();
  expect(await submit()).toEqual([]);

  // somebody else could take the later shift
  controls.myShift.setValue(shift('later'));
  await settle();
  expect(fields.requestEmployee.value).toBeNull();
  expect(sent(actions.loadScheduleShiftMatchPersonas.type)).toHaveLength(2);

  controls.changeType.setValue('GIVE_TO_UNASSIGNED');
  await settle();
  expect(await submit()).toEqual([
    actions.createShiftRequest({
      payload: {
        requestType: 'GIVE_TO_UNASSIGNED',
        requestBody: {
          changes: [{ scheduleDayPartId: 'later', fromId: 'me', toId: null }],
          scheduleTeam: { id: 'dock' },
          comment: '',
        },
      },
    }),
  ]);
});
