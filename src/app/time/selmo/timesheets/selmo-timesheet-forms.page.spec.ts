/*
 * Fills in the forms for clocks, elapsed times, work details, absences and comments, and checks
 * what each would send. `open` creates a form for the shared day and hands back `enter` and
 * `submit`; a replaced `Changes` service collects the dispatched actions in `sent`, from which
 * `submit` takes the first payload. An undefined payload therefore means that the form held the
 * entry back. Two tests reset the test bed: one counts the pickers in the real templates, the
 * other lets a comment run through the effects to a mocked HTTP backend.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormGroup } from '@angular/forms';
import { By } from '@angular/platform-browser';
import { provideEffects } from '@ngrx/effects';
import { Action, Store, provideState, provideStore } from '@ngrx/store';
import { of } from 'rxjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { Changes } from '../../../core/changes/changes.service';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { ModalController } from '../../../core/overlays/modal-controller';
import { AuthDataService } from '../../../core/session/session';
import { FakeSession } from '../../../core/session/session.fixtures';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { TIME_FEATURE } from '../../shared/time.state';
import { SelmoApiActions } from '../context/selmo-context.state';
import { SelmoForm } from '../foundation/selmo-records';
import { selmoReducer } from '../selmo.fixtures';
import { SelmoClockFormComponent } from './selmo-clock-form.component';
import { SelmoCommentFormComponent, SelmoWorkSummaryCommentModal } from './selmo-comment-modals';
import { SelmoElapsedTimeFormComponent } from './selmo-elapsed-time-form.component';
import { SelmoLtaDetailComponent } from './selmo-lta-detail.component';
import { elementOf } from './selmo-timesheet-rights';
import { SelmoLookupActions } from './selmo-timesheet-lookups.state';
import { SelmoWorkSummary } from './selmo-timesheet.model';
import { SelmoTimesheetsEffects } from './selmo-timesheets.effects';
import { SelmoTimesheetActions as actions } from './selmo-timesheets.state';
import { SelmoWorkDetailFormComponent } from './selmo-work-detail-form.component';

const type = (id: number, name: string) => ({ id, name, locName: name });
const clock = { index: 0, type: type(1, 'ON'), time: '2024-03-11T08:00:00.000Z', data: null };
/**
 * The day of the entries is 11 March, while `at` gives times on 18 March. That gap is deliberate
 * test data: an expected result on the 11th or 12th shows that the date comes from this day and
 * not from the picker.
 */
const workSummary = {
  id: 1,
  empId: '7',
  workDate: '2024-03-11T00:00:00.000Z',
} as unknown as SelmoWorkSummary;
const transactionTypes = [type(1, 'ON'), type(2, 'OFF'), type(3, 'JOB')];
/** As a picker in a place five hours behind Greenwich hands it over. */
const at = (time: string) => `2024-03-18T${time}:00-05:00`;
/**
 * Counterpart of `at`: the clock time as picked, read as UTC. `at('22:00')` carries the offset
 * -05:00, yet the expected value is 22:00Z, so the forms keep the hour the user saw and drop the
 * offset. Without the `Z`, `Date.parse` would read the text in the zone of the machine that runs
 * the tests.
 */
const utc = (text: string) => Date.parse(`${text}Z`);

const FORMS = [
  SelmoClockFormComponent,
  SelmoElapsedTimeFormComponent,
  SelmoLtaDetailComponent,
  SelmoWorkDetailFormComponent,
];

// An `EventTarget` is the base so that code adding a change listener to the result finds the
// methods for it.
vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

const REFUSED = { kind: 'refused', error: null };
let sent: Action[];
beforeEach(() => {
  // The replacement for `Changes` notes the action and then, through the comma expression, returns
  // an observable that answers at once.
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      provideStore(),
      provideState(TIME_FEATURE, { selmo: selmoReducer }),
      // refused: the form stays, and can be sent again
      { provide: Changes, useValue: { dispatch: (action: Action) => (sent.push(action), of(REFUSED)) } },
    ],
  });
  // what they decide, not how their fields look
  for (const form of FORMS) TestBed.overrideComponent(form, { set: { template: '', imports: [] } });
  // This first `inject` instantiates the test module, after which the test bed refuses overrides.
  // The providers and emptied templates therefore have to be set before it.
  const store = TestBed.inject(Store);
  // Each of the four fields yields three pairs, one per kind of entry, and `flatMap` joins them
  // into the twelve rights that `fromEntries` needs.
  const accessibleElements = Object.fromEntries(
    ['startTime', 'endTime', 'hours', 'timeCode'].flatMap((field) => [
      [elementOf('WorkDetails', field), true],
      [elementOf('Premiums', field), true],
      [elementOf('ElapsedDetails', field), true],
    ]),
  );
  const payload = { formName: SelmoForm.TIMESHEET, accessibleElements };
  store.dispatch(SelmoApiActions.loadAccessibleElementsSuccess({ payload }));
  store.dispatch(SelmoLookupActions.loadSelmoTransactionTypesSuccess({ payload: { transactionTypes } }));
  // Gives `sent` its first array, new for each test, so nothing recorded in one test shows up in
  // the next.
  sent = [];
});

