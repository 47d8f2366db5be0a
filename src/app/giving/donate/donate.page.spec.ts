import { ApplicationRef, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Action, Store, combineReducers, provideStore } from '@ngrx/store';
import { BehaviorSubject, Subject, firstValueFrom, of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { Outcome } from '../../core/changes/change';
import { Changes } from '../../core/changes/changes.service';
import { AlertsService } from '../../core/overlays/alerts.service';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { SelectorConfig } from '../../ui-kit/selector/selector.model';
import { SelectorService } from '../../ui-kit/selector/selector.service';
import { GivingAccessService } from '../giving-access.service';
import { AddNewDonation, EditScheduledDonation, StopDonation, givingActions } from '../giving.actions';
import { campaignDetail, day, scheduledDonation } from '../giving.fixtures';
import { GIVING_FEATURE, GIVING_REDUCERS } from '../giving.state';
import { DonateModalComponent } from './donate-modal.component';
import { EditDonationModalComponent } from './edit-donation-modal.component';

const campaign = campaignDetail({
  presetAmounts: [25, 50, 12.5],
  maxAmount: 500,
  companies: [
    { companyId: 'NORTH', name: 'North', possibleDeductionDates: [day('2027-01-08'), day('2027-01-22')] },
    { companyId: 'SOUTH', name: 'South', possibleDeductionDates: [day('2027-01-15')] },
  ],
});
const donation = scheduledDonation({ donationDate: day('2027-01-01') });

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

async function open<T>(
  modal: Type<T>,
  inputs: Readonly<Record<string, unknown>>,
  answer: Action = givingActions.loadCampaignDetailSuccess({ payload: campaign }),
) {
  const employeeId$ = new BehaviorSubject('E7');
  const ask = vi.fn().mockResolvedValue(true);
  const outcome = new Subject<Outcome>();
  const dispatch = vi.fn((_: Action) => outcome);
  let choice = 0;
  const show = async (config: SelectorConfig) =>
    void config.onApply?.([(await firstValueFrom(config.optionsSource.items()))[choice]]);
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideStore({ [GIVING_FEATURE]: combineReducers(GIVING_REDUCERS) }),
      { provide: AlertsService, useValue: { ask } },
      { provide: Changes, useValue: { dispatch } },
      { provide: SelectorService, useValue: { show } },
      {
        provide: GivingAccessService,
        useValue: {
          canEditGiving: () => of(true),
          getCurrentEmployeeId: () => employeeId$,
          getUserPreferences: () => of({ language: 'en-US' }),
        },
      },
    ],
  });
  const store = TestBed.inject(Store);
  const fixture = TestBed.createComponent(modal);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  store.dispatch(answer);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const tap = async (text: string) => {
    [...page.querySelectorAll<HTMLElement>('orvo-chip, ion-button')]
      .find((one) => one.textContent.includes(text))!
      .click();
    await fixture.whenStable();
  };
  const choose = async (field: string, index: number) => {
    choice = index;
    page.querySelector<HTMLElement>(`pxa-select[formcontrolname=${field}] button`)!.click();
    await fixture.whenStable();
  };
  const type = async (amount: string) => {
    const field = page.querySelector<HTMLInputElement>('pxa-currency-input input')!;
    field.dispatchEvent(new Event('focus'));
    field.value = amount;
    field.dispatchEvent(new Event('input', { bubbles: true }));
    field.dispatchEvent(new Event('blur'));
    await fixture.whenStable();
  };
  const submit = async () => {
    page.querySelector('form')!.dispatchEvent(new Event('submit'));
    await fixture.whenStable();
  };
  const tapSubmit = async () => {
    page.querySelector<HTMLElement>('[data-automation=form-submit]')!.click();
    await fixture.whenStable();
  };
  const sent = (type: string) => dispatch.mock.calls.map(([action]) => action).filter((action) => action.type === type);
  const end = async (kind: 'refused' | 'saved') => {
    outcome.next(kind === 'refused' ? { kind, error: null } : { kind, answer: null });
    await fixture.whenStable();
  };
  return { page, tap, choose, type, submit, tapSubmit, sent, end, ask, employeeId$ };
}

