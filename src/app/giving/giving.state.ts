/*
 * Keeps what the giving pages have loaded and offers the selectors that read it. Apart from the
 * pictures, which are only stored on success, each slice follows a loading through its start,
 * success and failure. Campaigns come page by page into one list; details are kept by campaign,
 * summaries by year, and donations by a key of employee, year and campaign. Pictures that were
 * loaded separately are joined to their campaigns only when these are read.
 */
import { createFeatureSelector, createReducer, createSelector, on } from '@ngrx/store';
import { RemoteCollection, RemoteCollectionSteps } from '../core/lists/remote-collection';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../core/lists/remote-value';
import { RemoteValues, failValueOf, startBeside, startValueOf, takeValueOf } from '../core/lists/remote-values';
import { CampaignDonationDetail, UpcomingDonations, givingActions as actions } from './giving.actions';
import { Campaign, CampaignDetail, CampaignYear, DonationYearTotal, DonationYtdSummary } from './giving.records';

/**
 * The slices are provided under this name and the feature selector looks them up by it, so both
 * must use the same constant.
 */
export const GIVING_FEATURE = 'giving';

interface Campaigns extends RemoteCollection<Campaign> {
  /** Where the next page starts. */
  readonly offset: number;
}
type Years = readonly DonationYearTotal[];

/**
 * Its fields must bear the same names as the reducers in `GIVING_REDUCERS`, since the selectors
 * read the slices through this type.
 */
export interface GivingState {
  readonly campaigns: Campaigns;
  /**
   * By campaign id.
   */
  readonly details: RemoteValues<CampaignDetail>;
  /** Of campaigns whose records bring no picture; empty where there is none. */
  readonly images: Readonly<Record<string, string>>;
  readonly years: RemoteValue<Years>;
  readonly upcoming: RemoteValue<UpcomingDonations>;
  /**
   * By year, written as text.
   */
  readonly processed: RemoteValues<DonationYtdSummary>;
  /**
   * By the key that `keyOf` makes.
   */
  readonly campaignDonations: RemoteValues<CampaignDonationDetail>;
}

/**
 * The campaign id tells what is the same campaign, so one that two pages bring is kept once.
 */
const steps = new RemoteCollectionSteps<Campaign>({ selectId: ({ campaignId }) => campaignId });
const noCampaigns: Campaigns = { ...steps.initial, offset: 0 };

/**
 * The campaign id comes last because it's the only part that may itself contain a slash; an
 * employee id or a year with one would be read back wrongly.
 */
const keyOf = ({ employeeId, year, campaignId }: CampaignYear): string => [employeeId, year, campaignId].join('/');
/**
 * The way back from `keyOf`. "17/2024/A/B" gives employee 17, year 2024 and campaign "A/B", as all
 * that follows the second slash is joined again.
 */
function campaignYearOf(key: string): CampaignYear {
  const [employeeId = '', year = '', ...campaignId] = key.split('/');
  return { employeeId, year, campaignId: campaignId.join('/') };
}