/**
 * `inputs` is spread last, so a test can replace even the shared `workSummary`. The inputs are set
 * before the wait, so the form has settled with them by the time a test gets hold of it.
 */
async function open(component: Type<unknown>, inputs: object = {}) {
  const fixture = TestBed.createComponent(component);
  for (const [name, value] of Object.entries({ workSummary, ...inputs })) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const { form, submitRequest } = fixture.componentInstance as { form: FormGroup; submitRequest: () => void };
  // Forgets earlier actions first, so the result belongs to this attempt alone. `submitRequest`
  // was taken off the instance by destructuring and needs `call` to get its `this` back.
  const submit = () => {
    sent = [];
    submitRequest.call(fixture.componentInstance);
    return (sent[0] as { payload?: unknown } | undefined)?.payload;
  };
  // `setValue` also emits the value change, which is how fields that depend on this one follow. A
  // name without a control is passed over silently.
  const enter = (name: string, value: unknown) => form.get(name)?.setValue(value);
  return { form, submit, enter, instance: fixture.componentInstance };
}

test('the duration follows the times, and the end the duration, over midnight and past a day', async () => {
  const { form, submit, enter } = await open(SelmoWorkDetailFormComponent, { mode: 'WorkDetails' });
  enter('startTime', at('22:00'));
  enter('endTime', at('02:00'));
  expect(form.value).toMatchObject({ hours: 4, minutes: 0 });
  // 02:00 is earlier than 22:00, so the end falls on the next day: two hours before midnight and
  // two after make 240 minutes.
  const period = { startTime: utc('2024-03-11T22:00'), endTime: utc('2024-03-12T02:00') };
  expect(submit()).toMatchObject({ detail: { workSummaryId: 1, workType: 'D', minutes: 240, ...period } });

  enter('startTime', at('08:00'));
  enter('hours', 26);
  enter('minutes', 0);
  enter('endTime', at('10:00'));
  // From 08:00, 26 hours lead to 10:00 on the following day. Entering that same 10:00 as the end
  // mustn't shorten the line to the two hours between the bare clock times; 26 × 60 gives the 1560
  // minutes below.
  expect(form.value).toMatchObject({ hours: 26 });
  expect(submit()).toMatchObject({ detail: { minutes: 1560, endTime: utc('2024-03-12T10:00') } });
  enter('hours', 37);
  // 26 hours were sent and 37 aren't, so the longest duration allowed lies somewhere between.
  expect(submit()).toBeUndefined();
});

test('a line that began after midnight stays on its day; its times are its own until they are touched', async () => {
  // Two hours lie between the times but only 90 minutes count. The difference lets the test see
  // whether the form recalculated the duration or kept the stored one.
  const detail = {
    id: 9,
    workSummaryId: 1,
    startTime: '2024-03-12T01:00:00.000Z',
    endTime: '2024-03-12T03:00:00.000Z',
    // with a break
    minutes: 90,
  };
  const { submit, enter } = await open(SelmoWorkDetailFormComponent, { mode: 'WorkDetails', detail });
  enter('job', 'J41');
  const period = { startTime: utc('2024-03-12T01:00'), endTime: utc('2024-03-12T03:00') };
  expect(submit()).toMatchObject({ before: detail, detail: { job: 'J41', minutes: 90, ...period } });
  // The line began on the 12th, one day after its work day, and a start of 01:15 has to stay there
  // instead of moving to the 11th.
  enter('startTime', '2024-03-12T01:15:00.000Z');
  expect(submit()).toMatchObject({ detail: { ...period, startTime: utc('2024-03-12T01:15') } });
  // tried and taken back
  enter('startTime', '2024-03-12T01:00:00+00:00');
  // The start is the same instant again, only written with `+00:00`. The stored 90 minutes must
  // come back, not the 120 that the times would give.
  expect(submit()).toMatchObject({ detail: { minutes: 90, ...period } });
  // Going from 1 hour to 2 and back, with the 30 minutes left alone, restores both the 90 minutes
  // and the original end.
  enter('hours', 2);
  enter('hours', 1);
  expect(submit()).toMatchObject({ detail: { minutes: 90, ...period } });
  enter('startTime', '2024-03-12T23:00:00.000Z');
  // 23:00 on the 12th would lie after the end at 03:00, so the start goes to the evening of the
  // 11th although the picker named the 12th.
  expect(submit()).toMatchObject({ detail: { ...period, startTime: utc('2024-03-11T23:00') } });
});

