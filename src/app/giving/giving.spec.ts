/*
 * Tests giving from its pipes to its store. The store tests run the real reducers and effects
 * against a gateway made for tests: they dispatch an action, pick the request by its method,
 * answer it, and then look at selectors, toasts or the props of a form. The last block hands three
 * changes to the shared `testChanges`, with what was loaded before and the addresses to be loaded
 * anew.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { TranslocoService } from '@jsverse/transloco';
import { Actions, provideEffects } from '@ngrx/effects';
import { Action, Store, provideState } from '@ngrx/store';
import { BehaviorSubject, of } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest';
import { AppNavigationReady } from '../core/app-state/app.actions';
import { provideSlices } from '../core/app-state/feature-slices';
import { CalendarDay } from '../core/dates/time-kinds';
import { ShowTranslatedToast } from '../core/errors/toast.actions';
import { gatewayForTests } from '../core/http/gateway.fixtures';
import { navigationFeature } from '../core/navigation/navigation.state';
import { OverlayOpener } from '../core/overlays/overlay-opener.service';
import { ShownTexts } from '../core/text/shown-texts';
import { sanitizeMarkup } from '../ui-kit/pipes/markup.pipes';
import { GivingAccessService, GivingUserPreferences } from './giving-access.service';
import { EDIT_DONATION_NOT_ALLOWED_ERROR_TYPE, GIVING_DESCRIPTION_SANITIZER_CONFIG } from './giving-formats';
import {
  AddNewDonation,
  EditScheduledDonation,
  PresentEditDonationForm,
  StopDonation,
  givingActions,
} from './giving.actions';
import { GivingEffects } from './giving.effects';
import { scheduledDonation } from './giving.fixtures';
import { CampaignDaysLeftPipe, CorePreferenceDatePipe } from './giving.pipes';
import { Campaign } from './giving.records';
import * as select from './giving.state';
import { testChanges } from '../core/changes/changes.fixtures';

// An empty class is enough, since the test of editing looks only at the props the form would get.
// Vitest lifts this call above the imports.
vi.mock('./donate/edit-donation-modal.component', () => ({ EditDonationModalComponent: class {} }));

describe('how long a campaign still runs', () => {
  // Only `Date` is faked, so timers and promises run as usual. The time names no zone and is
  // therefore ten in the morning of March 9 wherever the tests run.
  beforeEach(() => void vi.useFakeTimers({ now: new Date('2024-03-09T10:00:00'), toFake: ['Date'] }));
  afterEach(() => void vi.useRealTimers());

  // The last day itself counts. Seen from March 9, an end on March 9 leaves 1 day, whatever its
  // hour, and one on March 10 leaves 2. April 8 is 30 days ahead and so gives 31. An end on the
  // day before gives 0, which takes the wording with a number.
  test.each([
    [undefined, 'noEndDate'],
    ['2024-03-09', 'lastDay'],
    ['2024-03-09T23:59:00', 'lastDay'],
    // the clocks may be changed on the night between
    ['2024-03-10', 'numberOfDaysLeft 2'],
    ['2024-03-10T23:59:00', 'numberOfDaysLeft 2'],
    ['2024-04-08', 'numberOfDaysLeft 31'],
    ['2024-03-09T00:00:00.001', 'lastDay'],
    ['2024-03-08T00:00:01', 'numberOfDaysLeft 0'],
  ])('%s: %s', (end, expected) => {
    // Gives back the key without its prefix, followed by the number if there is one, as in
    // "numberOfDaysLeft 2". The trim takes away the space that is left where no number was passed.
    const translate = (key: string, { daysRemaining = '' } = {}) =>
      `${key.replace('mobile.giving.', '')} ${daysRemaining}`.trim();
    TestBed.configureTestingModule({ providers: [{ provide: ShownTexts, useValue: { translate } }] });
    // The pipe calls `inject` while its fields are set, which works only inside an injection
    // context.
    const pipe = TestBed.runInInjectionContext(() => new CampaignDaysLeftPipe());
    expect(pipe.transform(end)).toBe(expected);
  });
});

test('a date follows the user’s language and pattern at once, and is the same day everywhere', () => {
  // A `BehaviorSubject` has a value from the start, so the pipe's signal is filled as soon as the
  // pipe is built.
  const preferences = new BehaviorSubject<GivingUserPreferences>({ language: '' });
  TestBed.configureTestingModule({
    providers: [{ provide: GivingAccessService, useValue: { getUserPreferences: () => preferences } }],
  });
  const pipe = TestBed.runInInjectionContext(() => new CorePreferenceDatePipe());
  // One pipe goes through all three preferences, so a result kept from the one before would show.
  // The empty language falls back to American English, and a pattern, once there is one, decides
  // in place of the language.
  const shown = [{ language: '' }, { language: 'fr-CA' }, { language: 'fr-CA', dateFormat: 'dd.MM.yyyy' }].map(
    (one) => {
      preferences.next(one);
      // Half past eleven at night in UTC is already March 6 one zone further east. Both forms must
      // still give March 5.
      return [pipe.transform('2024-03-05T23:30:00Z'), pipe.transform('2024-03-05')];
    },
  );
  expect(shown).toEqual([
    ['Mar 5, 2024', 'Mar 5, 2024'],
    ['5 mars 2024', '5 mars 2024'],
    ['05.03.2024', '05.03.2024'],
  ]);
});

test('a description keeps its looks and links, and nothing that acts', () => {
  const markup =
    '<p style="color: red" id="a"><a href="https://a.example" rel="x" title="t" onclick="b()">c</a><img src="d.png" width="9"></p>';
  // Style, address, title and picture source stay; `id`, `rel`, `onclick` and `width` go.
  expect(sanitizeMarkup(markup, GIVING_DESCRIPTION_SANITIZER_CONFIG)).toBe(
    '<p style="color: red"><a href="https://a.example" title="t">c</a><img src="d.png"></p>',
  );
});

describe('the giving store', () => {
  // A cast of the few fields these tests read. The picture isn't empty, so such a campaign causes
  // no request for one.
  const campaign = (campaignId: string) => ({ campaignId, imageUrl: 'url("a")' }) as Campaign;
  const choice = { amount: 25, companyId: 'C1', deductionStartDate: '2024-03-29' as CalendarDay };
  // Lives longer than a single test, which is why `beforeEach` sets it back.
  const employeeId = new BehaviorSubject('17');
  let peers: ReturnType<typeof gatewayForTests>;
  let store: Store;
  let toasts: string[];

  beforeEach(() => {
    peers = gatewayForTests();
    employeeId.next('17');
    TestBed.configureTestingModule({
      providers: [
        ...peers.providers,
        provideState(navigationFeature),
        provideSlices(select.GIVING_FEATURE, select.GIVING_REDUCERS),
        provideEffects(GivingEffects),
        { provide: GivingAccessService, useValue: { getCurrentEmployeeId: () => employeeId } },
        { provide: TranslocoService, useValue: { langChanges$: of('en-US') } },
      ],
    });
    store = TestBed.inject<Store>(Store);
    store.dispatch(AppNavigationReady());
    toasts = [];
    // Keeps the key of each toast without its prefix, so that a test can compare short words.
    TestBed.inject(Actions).subscribe((action: Action) => {
      if (action.type === ShowTranslatedToast.type) {
        const { translationKey } = (action as ReturnType<typeof ShowTranslatedToast>).payload;
        toasts.push(translationKey.replace('mobile.giving.', ''));
      }
    });
  });
  const now = <T>(selector: (state: object) => T): T => store.selectSignal(selector)();
  // `match` also takes the requests it finds off the open list, so a second call returns only
  // newer ones.
  const requests = (method: string) => TestBed.inject(HttpTestingController).match((sent) => sent.method === method);

  it('shows a campaign once that two pages bring, and drops a page of a list that was loaded anew', () => {
    // An offset above 0 marks a page to be added; offset 0 replaces the list.
    const page = (offset: number, ids: readonly string[], hasMore = true) =>
      store.dispatch(
        givingActions.loadCampaignsSuccess({
          payload: { offset, upsert: offset > 0, campaigns: ids.map(campaign), hasMore },
        }),
      );
    // The second page starts at 2, just where the first one ended, and is taken. The offset then
    // becomes 2 + 2 = 4 although B came twice and only three campaigns are shown.
    page(0, ['A', 'B']);
    page(2, ['B', 'C'], false);
    const shown = () => now(select.getCampaigns).map(({ campaignId }) => campaignId);
    expect([shown(), now(select.getCampaignsOffset), now(select.getCampaignsHasMore)]).toEqual([
      ['A', 'B', 'C'],
      4,
      false,
    ]);
    // The new list ends at 1, so a page that starts at 4 belongs to the old list and leaves both
    // the campaigns and the offset as they are.
    page(0, ['D']);
    page(4, ['E']);
    expect([shown(), now(select.getCampaignsOffset)]).toEqual([['D'], 1]);
  });

  it('asks for a picture only where the campaign brings none', () => {
    const campaigns = [campaign('A'), { ...campaign('B'), imageUrl: '' }];
    store.dispatch(
      givingActions.loadCampaignsSuccess({ payload: { offset: 0, upsert: false, campaigns, hasMore: false } }),
    );
    // `more` must be empty: A has its own picture, and only B may be asked for.
    const [picture, ...more] = requests('GET');
    expect([picture?.request.url.split('/giving/')[1], more]).toEqual(['campaigns/B/image', []]);
    picture?.flush({ imageUrl: 'url("b")' });
    // The answer isn't written into the campaign's record; the selector joins the two.
    expect(now(select.getCampaigns).map(({ imageUrl }) => imageUrl)).toEqual(['url("a")', 'url("b")']);
  });

  it('sends a donation to its campaign, without naming that again', () => {
    store.dispatch(AddNewDonation({ payload: { ...choice, campaignId: 'A', isRecurring: true } }));
    // The campaign and the employee stand in the address, so the body holds the choice and
    // `isRecurring` alone.
    const [sent] = requests('POST');
    expect([sent?.request.url.split('/giving/')[1], sent?.request.body]).toEqual([
      'employees/17/campaigns/A/donations',
      { ...choice, isRecurring: true },
    ]);
  });

  it.each([
    ['as it was saved last, which is asked for where it didn’t come', { amount: 40 }],
    ['not once it was stopped', null],
  ])('changes a donation %s', async (_, saved) => {
    // Nothing is opened. The spy keeps the function that was passed in, which the test calls
    // itself to get the form's options.
    const openModal = vi.spyOn(TestBed.inject(OverlayOpener), 'openModal').mockResolvedValue();
    const donation = scheduledDonation({ amount: 25 });
    const place = { employeeId: '17', year: '2027' };
    const detail = { total: { year: '2027', total: 25 }, scheduled: [donation], processing: [], processed: [] };
    const payload = { ...place, campaignId: donation.campaignId, detail, error: 'down' };
    // A success followed by a failure for the same campaign and year: an older detail with the
    // amount 25 had come, but the latest loading went wrong.
    store.dispatch(givingActions.loadCampaignDonationDetailSuccess({ payload }));
    store.dispatch(givingActions.loadCampaignDonationDetailFail({ payload }));

    store.dispatch(PresentEditDonationForm({ payload: { ...place, donation } }));
    // Called but not awaited yet, because its result depends on the request that is answered
    // below.
    const form = openModal.mock.lastCall![0]();
    await vi.dynamicImportSettled();
    // The amount 40 stands only in this answer, so the first case passes only if the detail is
    // really asked for again. In the second case the donation is no longer among the scheduled
    // ones.
    requests('GET')[0]?.flush({ ...detail, scheduled: saved ? [{ ...donation, ...saved }] : [] });
    TestBed.tick();
    // Without a saved donation there are no props, and the form's options must come to nothing.
    const props = saved && { ...place, donation: { ...donation, ...saved } };
    expect((await form)?.componentProps ?? null).toEqual(props);
  });

  const edit = EditScheduledDonation({ payload: { ...choice, campaignId: 'A', donationId: 'D', employeeId: '17' } });
  const stop = StopDonation({ payload: { eeId: '17', campaignId: 'A', donationId: 'D', year: '2024' } });
  const add = AddNewDonation({ payload: { ...choice, campaignId: 'A', isRecurring: false } });
  const refusal = (type: string) => ({ type, title: 'Not allowed' });
  // A refusal gets its own words by the exact `type` in the body, not by the status: a 409 with
  // another type is told like any other failure. The same type serves for changing and for
  // stopping.
  test.each([
    ['POST', add, 400, {}, 'notDonated'],
    ['PUT', edit, 400, {}, 'notChanged'],
    ['PUT', edit, 409, refusal(EDIT_DONATION_NOT_ALLOWED_ERROR_TYPE), 'changeRefused'],
    ['PUT', edit, 409, refusal('https://other.example/error.giving.edit-donation-not-allowed'), 'notChanged'],
    ['DELETE', stop, 500, {}, 'notStopped'],
    ['DELETE', stop, 409, refusal(EDIT_DONATION_NOT_ALLOWED_ERROR_TYPE), 'changeRefused'],
  ])('%s: a refusal has words of its own (%#)', (method, action, status, body, told) => {
    store.dispatch(action);
    const headers = { 'Content-Type': 'application/problem+json' };
    // The content type marks the body as a problem description, the JSON form in which `type`
    // names the kind of error.
    for (const request of requests(method)) request.flush(body, { status, statusText: 'Refused', headers });
    // Compares the whole list, so a second toast for the same failure would fail the test too.
    expect(toasts).toEqual([told]);
  });
});

const donation = { amount: 25, companyId: 'C1', deductionStartDate: '2024-03-29' as CalendarDay, campaignId: 'A' };
/**
 * The donations of campaign A in 2024 are asked for beforehand, so that this year is among what
 * has to be loaded anew after each change. The other addresses are the yearly totals, the upcoming
 * donations and the campaign itself.
 */
const shown = {
  before: [givingActions.loadCampaignDonationDetail({ payload: { campaignId: 'A', employeeId: '17', year: '2024' } })],
  answer: {},
  loadsAnew: ['/donation-years', '/upcoming-donations', '/giving/campaigns/A', '/A/donations?year=2024'],
};
testChanges(
  [
    provideSlices(select.GIVING_FEATURE, select.GIVING_REDUCERS),
    provideEffects(GivingEffects),
    { provide: GivingAccessService, useValue: { getCurrentEmployeeId: () => of('17') } },
  ],
  {
    'a donation': {
      ...shown,
      begin: AddNewDonation({ payload: { ...donation, isRecurring: false } }),
      sends: '/campaigns/A/donations',
    },
    'a donation is changed': {
      ...shown,
      begin: EditScheduledDonation({ payload: { ...donation, donationId: 'D', employeeId: '17' } }),
      sends: '/donations/D',
    },
    'a donation is stopped': {
      ...shown,
      begin: StopDonation({ payload: { eeId: '17', campaignId: 'A', donationId: 'D', year: '2024' } }),
      sends: '/donations/D?year=2024',
    },
  },
);