export const GIVING_REDUCERS = {
  campaigns: createReducer(
    noCampaigns,
    on(actions.loadCampaignsList, (state): Campaigns => ({ ...state, ...steps.start(state) })),
    on(actions.loadCampaignsSuccess, (state, { payload: { campaigns, hasMore, offset, upsert } }): Campaigns => {
      // the list was loaded anew meanwhile
      if (upsert && offset !== state.offset) return { ...state, loading: false };
      // A list loaded anew begins at page 1 again; an added page counts on from the last.
      const page = upsert ? state.page + 1 : 1;
      // Counts the campaigns that came, not those that are shown. Two at offset 0 and two at
      // offset 2 make 4, even if one of them came twice. The check above compares the next page
      // with this number, so counting the shown ones would turn that page away.
      return { ...steps.success(state, { items: campaigns, page, hasMore }), offset: offset + campaigns.length };
    }),
    on(actions.loadCampaignsFail, (state, { payload }): Campaigns => ({ ...state, ...steps.fail(state, payload) })),
    // its total may be newer than the list's
    on(actions.loadCampaignDetailSuccess, (state, { payload }): Campaigns =>
      steps.adapter.updateOne(
        { id: payload.campaignId, changes: { totalEmployeesPledged: payload.totalEmployeesPledged } },
        state,
      ),
    ),
  ),
  details: createReducer<GivingState['details']>(
    {},
    on(actions.loadCampaignDetail, (state, { payload }): GivingState['details'] =>
      startBeside(state, payload.campaignId),
    ),
    on(actions.loadCampaignDetailSuccess, (state, { payload }): GivingState['details'] =>
      takeValueOf(state, payload.campaignId, payload),
    ),
    on(actions.loadCampaignDetailFail, (state, { payload: { campaignId, error } }): GivingState['details'] =>
      failValueOf(state, campaignId, error),
    ),
  ),
  images: createReducer<GivingState['images']>(
    {},
    on(actions.loadCampaignImageSuccess, (state, { payload: { campaignId, imageUrl } }): GivingState['images'] => ({
      ...state,
      [campaignId]: imageUrl,
    })),
  ),
  years: createReducer<GivingState['years']>(
    notLoaded,
    on(actions.loadDonationYears, (state): GivingState['years'] => startValue(state)),
    on(actions.loadDonationYearsSuccess, (state, { payload }): GivingState['years'] => takeValue(state, payload)),
    on(actions.loadDonationYearsFail, (state, { payload: { error } }): GivingState['years'] => failValue(state, error)),
  ),
  upcoming: createReducer<GivingState['upcoming']>(
    notLoaded,
    on(actions.loadScheduledDonations, (state): GivingState['upcoming'] => startValue(state)),
    on(actions.loadScheduledDonationsSuccess, (state, { payload }): GivingState['upcoming'] =>
      takeValue(state, payload),
    ),
    on(actions.loadScheduledDonationsFail, (state, { payload: { error } }): GivingState['upcoming'] =>
      failValue(state, error),
    ),
  ),
  processed: createReducer<GivingState['processed']>(
    {},
    on(actions.loadProcessedDonationSummaries, (state, { payload }): GivingState['processed'] =>
      startValueOf(state, String(payload.year)),
    ),
    on(actions.loadProcessedDonationSummariesSuccess, (state, { payload }): GivingState['processed'] =>
      takeValueOf(state, String(payload.year), payload),
    ),
    on(actions.loadProcessedDonationSummariesFail, (state, { payload: { year, error } }): GivingState['processed'] =>
      failValueOf(state, String(year), error),
    ),
  ),
  campaignDonations: createReducer<GivingState['campaignDonations']>(
    {},
    on(actions.loadCampaignDonationDetail, (state, { payload }): GivingState['campaignDonations'] =>
      startBeside(state, keyOf(payload)),
    ),
    on(actions.loadCampaignDonationDetailSuccess, (state, { payload }): GivingState['campaignDonations'] =>
      takeValueOf(state, keyOf(payload), payload.detail),
    ),
    on(actions.loadCampaignDonationDetailFail, (state, { payload }): GivingState['campaignDonations'] =>
      failValueOf(state, keyOf(payload), payload.error),
    ),
  ),
};

const getGivingState = createFeatureSelector<GivingState>(GIVING_FEATURE);
export const getCampaignsState = createSelector(getGivingState, ({ campaigns }) => campaigns);
/**
 * A selector of its own, so that what is built on it is worked out again only when the pictures
 * change, not with every change in giving.
 */
const getImages = createSelector(getGivingState, ({ images }) => images);
const campaigns = steps.selectors(getCampaignsState);

/**
 * The campaign's own picture comes first, and the record is then returned as it is. Otherwise a
 * copy gets the loaded picture, or an empty text as long as none has come. The stored record isn't
 * changed.
 */
const withPicture = <T extends Campaign>(campaign: T, images: GivingState['images']): T =>
  campaign.imageUrl ? campaign : { ...campaign, imageUrl: images[campaign.campaignId] ?? '' };

export const getCampaignsLoading = campaigns.loading;
export const getCampaignsHasMore = campaigns.hasMore;
export const getCampaignsLoadError = campaigns.error;
/**
 * What the next request has to send as its offset; a page that comes back with another one is
 * dropped.
 */
export const getCampaignsOffset = createSelector(getCampaignsState, ({ offset }) => offset);
/**
 * Worked out again when the list or the pictures change, so a picture that arrives late still
 * appears.
 */
