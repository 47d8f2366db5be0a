import { TestBed } from '@angular/core/testing';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { Action, ScannedActionsSubject, Store, combineReducers, provideState, provideStore } from '@ngrx/store';
import { beforeEach, expect, test } from 'vitest';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { ModalController } from '../../../core/overlays/modal-controller';
import { AuthDataService } from '../../../core/session/session';
import { FakeSession } from '../../../core/session/session.fixtures';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { TIME_FEATURE } from '../../shared/time.state';
import { TavroTimeOffRequestFormComponent } from './tavro-request-form';
import { TavroRequest, TavroRequestBody } from './tavro-time-off.model';
import * as timeOff from './tavro-time-off.state';

/** What it does with the amounts, not how its fields look. */
const template = `
  <form [formGroup]="form">
    <fieldset formGroupName="amounts">
      @for (day of workDays(); track day.id) { <input type="number" [formControlName]="day.id" /> }
    </fieldset>
  </form>`;

let sent: TavroRequestBody['requestDetails'][];
beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      provideStore(),
      provideState(TIME_FEATURE, combineReducers({ tavro: combineReducers({ timeOff: timeOff.tavroTimeOffReducer }) })),
      { provide: ModalController, useValue: {} },
      { provide: AuthDataService, useClass: FakeSession },
    ],
  });
  TestBed.overrideComponent(TavroTimeOffRequestFormComponent, { set: { template, imports: [ReactiveFormsModule] } });
  sent = [];
  TestBed.inject(ScannedActionsSubject).subscribe((action: Action) => {
    if (action.type !== timeOff.SubmitTavroTimeOffRequest.type) return;
    sent.push((action as ReturnType<typeof timeOff.SubmitTavroTimeOffRequest>).payload.body.requestDetails);
  });
});

/** The balance counts in days of eight hours. */
async function openForm(request?: Partial<TavroRequest>) {
  const store = TestBed.inject(Store);
  const ptoBalancePreference = { displayInDays: true, hoursInWorkDay: 8 };
  const balances = [{ payCodeId: '1', empId: 'T1', availableBalance: 80, ptoBalancePreference }];
  store.dispatch(timeOff.LoadTavroBalances());
  store.dispatch(timeOff.LoadTavroBalancesSuccess({ payload: { balances } }));
  const fixture = TestBed.createComponent(TavroTimeOffRequestFormComponent);
  fixture.componentRef.setInput(request ? 'requestId' : 'payCodeId', request ? 'R1' : '1');
  await fixture.whenStable();
  if (request) {
    const payload = { id: 'R1', request: { id: 'R1', payCodeId: 1, ...request } as TavroRequest };
    store.dispatch(timeOff.LoadTavroTimeOffRequestSuccess({ payload }));
    await fixture.whenStable();
  }
  const form = fixture.componentInstance as unknown as { form: FormGroup; submitRequest: () => void };
  const fields = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('input')];
  return {
    submit: () => form.submitRequest(),
    choose: (values: object) => {
      form.form.patchValue(values);
      return fixture.whenStable();
    },
    shown: () => fields().map(({ value }) => value),
    type: (...amounts: readonly number[]) =>
      amounts.forEach((amount, place) => {
        fields()[place].value = String(amount);
        fields()[place].dispatchEvent(new Event('input'));
      }),
  };
}

test('parts of days stay with their dates when the first day is another one', async () => {
  const { choose, type, shown, submit } = await openForm();
  await choose({ start: '2024-03-25', end: '2024-03-27', partialDay: true });
  type(0.25, 0.5, 0.75);
  await choose({ start: '2024-03-26' });
  expect(shown()).toEqual(['0.5', '0.75']);
  // a first day behind the last one was only a try
  await choose({ start: '2024-03-28' });
  await choose({ start: '2024-03-26' });
  expect(shown()).toEqual(['0.5', '0.75']);
  // the fields on the screen are those that are sent
  type(0.5, 1);
  submit();
  expect(sent).toEqual([
    [
      { date: '03/26/2024', requestedHours: 4 },
      { date: '03/27/2024', requestedHours: 8 },
    ],
  ]);
});

test('a part of a day goes along to another date, and no date holds several days', async () => {
  const { choose, type, shown, submit } = await openForm();
  await choose({ start: '2024-03-25', partialDay: true });
  type(0.25);
  await choose({ start: '2024-03-26' });
  expect(shown()).toEqual(['0.25']);
  type(5);
  submit();
  expect(sent).toEqual([]);
});

test.each([
  ['half a day, where the company’s own is shorter', [4]],
  ['hours that are no even part of a day', [7.75]],
  ['more than a day', [10]],
  ['a day between that was left out', [8, null, 8]],
  ['work at a weekend', [4, 4, 4, 4, 4, 4]],
])('a request that nobody changes keeps its hours: %s', async (_, hours) => {
  const settings = { cancelRequestAllowed: false, scheduleRequestHours: 4 };
  TestBed.inject(Store).dispatch(timeOff.LoadTavroCompanyScheduleSettings());
  TestBed.inject(Store).dispatch(timeOff.LoadTavroCompanyScheduleSettingsSuccess({ payload: settings }));
  const requestDetails = hours.flatMap((requestedHours, at) =>
    requestedHours === null ? [] : [{ date: `03/${25 + at}/2024`, requestedHours }],
  );
  const toDate = `2024-03-${24 + hours.length}` as CalendarDay;
  const { submit } = await openForm({ fromDate: '2024-03-25' as CalendarDay, toDate, requestDetails });
  submit();
  expect(sent).toEqual([requestDetails]);
});

test('another kind of time off, tried and taken back, leaves a request as it was, with all the kinds that it holds', async () => {
  const [vacation, sick] = ['Vacation', 'Sick leave'].map((description) => ({ description }));
  const requestDetails = [
    { date: '03/25/2024', requestedHours: 2, requestType: vacation },
    { date: '03/25/2024', requestedHours: 1, requestType: sick },
    { date: '03/27/2024', requestedHours: 4, requestType: sick },
  ];
  const days = { fromDate: '2024-03-25' as CalendarDay, toDate: '2024-03-27' as CalendarDay };
  const { choose, submit } = await openForm({ ...days, requestDetails });
  await choose({ payCode: '2' });
  await choose({ payCode: '1' });
  submit();
  expect(sent).toEqual([requestDetails]);
});
