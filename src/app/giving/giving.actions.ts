import { createActionGroup, emptyProps, props } from '@ngrx/store';
import {
  Campaign,
  CampaignDetail,
  CampaignDonationYearTotal,
  CampaignYear,
  Donation,
  DonationEdit,
  DonationStop,
  DonationYearTotal,
  DonationYtdSummary,
  NewDonation,
} from './giving.records';

interface Failure {
  readonly error: unknown;
}
interface OfCampaign {
  readonly campaignId: string;
}
/** From where on, and whether the campaigns join those that are there. */
export interface CampaignsRequest {
  readonly offset: number;
  readonly upsert: boolean;
}
export interface UpcomingDonations {
  readonly scheduled: readonly Donation[];
  readonly processing: readonly Donation[];
}
export interface CampaignDonationDetail extends UpcomingDonations {
  readonly processed: readonly Donation[];
  readonly total: CampaignDonationYearTotal;
}

export const givingActions = createActionGroup({
  source: 'Giving',
  events: {
    'Load Campaigns List': props<{ payload: CampaignsRequest }>(),
    'Refresh Campaigns List': emptyProps(),
    'Load Campaigns Success': props<{
      payload: CampaignsRequest & { readonly campaigns: readonly Campaign[]; readonly hasMore: boolean };
    }>(),
    'Load Campaigns Fail': props<{ payload: Failure }>(),
    'Load Campaign Image': props<{ payload: OfCampaign }>(),
    'Load Campaign Image Success': props<{ payload: { readonly campaignId: string; readonly imageUrl: string } }>(),
    'Load Campaign Detail': props<{ payload: OfCampaign }>(),
    'Load Campaign Detail Success': props<{ payload: CampaignDetail }>(),
    'Load Campaign Detail Fail': props<{ payload: Failure & OfCampaign }>(),

    /** All that the summary shows for a year. */
    'Load Donations': props<{ payload: { readonly year: number } }>(),
    'Load Donation Years': emptyProps(),
    'Load Donation Years Success': props<{ payload: readonly DonationYearTotal[] }>(),
    'Load Donation Years Fail': props<{ payload: Failure }>(),
    'Load Scheduled Donations': emptyProps(),
    'Load Scheduled Donations Success': props<{ payload: UpcomingDonations }>(),
    'Load Scheduled Donations Fail': props<{ payload: Failure }>(),
    'Load Processed Donation Summaries': props<{ payload: { readonly year: number } }>(),
    'Load Processed Donation Summaries Success': props<{ payload: DonationYtdSummary }>(),
    'Load Processed Donation Summaries Fail': props<{ payload: Failure & { readonly year: number } }>(),

    'Load Campaign Donation Detail': props<{ payload: CampaignYear }>(),
    'Load Campaign Donation Detail Success': props<{
      payload: CampaignYear & { readonly detail: CampaignDonationDetail };
    }>(),
    'Load Campaign Donation Detail Fail': props<{ payload: CampaignYear & Failure }>(),

    'Present View Details': props<{ payload: OfCampaign }>(),
    'Present Edit Donation Form': props<{
      payload: { readonly donation: Donation; readonly year: string; readonly employeeId: string };
    }>(),
    'Add New Donation': props<{ payload: NewDonation }>(),
    'Edit Scheduled Donation': props<{ payload: DonationEdit }>(),
    'Stop Donation': props<{ payload: DonationStop }>(),
  },
});

export const {
  loadCampaignsList: LoadCampaignsList,
  refreshCampaignsList: RefreshCampaignsList,
  presentViewDetails: PresentViewDetails,
  addNewDonation: AddNewDonation,
  presentEditDonationForm: PresentEditDonationForm,
  editScheduledDonation: EditScheduledDonation,
  stopDonation: StopDonation,
} = givingActions;