test('two taps donate once; after a refusal the form can be sent again', async () => {
  const modal = await open(DonateModalComponent, { campaignId: 'WELLS' });
  await modal.tapSubmit();
  expect(modal.sent(AddNewDonation.type)).toEqual([]);
  expect(document.activeElement?.localName).toBe('pxa-preset-amount-input');
  await modal.tap('$12.50');
  await modal.choose('companyId', 1);
  await modal.submit();
  await modal.submit();
  const payload = {
    campaignId: 'WELLS',
    amount: 12.5,
    companyId: 'SOUTH',
    deductionStartDate: day('2027-01-15'),
    isRecurring: false,
  };
  expect(modal.sent(AddNewDonation.type)).toEqual([AddNewDonation({ payload })]);
  await modal.end('refused');
  await modal.submit();
  expect(modal.sent(AddNewDonation.type)).toHaveLength(2);
});

test('a pay date that was chosen comes back with its company', async () => {
  const modal = await open(DonateModalComponent, { campaignId: 'WELLS' });
  await modal.tap('$12.50');
  await modal.choose('deductionStartDate', 1);
  for (const company of [1, 0]) await modal.choose('companyId', company);
  await modal.submit();
  expect(modal.sent(AddNewDonation.type)).toMatchObject([{ payload: { deductionStartDate: day('2027-01-22') } }]);
});

test('an amount of one’s own keeps to the limits', async () => {
  const modal = await open(DonateModalComponent, { campaignId: 'WELLS' });
  await modal.tap('pellix.Other');
  for (const amount of ['0', '-5', '500.01', '']) {
    await modal.type(amount);
    await modal.submit();
  }
  expect(modal.sent(AddNewDonation.type)).toEqual([]);
  await modal.type('500');
  await modal.submit();
  expect(modal.sent(AddNewDonation.type)).toMatchObject([{ payload: { amount: 500, companyId: 'NORTH' } }]);
});

test('an edit keeps the donation’s own date; it waits for the employee, and goes once', async () => {
  const modal = await open(EditDonationModalComponent, { donation, employeeId: 'E7', year: '2027' });
  modal.employeeId$.next('');
  await modal.type('60');
  await modal.submit();
  await modal.submit();
  expect(modal.sent(EditScheduledDonation.type)).toEqual([]);
  modal.employeeId$.next('E7');
  const payload = {
    donationId: 'D1',
    campaignId: 'WELLS',
    employeeId: 'E7',
    amount: 60,
    companyId: 'NORTH',
    deductionStartDate: day('2027-01-01'),
  };
  expect(modal.sent(EditScheduledDonation.type)).toEqual([EditScheduledDonation({ payload })]);
});

test.each([
  ['', undefined],
  [
    ', also when its campaign is gone',
    givingActions.loadCampaignDetailFail({ payload: { campaignId: 'WELLS', error: { status: 404 } } }),
  ],
])('a donation is stopped in the year of its own day, and only by who is sure%s', async (_, answer) => {
  const modal = await open(EditDonationModalComponent, { donation, employeeId: 'E7', year: '2027' }, answer);
  modal.ask.mockResolvedValueOnce(false);
  await modal.tap('mobile.giving.stopDonation');
  expect(modal.sent(StopDonation.type)).toEqual([]);
  await modal.tap('mobile.giving.stopDonation');
  const payload = { eeId: 'E7', campaignId: 'WELLS', donationId: 'D1', year: '2027' };
  expect(modal.sent(StopDonation.type)).toEqual([StopDonation({ payload })]);
});

test.each([
  ['has begun', '2027-01-08', true],
  ['is still to begin, after another one that was stopped', '2027-01-22', false],
])(
  'the date of a recurring donation is fixed only once it has begun: one that %s',
  async (_, donationDate, isFixed) => {
    const recurring = scheduledDonation({ donationDate: day(donationDate), isRecurring: true });
    const place = { employeeId: 'E7', year: '2027' };
    const modal = await open(EditDonationModalComponent, { donation: recurring, ...place });
    const taken = scheduledDonation({ donationId: 'D0', donationDate: day('2027-01-01'), isRecurring: true });
    const detail = { scheduled: [recurring], processing: [taken], processed: [], total: { year: '2027', total: 0 } };
    const payload = { ...place, campaignId: recurring.campaignId, detail };
    TestBed.inject(Store).dispatch(givingActions.loadCampaignDonationDetailSuccess({ payload }));
    await TestBed.inject(ApplicationRef).whenStable();
    expect(modal.page.querySelector<HTMLButtonElement>('[formcontrolname=deductionStartDate] button')!.disabled).toBe(
      isFixed,
    );
  },
);
