import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { parseDay } from '../core/dates/calendar-day';
import { CalendarDay } from '../core/dates/time-kinds';
import { listIn } from '../core/http/expected-answer';
import { gatewayPath } from '../core/http/gateway-address';
import { GatewayRequest } from '../core/http/gateway-request';
import { CampaignDonationDetail, UpcomingDonations } from './giving.actions';
import {
  Campaign,
  CampaignDetail,
  CampaignYear,
  Donation,
  DonationEdit,
  DonationStop,
  DonationYearTotal,
  DonationYtdSummary,
  NewDonation,
} from './giving.records';

export interface CampaignsPage {
  readonly campaigns: readonly Campaign[];
  readonly hasMore: boolean;
}

const dayOf = (text: string | null | undefined): CalendarDay | undefined => parseDay(text) ?? undefined;
const toCampaign = <T extends Campaign>(campaign: T): T => ({
  ...campaign,
  campaignEndDate: dayOf(campaign.campaignEndDate),
  deductionEndDate: dayOf(campaign.deductionEndDate),
});
const toDonations = (donations: readonly Donation[] | undefined): readonly Donation[] =>
  listIn(donations).map((donation) => ({ ...donation, donationDate: dayOf(donation.donationDate)! }));
const toUpcoming = (answer: UpcomingDonations | null): UpcomingDonations => ({
  scheduled: toDonations(answer?.scheduled),
  processing: toDonations(answer?.processing),
});

/** What the server knows of campaigns and donations. Nothing that costs money is ever repeated by itself. */
@Injectable({ providedIn: 'root' })
export class GivingApi {
  private readonly gateway = inject(GatewayRequest);

  getCampaigns(offset: number): Observable<CampaignsPage> {
    return this.gateway
      .get<CampaignsPage>(gatewayPath`api/v1/giving/campaigns`, {
        params: { offset },
        caller: 'GivingApi.getCampaigns',
      })
      .pipe(map((page) => ({ campaigns: listIn(page?.campaigns).map(toCampaign), hasMore: page.hasMore })));
  }

  getCampaignDetail(campaignId: string): Observable<CampaignDetail> {
    return this.gateway
      .get<CampaignDetail>(gatewayPath`api/v1/giving/campaigns/${campaignId}`, {
        caller: 'GivingApi.getCampaignDetail',
      })
      .pipe(
        map((campaign) => {
          // a donation goes to the campaign that the user has read about
          if (campaign?.campaignId !== campaignId) throw new Error('The answer holds another campaign.');
          const companies = listIn(campaign.companies).map((company) => ({
            ...company,
            possibleDeductionDates: listIn(company.possibleDeductionDates).flatMap((date) => dayOf(date) ?? []),
          }));
          return { ...toCampaign(campaign), presetAmounts: campaign.presetAmounts ?? [], companies };
        }),
      );
  }

  /** Empty for a campaign without one. */
  getCampaignImage(campaignId: string): Observable<string> {
    return this.gateway
      .get<{ readonly imageUrl?: string }>(gatewayPath`api/v1/giving/campaigns/${campaignId}/image`)
      .pipe(map((image) => image?.imageUrl ?? ''));
  }

  getDonationYears(employeeId: string): Observable<readonly DonationYearTotal[]> {
    return this.gateway
      .get<readonly DonationYearTotal[]>(gatewayPath`api/v1/giving/employees/${employeeId}/donation-years`, {
        caller: 'GivingApi.getDonationYears',
      })
      .pipe(map(listIn));
  }

  getScheduledDonations(employeeId: string): Observable<UpcomingDonations> {
    return this.gateway
      .get<UpcomingDonations>(gatewayPath`api/v1/giving/employees/${employeeId}/upcoming-donations`, {
        caller: 'GivingApi.getScheduledDonations',
      })
      .pipe(map(toUpcoming));
  }

  getProcessedSummary(employeeId: string, year: number): Observable<DonationYtdSummary> {
    return this.gateway
      .get<DonationYtdSummary>(gatewayPath`api/v1/giving/employees/${employeeId}/processed-donations/${year}`, {
        caller: 'GivingApi.getProcessedSummary',
      })
      .pipe(map((answer) => ({ year, campaigns: listIn(answer?.campaigns) })));
  }

  getCampaignDonations({ employeeId, campaignId, year }: CampaignYear): Observable<CampaignDonationDetail> {
    return this.gateway
      .get<CampaignDonationDetail>(
        gatewayPath`api/v1/giving/employees/${employeeId}/campaigns/${campaignId}/donations`,
        { params: { year }, caller: 'GivingApi.getCampaignDonations' },
      )
      .pipe(
        map((answer) => ({
          ...toUpcoming(answer),
          processed: toDonations(answer.processed),
          total: answer.total,
        })),
      );
  }

  addDonation(employeeId: string, { campaignId, ...donation }: NewDonation): Observable<unknown> {
    return this.gateway.post(
      gatewayPath`api/v1/giving/employees/${employeeId}/campaigns/${campaignId}/donations`,
      donation,
    );
  }

  editDonation({ employeeId, campaignId, donationId, ...choice }: DonationEdit): Observable<unknown> {
    return this.gateway.put(
      gatewayPath`api/v1/giving/employees/${employeeId}/campaigns/${campaignId}/donations/${donationId}`,
      choice,
    );
  }

  stopDonation({ eeId, campaignId, donationId, year }: DonationStop): Observable<unknown> {
    return this.gateway.delete(
      gatewayPath`api/v1/giving/employees/${eeId}/campaigns/${campaignId}/donations/${donationId}`,
      { params: { year } },
    );
  }
}
