import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Action, Store, combineReducers, provideStore } from '@ngrx/store';
import { beforeEach, expect, test, vi } from 'vitest';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { provideKeysAsTexts } from '../../../../core/text/text.fixtures';
import { TIME_FEATURE } from '../../../shared/time.state';
import { availabilityActions as actions } from '../availability.actions';
import { Availability } from '../availability.records';
import { scheduleValueActions } from '../schedule-values';
import { wfmScheduleReducer } from '../schedule.reducer';
import { AvailabilityModals } from './availability-modals.service';
import { WfmAvailabilityUpsertDateRangeModal } from './date-range.modal';
import { AuthDataService } from '../../../../core/session/session';
import { FakeSession } from '../../../../core/session/session.fixtures';
import { WfmAvailabilityEffects } from '../availability.effects';
import { WfmAvailabilityService } from '../schedule-clients';
import { NEVER, Observable, Subject } from 'rxjs';
import { HttpErrorResponse } from '@angular/common/http';

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen
const editTimeWindow = vi.fn();
const save = vi.fn<() => Observable<unknown>>();
// The reset also drops answers queued by an earlier test. Since `save` then returns nothing, it
// gets `NEVER` again: an observable that stays open, so a save without an answer of its own
// remains pending.
beforeEach(() => {
  vi.resetAllMocks();
  save.mockReturnValue(NEVER);
});

const window = (start: string, end: string, preferred = true) => ({
  startTime: `2024-03-18T${start}:00`,
  endTime: `2024-03-18T${end}:00`,
  preferred,
});
/**
 * Days count from 1, a Sunday: 2 is Monday with one window, 3 is Tuesday with two. The other days
 * are left out on purpose for the rows, which must still show them.
 */
const usual: Availability = {
  id: 'usual',
  name: 'Usual week',
  validFrom: '2024-03-01' as CalendarDay,
  validTo: null,
  days: [
    { week: 1, dayOfTheWeek: 2, details: [window('07:00', '15:00')] },
    { week: 1, dayOfTheWeek: 3, details: [window('07:00', '11:00'), window('13:00', '17:00')] },
  ],
};

async function open(id?: string) {
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      provideStore({ [TIME_FEATURE]: combineReducers({ wfm: combineReducers({ schedule: wfmScheduleReducer }) }) }),
      provideEffects(WfmAvailabilityEffects),
      { provide: ModalController, useValue: {} },
      { provide: AuthDataService, useValue: new FakeSession() },
      { provide: WfmAvailabilityService, useValue: { updateAvailability: save, createAvailability: save } },
      { provide: AvailabilityModals, useValue: { editTimeWindow } },
    ],
  });
  const store = TestBed.inject(Store);
  const load = (value: readonly Availability[]) =>
    store.dispatch(scheduleValueActions.loadSuccess({ payload: { topic: 'availabilities', owner: null, value } }));
  // The list is in the store before the component is created, so a form opened with 'usual' finds
  // its values.
  store.dispatch(actions.loadAvailabilities());
  load([usual]);
  const fixture = TestBed.createComponent(WfmAvailabilityUpsertDateRangeModal);
  if (id) fixture.componentRef.setInput('id', id);
  // as it stands in the app
  const modal = Object.assign(document.createElement('ion-modal'), { dismiss: vi.fn() });
  // A form has to be connected to the document, or `requestSubmit` does nothing. The modal
  // controller given above is an empty object, so closing shows at the `dismiss` of this element.
  document.body.append(modal);
  modal.append(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  const sent: Action[] = [];
  // Bound before the spy is installed; calling `store.dispatch` inside the spy would call the spy
  // again without end. `load` looks the method up at each call, so a list loaded later is recorded
  // in `sent`, too.
  const dispatch = store.dispatch.bind(store) as (action: Action) => void;
  vi.spyOn(store, 'dispatch').mockImplementation(((action: Action) => {
    sent.push(action);
    dispatch(action);
  }) as never);
  const rows = () =>
    [...modal.querySelectorAll('[data-automation=availability-day]')].map((row) =>
      [...row.querySelectorAll('[rowLine]')].map((line) => line.textContent.trim()).join(' | '),
    );
  return { fixture, modal, store, load, sent, rows, form: fixture.componentInstance['form'] };
}
/**
 * Fires the submit event, which the component listens to; the element's plain `submit()` would
 * skip it.
 */
const submit = (modal: HTMLElement) => modal.querySelector('form')?.requestSubmit();

test('a day tells its time, how many more there are, or that the employee can’t work', async () => {
  const { rows } = await open('usual');
  expect(rows().slice(0, 3)).toEqual([
    'wfm.sched.page.availability.unavailable',
    '7:00 am - 3:00 pm | wfm.sched.page.availability.preferred',
    '7:00 am - 11:00 am, wfm.sched.mobile.page.availability.moreTimeWindows',
  ]);
});

test('what was typed outlives a newer list and a failed save, which is sent again; then the form closes', async () => {
  const { fixture, modal, load, sent, rows, form } = await open('usual');
  // One answer for each attempt: the first save gets `answers[0]`, the one sent again gets
  // `answers[1]`.
  const answers = [new Subject(), new Subject()] as const;
  for (const answer of answers) save.mockReturnValueOnce(answer);
  form.controls.description.setValue('School days');
  form.controls.description.markAsDirty();
  // An empty answer deletes the window. Row 1 is Monday, whose single window goes, so the day
  // reads as unavailable.
  editTimeWindow.mockResolvedValue({});
  modal.querySelectorAll<HTMLElement>('[data-automation=availability-day]')[1].click();
  await fixture.whenStable();
  load([{ ...usual, name: 'Renamed elsewhere' }]);
  await fixture.whenStable();
  expect([form.value.description, rows()[1]]).toEqual(['School days', 'wfm.sched.page.availability.unavailable']);

  // The second submit comes while the first save is still pending and must not send another
  // action.
  submit(modal);
  submit(modal);
  const availabilityRequest = { name: 'School days', validFrom: '2024-03-01', validTo: null };
  expect(sent.filter(({ type }) => type === actions.wfmUpdateAvailability.type)).toEqual([
    expect.objectContaining({
      payload: { id: 'usual', availabilityRequest: expect.objectContaining(availabilityRequest) },
    }),
  ]);
  answers[0].error(new HttpErrorResponse({ status: 500 }));
  expect(modal.dismiss).not.toHaveBeenCalled();
  await fixture.whenStable();
  submit(modal);
  answers[1].next({});
  expect(modal.dismiss).toHaveBeenCalledOnce();
});

test('an end before the start is said at both dates, and at neither once one of them is right', async () => {
  const { fixture, modal, sent, form } = await open();
  const messages = () => modal.querySelectorAll('orvo-assistive-message').length;
  form.patchValue({ startDate: '2024-05-02' as CalendarDay, endDate: '2024-05-01' as CalendarDay, description: 'May' });
  await fixture.whenStable();
  expect(messages()).toBe(2);
  submit(modal);
  expect(sent).toEqual([]);
  // A range of a single day is valid. Changing the end date alone has to clear the message at the
  // start date as well.
  form.controls.endDate.setValue('2024-05-02' as CalendarDay);
  await fixture.whenStable();
  expect(messages()).toBe(0);
  submit(modal);
  expect(sent).toHaveLength(1);
});
