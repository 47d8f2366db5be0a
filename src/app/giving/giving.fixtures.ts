/*
 * Builds complete campaign and donation records for tests, in which a caller replaces only the
 * fields that matter to it. The two defaults fit together: the donation names the campaign, the
 * company and the one pay date that this company offers.
 */
import { CalendarDay } from '../core/dates/time-kinds';
import { DonationStatus } from './giving-formats';
import { CampaignDetail, Donation } from './giving.records';

/**
 * Only a cast: nothing checks the text, so write it as year-month-day.
 */
export const day = (text: string) => text as CalendarDay;

export const campaignDetail = (overrides: Partial<CampaignDetail> = {}): CampaignDetail => ({
  campaignId: 'WELLS',
  name: 'Clean wells',
  description: '<p>Water for all</p>',
  imageUrl: '',
  isTaxDeductible: true,
  totalEmployeesPledged: 250,
  allowRecurring: true,
  presetAmounts: [],
  maxAmount: 500,
  companies: [{ companyId: 'NORTH', name: 'North', possibleDeductionDates: [day('2027-01-08')] }],
  defaultCompanyId: 'NORTH',
  ...overrides,
});

export const scheduledDonation = (overrides: Partial<Donation> = {}): Donation => ({
  donationId: 'D1',
  campaignId: 'WELLS',
  campaignName: 'Clean wells',
  amount: 40,
  donationDate: day('2027-01-08'),
  isRecurring: false,
  status: DonationStatus.PENDING,
  companyId: 'NORTH',
  ...overrides,
});