test('an absence that was entered without times can be changed without them', async () => {
  const detail = { id: 9, workSummaryId: 1, minutes: 480 };
  const { submit, enter } = await open(SelmoWorkDetailFormComponent, { mode: 'WorkDetails', detail });
  enter('timeCode', 'SICK');
  expect(submit()).toMatchObject({ detail: { timecode: 'SICK', minutes: 480 } });
  enter('startTime', at('08:00'));
  // No times at all was fine above, but a start without an end is held back.
  expect(submit()).toBeUndefined();
});

test('a premium has a quantity and no times', async () => {
  const { submit, enter } = await open(SelmoWorkDetailFormComponent, { mode: 'Premiums' });
  // 120 hours become 7200 minutes. The limit that stops 37 hours for work details doesn't apply to
  // this mode.
  enter('hours', 120);
  const payload = submit() as { detail: object };
  expect(payload.detail).toMatchObject({ workType: 'P', minutes: 7200, rate: null, job: null });
  // Checks the keys themselves, because the time has to be absent from the payload and not just
  // null.
  expect(Object.keys(payload.detail)).not.toContain('startTime');
});

test('an elapsed time lasts, and goes with what it was before', async () => {
  const { form, submit, enter } = await open(SelmoElapsedTimeFormComponent);
  enter('timeCode', 'REG');
  // The array is evaluated from left to right, so the errors are read after the attempt to submit.
  // A missing duration is reported on the minutes field.
  expect([submit(), form.get('durationMinutes')?.errors]).toEqual([undefined, { invalidDuration: true }]);
  enter('durationHours', 1);
  enter('durationMinutes', 75);
  // 1 hour and 75 minutes is refused rather than carried over into 2:15. With 15 in the minutes
  // field the same hour gives 60 + 15 = 75 minutes in total.
  expect(submit()).toBeUndefined();
  enter('durationMinutes', 15);
  expect(submit()).toMatchObject({
    workSummaryId: 1,
    before: null,
    after: { ovrId: null, minutes: 75, timecode: 'REG', job: null },
  });
  const elapsedTime = { ovrId: 'E1', minutes: 30, timecode: type(1, 'REG') };
  // Passing an existing record turns adding into editing: `before` is that whole record instead of
  // null, and its `ovrId` is carried into `after`.
  const editing = await open(SelmoElapsedTimeFormComponent, { elapsedTime });
  editing.enter('durationMinutes', 45);
  expect(editing.submit()).toMatchObject({ before: elapsedTime, after: { ovrId: 'E1', minutes: 45 } });
});

test('a clock goes alone, with what it was before', async () => {
  const adding = await open(SelmoClockFormComponent);
  adding.enter('time', '2024-03-18T16:30:00+00:00');
  // The type has to be in the form before `takeType` runs. The test makes that call itself because
  // the emptied template can't.
  const choose = (name: string) => {
    adding.enter('type', name);
    (adding.instance as { takeType: () => void }).takeType();
  };
  choose('JOB');
  // it must say which
  expect(adding.submit()).toBeUndefined();
  adding.enter('data', 'J01');
  choose('OFF');
  // Choosing OFF drops the J01 entered for JOB, so `data` is null again. The date is that of the
  // work day, not the 18th from the picker, and `toEqual` allows no further fields.
  const off = { type: type(2, 'OFF'), time: '2024-03-11T16:30:00Z', data: null, location: null, extData: null };
  expect(adding.submit()).toEqual({ workSummaryId: 1, before: null, after: off });

  const editing = await open(SelmoClockFormComponent, { clock });
  editing.enter('time', '2024-03-11T08:15:00+00:00');
  expect(editing.submit()).toMatchObject({ before: clock, after: { time: '2024-03-11T08:15:00Z' } });
});

test.each([
  ['JOB', 'J01'],
  // no list tells what it can be
  ['TRANSFER', 'T7'],
  ['TRANSFER', null],
])('a clock of type %s that says %s still does when its type was looked at, or tried', async (name, data) => {
  // The 37 seconds are there to show that a time nobody touched is sent back to the second.
  const booked = { ...clock, type: type(3, name), time: '2024-03-11T08:00:37.000Z', data };
  const { enter, submit, instance } = await open(SelmoClockFormComponent, { clock: booked });
  const after = { time: '2024-03-11T08:00:37Z', data };
  // The first round picks the type the clock already has, the second goes to ON and back. Both run
  // on one form, which works because the refused answer leaves it open, and both must end with the
  // original `data`.
  for (const chosen of [[name], ['ON', name]]) {
    for (const one of chosen) {
      enter('type', one);
      (instance as { takeType: () => void }).takeType();
    }
    expect(submit()).toMatchObject({ after });
  }
});