export const getCampaigns = createSelector(campaigns.items, getImages, (all, images) =>
  all.map((campaign) => withPicture(campaign, images)),
);

/**
 * Asks for the id alone, so a whole campaign can be passed as well.
 */
interface OfCampaign {
  readonly campaignId: string;
}
/** With its loading and its failure. */
export const selectCampaignDetail = ({ campaignId }: OfCampaign) =>
  createSelector(getGivingState, ({ details, images }): RemoteValue<CampaignDetail> => {
    // A campaign that was never asked for has no entry and reads as not loaded.
    const detail = details[campaignId] ?? notLoaded;
    // Only the value is touched; loading and failure pass through. Without a value there is
    // nothing to join, and the `&&` leaves it as it is.
    return { ...detail, value: detail.value && withPicture(detail.value, images) };
  });
/**
 * Each call makes a new selector with a memory of its own. Keep the one you got rather than
 * calling this on every read, or nothing is remembered.
 */
export const getCampaignDetail = (campaign: OfCampaign) =>
  createSelector(selectCampaignDetail(campaign), ({ value }) => value ?? undefined);
/**
 * Looks only at pictures loaded separately. Undefined means that no answer has come, an empty text
 * that the answer held no picture. A picture in the campaign's own record isn't seen here.
 */
export const getCampaignImage = ({ campaignId }: OfCampaign) =>
  createSelector(getImages, (images) => images[campaignId]);
/**
 * Unlike `getCampaignImage`, this takes the picture of the campaign's own record first, and is
 * undefined until the detail is there.
 */
export const getCampaignDetailImage = (campaign: OfCampaign) =>
  createSelector(getCampaignDetail(campaign), (detail) => detail?.imageUrl);

/** With their loading and their failure. */
export const selectDonationsForCampaign = (year: CampaignYear) =>
  createSelector(
    getGivingState,
    ({ campaignDonations }): RemoteValue<CampaignDonationDetail> => campaignDonations[keyOf(year)] ?? notLoaded,
  );
/**
 * Undefined until the detail has come, which differs from an empty list: then it's known that
 * nothing is scheduled.
 */
export const getScheduledDonationsForCampaign = (year: CampaignYear) =>
  createSelector(selectDonationsForCampaign(year), ({ value }) => value?.scheduled);
export const getProcessingDonationsForCampaign = (year: CampaignYear) =>
  createSelector(selectDonationsForCampaign(year), ({ value }) => value?.processing);
export const getProcessedDonationsForCampaign = (year: CampaignYear) =>
  createSelector(selectDonationsForCampaign(year), ({ value }) => value?.processed);
/** Only the signed-in employee's own donations are ever here. */
export const getCampaignDonationYearTotal = ({ campaignId, year }: Omit<CampaignYear, 'employeeId'>) =>
  createSelector(getGivingState, ({ campaignDonations }) => {
    // The caller doesn't know the employee, so the key can't be built and the keys are searched
    // instead. For campaign A in 2024, "17/2024/A" fits whatever its first part is. The first
    // match is taken, which is right only while one employee's donations are kept.
    const found = Object.keys(campaignDonations).find((key) => {
      const one = campaignYearOf(key);
      return one.campaignId === campaignId && one.year === year;
    });
    // Also undefined where the entry exists but its value hasn't come yet.
    return found === undefined ? undefined : campaignDonations[found]?.value?.total;
  });
/** The years of the campaign that pages have shown. */
export const selectShownYears = ({ campaignId }: OfCampaign) =>
  createSelector(getGivingState, ({ campaignDonations }) =>
    Object.keys(campaignDonations)
      .map(campaignYearOf)
      .filter((one) => one.campaignId === campaignId),
  );

export const selectDonationYears = createSelector(getGivingState, ({ years }) => years);
export const selectUpcomingDonations = createSelector(getGivingState, ({ upcoming }) => upcoming);
/**
 * The year is a number here but text in the reducer. Both reach the same entry, as JavaScript
 * turns the keys of an object into text.
 */
export const selectProcessedSummary = ({ year }: { readonly year: number }) =>
  createSelector(getGivingState, ({ processed }): RemoteValue<DonationYtdSummary> => processed[year] ?? notLoaded);
