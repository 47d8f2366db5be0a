import { provideEffects } from '@ngrx/effects';
import { of } from 'rxjs';
import { provideSlices } from '../core/app-state/feature-slices';
import { testAreaLoads } from '../core/navigation/area-loads.fixtures';
import { pageShown } from '../core/navigation/navigation.fixtures';
import { GivingAccessService } from './giving-access.service';
import { givingActions } from './giving.actions';
import { GivingEffects } from './giving.effects';
import * as select from './giving.state';

const campaign = { campaignId: 'C/1', name: 'Trees', imageUrl: 'url("a.svg")', companies: [] };
const donation = { donationId: 'D1', donationDate: '2024-03-15T00:00:00Z' };
const year = { employeeId: '17', campaignId: 'C/1', year: '2023' };
const givingPage = pageShown('GivingPage');
const historyPage = pageShown('CampaignHistoryDetailPage', { campaignId: 'C/1', year: '2023' });
const thisYear = new Date().getFullYear();

testAreaLoads(
  [
    { provide: GivingAccessService, useValue: { getCurrentEmployeeId: () => of('', '17') } },
    provideSlices(select.GIVING_FEATURE, select.GIVING_REDUCERS),
    provideEffects(GivingEffects),
  ],
  {
    'the first campaigns, on the hub': {
      ask: givingPage,
      path: '/giving/campaigns?offset=0',
      answer: { campaigns: [campaign], hasMore: false },
      value: (state) => select.getCampaigns(state).length,
      error: select.getCampaignsLoadError,
    },
    'the first campaigns, on their own page': {
      ask: pageShown('CampaignsPage'),
      path: '/giving/campaigns?offset=0',
      answer: { campaigns: [campaign], hasMore: false },
      value: (state) => select.getCampaigns(state).length,
      error: select.getCampaignsLoadError,
    },
    'the years in which the user has given': {
      ask: givingPage,
      path: '/employees/17/donation-years',
      answer: [],
      value: (state) => select.selectDonationYears(state).value,
      error: (state) => select.selectDonationYears(state).error,
    },
    'the donations that are still to come': {
      ask: givingPage,
      path: '/employees/17/upcoming-donations',
      answer: { scheduled: [donation], processing: [] },
      wrong: [{ scheduled: [donation] }],
      value: (state) => select.selectUpcomingDonations(state).value?.scheduled.length,
      error: (state) => select.selectUpcomingDonations(state).error,
    },
    'what was given this year': {
      ask: givingPage,
      path: `/employees/17/processed-donations/${thisYear}`,
      answer: { campaigns: [] },
      value: (state) => select.selectProcessedSummary({ year: thisYear })(state).value,
      error: (state) => select.selectProcessedSummary({ year: thisYear })(state).error,
    },
    'the campaign of a history': {
      ask: historyPage,
      path: '/giving/campaigns/C%2F1',
      answer: campaign,
      wrong: [{ ...campaign, campaignId: 'C2' }],
      value: select.getCampaignDetail(year),
      error: (state) => select.selectCampaignDetail(year)(state).error,
    },
    'the donations of a history': {
      ask: historyPage,
      path: '/employees/17/campaigns/C%2F1/donations?year=2023',
      beside: givingActions.loadCampaignDonationDetail({ payload: { ...year, campaignId: 'C2' } }),
      answer: { scheduled: [], processing: [], processed: [donation], total: { year: '2023', total: 5 } },
      value: (state) => select.getProcessedDonationsForCampaign(year)(state)?.length,
      error: (state) => select.selectDonationsForCampaign(year)(state).error,
    },
  },
);