test.each([
  ['a clock', SelmoClockFormComponent, 2],
  ['an absence', SelmoLtaDetailComponent, 2],
])('the form for %s shows its times, also where the user’s clock isn’t known', async (_, component, times) => {
  // The reset also undoes the template overrides from the setup, so the real pickers are rendered
  // here and can be counted.
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      provideStore(),
      provideState(TIME_FEATURE, { selmo: selmoReducer }),
      { provide: AuthDataService, useClass: FakeSession },
      { provide: ModalController, useValue: {} },
    ],
  });
  const fixture = TestBed.createComponent<object>(component);
  fixture.componentRef.setInput('workSummary', workSummary);
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).querySelectorAll('pxa-datetime-picker')).toHaveLength(times);
});

test('a partial absence has both times or none, and not the same', async () => {
  const { submit, enter } = await open(SelmoLtaDetailComponent);
  enter('timeCode', 'SICK');
  // Without times the absence still goes out, with both of them null.
  expect(submit()).toEqual({
    partialAbsentDto: { workSummaryId: 1, timecodeName: 'SICK', startTime: null, endTime: null, comments: null },
  });
  enter('startTime', at('09:00'));
  expect(submit()).toBeUndefined();
  enter('endTime', at('09:00'));
  // Equal times are refused; they aren't read as a full day from 09:00 to 09:00.
  expect(submit()).toBeUndefined();
  enter('startTime', at('22:00'));
  enter('comments', 'At the "doctor"');
  // The times are acceptable by now, 22:00 to 09:00 the next day. What holds the form back is the
  // double quotes, since the same entry without them is sent below.
  expect(submit()).toBeUndefined();
  enter('comments', 'At the doctor');
  const span = { startTime: utc('2024-03-11T22:00'), endTime: utc('2024-03-12T09:00') };
  expect(submit()).toMatchObject({ partialAbsentDto: span });
  expect(sent.map(({ type: name }) => name)).toEqual([actions.setSelmoPartialAbsence.type]);
});

test('a comment that somebody else has changed is shown before it is replaced', async () => {
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideKeysAsTexts(),
      provideState(navigationFeature),
      provideState(TIME_FEATURE, { selmo: selmoReducer }),
      provideEffects(SelmoTimesheetsEffects),
      { provide: ModalController, useValue: {} },
    ],
  });
  const week = { empName: 'ANN', startDate: '2024-03-11' as CalendarDay, endDate: '2024-03-17' as CalendarDay };
  const timesheet = { ...week, id: '', workSummaries: [workSummary], totalMinsWorked: 0, statusLabel: '' };
  // The week has to be in the store before the modal opens. Its end, 17 March, is what the reload
  // is later recognised by.
  TestBed.inject(Store).dispatch(actions.loadSelmoEmployeeTimesheetSuccess({ payload: { week, timesheet } }));
  const fixture = TestBed.createComponent(SelmoWorkSummaryCommentModal);
  fixture.componentRef.setInput('workSummaryId', 1);
  fixture.componentRef.setInput('comment', 'Late');
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const { form } = fixture.debugElement.query(By.directive(SelmoCommentFormComponent)).componentInstance as {
    form: FormGroup;
  };
  form.setValue({ comment: 'Late train' });

  const server = TestBed.inject(HttpTestingController);
  /** Gives what is sent while the server holds "Very late", and the weeks that are loaded anew. */
  const submit = async () => {
    page.querySelector('form')?.dispatchEvent(new Event('submit'));
    // `match` also takes the requests it finds off the open list, so the second attempt doesn't
    // meet those of the first. If none was sent, `read` is undefined and nothing is answered.
    const [read] = server.match(({ url }) => url.endsWith('/work-summaries'));
    const day = { ...workSummary, comments: 'Very late' };
    read?.flush({ from: week.startDate, to: week.startDate, workSummaries: [day] });
    await fixture.whenStable();
    // A saved comment shows up as its request body. A reload has no body, so its `to` parameter
    // stands for it.
    return server
      .match(({ url }) => url.includes('/selmo/'))
      .map(({ request }): unknown => request.body ?? request.params.get('to'));
  };
  // The form started from "Late" but the server now holds "Very late", so the first attempt saves
  // nothing and loads the week again.
  expect(await submit()).toEqual(['2024-03-17T00:00:00']);
  expect(page.textContent).toContain('Very late');
  expect(form.value).toEqual({ comment: 'Late train' });
  // The user's own text was kept, and now that the other comment has been on view, the same submit
  // replaces it.
  expect(await submit()).toEqual([{ workSummaryId: 1, comments: 'Late train' }]);
});
