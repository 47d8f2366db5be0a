/*
 * Answers the requests about giving through pay, with its data held in memory. What is stored is a
 * list of pledges; the single deductions, their status and the totals are worked out from the pay
 * days and the clock at each request. Reading goes from the check of the employee through `given`
 * and `deductionsOf` to the answer. Writing checks the right to give, then the donation and the
 * choice, and only then puts a new list in place of the old one. Each call of `routes` starts
 * again from the first pledges.
 */
import { findCompany } from '../companies';
import { problem } from '../frame/answer';
import { type Area, type SignedInRequest, onGateway } from '../frame/area';
import { type Shape, wrongWith } from '../frame/shape';
import type { World } from '../frame/world';
import { payDaysBetween } from '../pay/payroll';
import { findEmployee } from '../workforce';
import { campaignPicture } from './campaign-pictures';
import { type DemoCampaign, demoCampaigns } from './campaigns';

const CAMPAIGNS_A_PAGE = 6;
/**
 * Still allowed itself. It is sent to the page as `maxAmount` and tested again in `choiceIn`, so
 * the form and the check agree.
 */
const MAX_AMOUNT = 5000;
const EDIT_NOT_ALLOWED = 'https://errors.orvo.example/error.giving.edit-donation-not-allowed';
/** May look at what others have set up for them, but not give. */
const ONLY_LOOKS = 'ruth.castellanos';

/** What somebody has promised: one deduction, or one on every pay day. */
interface Pledge {
  /**
   * Also the `donationId` by which a donation still to come is changed or deleted.
   */
  readonly pledgeId: string;
  readonly eeid: string;
  readonly campaignId: string;
  readonly companyId: string;
  /**
   * For one deduction, not for the whole pledge.
   */
  readonly amount: number;
  /** The first pay day. */
  readonly from: string;
  /** The last one; a single donation has only one day. */
  readonly until?: string;
  /** Payroll has taken it up before its day. */
  readonly isClosed?: true;
}

/**
 * Worked out from a pledge and one of its pay days, and not stored.
 */
interface Deduction {
  readonly pledge: Pledge;
  readonly date: string;
  /** Taken from the last pay: on its way to the campaign. Before that: there. After today: still to come. */
  readonly status: 'F' | 'S' | 'P';
}

/**
 * A plain date is parsed as midnight UTC and written back in UTC, so a change to summer time can't
 * shift the day. 28 February of a leap year plus 2 gives 1 March; negative days go back.
 */
const addDays = (day: string, days: number) => new Date(Date.parse(day) + days * 86_400_000).toISOString().slice(0, 10);
const yearOf = (day: string) => Number(day.slice(0, 4));
/**
 * Adds the amount once for each deduction: a pledge of 15 taken three times counts 45.
 */
const sumOf = (deductions: readonly Deduction[]) => deductions.reduce((total, { pledge }) => total + pledge.amount, 0);

/** Two people have given before; one of them also has a donation that can't be changed any more. */
function firstPledges(today: string): Pledge[] {
  const year = yearOf(today);
  // The first pay day after today, or today itself if the next 40 days have none.
  const [next = today] = payDaysBetween(addDays(today, 1), addDays(today, 40));
  const [priya, maya] = [
    { eeid: '100311', companyId: 'C1' },
    { eeid: '100245', companyId: 'C1' },
  ];
  // The same first and last day is what marks a single donation; `isRecurring` and the change of a
  // donation both test for it.
  const once = (day: string) => ({ from: day, until: day });
  // Years count back from the current one, so there is a past to show whenever this runs. G104 and
  // G203 fall on the same pay day, but G104 is closed and refuses a change while G203 accepts it.
  return [
    {
      ...priya,
      pledgeId: 'G101',
      campaignId: 'HARVEST',
      amount: 10,
      from: `${year - 2}-05-15`,
      until: `${year - 1}-12-31`,
    },
    { ...priya, pledgeId: 'G102', campaignId: 'HARVEST', amount: 15, from: `${year}-01-15` },
    { ...priya, pledgeId: 'G103', campaignId: 'SHELTER', amount: 60, ...once(`${year - 1}-11-30`) },
    { ...priya, pledgeId: 'G104', campaignId: 'TREES', amount: 30, ...once(next), isClosed: true },
    { ...maya, pledgeId: 'G201', campaignId: 'WATER', amount: 20, from: `${year - 2}-09-15` },
    { ...maya, pledgeId: 'G202', campaignId: 'RELIEF', amount: 100, ...once(`${year - 1}-03-31`) },
    { ...maya, pledgeId: 'G203', campaignId: 'MUSIC', amount: 25, ...once(next) },
  ];
}

/**
 * What both setting up and changing a donation must send; setting up adds `isRecurring`.
 */
const answered: Shape = { amount: 'number', companyId: 'string', deductionStartDate: 'string' };

function routes({ clock }: World) {
  let pledges = firstPledges(clock.today());
  // New ids start at G301, clear of the first pledges.
  let lastNumber = 300;

  // Tests for undefined because 0 is a real value: the campaign ends today.
  const endOf = ({ endsIn }: DemoCampaign) => (endsIn === undefined ? undefined : addDays(clock.today(), endsIn));
  const findCampaign = (campaignId: string | undefined) => {
    const found = demoCampaigns.find((campaign) => campaign.campaignId === campaignId);
    if (!found) throw problem(404, 'No such campaign');
    return found;
  };

  /** Of what is still to come, only the next: it stands for those that follow. */
  function deductionsOf(pledge: Pledge): Deduction[] {
    const today = clock.today();
    // The latest pay day up to and including today; its deductions are the ones on their way.
    const lastPayDay = payDaysBetween(addDays(today, -40), today).at(-1);
    // A pledge without an end needs a limit to search to: 40 days after today, or after its first
    // day if that is later. One that starts in 60 days is searched up to day 100, so its first
    // deduction is found. Days compare correctly as text because they are written year first.
    const days = payDaysBetween(pledge.from, pledge.until ?? addDays(today > pledge.from ? today : pledge.from, 40));
    const past = days.filter((day) => day <= today);
    // With pay days on the 15th and the 30th and today the 20th, the 15th gets S, those before it
    // F and the 30th P. The slice relies on the days being in ascending order, and is empty when
    // nothing is left.
    return [
      ...past.map((date): Deduction => ({ pledge, date, status: date === lastPayDay ? 'S' : 'F' })),
      ...days.slice(past.length, past.length + 1).map((date): Deduction => ({ pledge, date, status: 'P' })),
    ];
  }
  // Keeps the pledges that equal `who` in each field it names. With just a campaign it takes in
  // everybody's, with an employee that person's. The result runs from oldest to newest, which
  // callers count on when they reverse it.
  const given = (who: Partial<Pledge>) =>
    pledges
      .filter((pledge) => Object.entries(who).every(([key, value]) => pledge[key as keyof Pledge] === value))
      .flatMap(deductionsOf)
      .sort((one, other) => one.date.localeCompare(other.date));

  // A deduction to come carries the bare pledge id, which the changing routes look up. One already
  // taken gets its day added, since a recurring pledge yields several that need different ids.
  const donationOf = ({ pledge, date, status }: Deduction) => ({
    donationId: status === 'P' ? pledge.pledgeId : `${pledge.pledgeId}-${date}`,
    campaignId: pledge.campaignId,
    campaignName: findCampaign(pledge.campaignId).name,
    amount: pledge.amount,
    donationDate: `${date}T00:00:00Z`,
    isRecurring: pledge.until !== pledge.from,
    status,
    companyId: pledge.companyId,
  });
  // Coming and processing donations stay oldest first; processed ones are turned round to newest
  // first.
  const byStatus = (deductions: readonly Deduction[]) => {
    const of = (status: Deduction['status']) => deductions.filter((one) => one.status === status).map(donationOf);
    return { scheduled: of('P'), processing: of('S'), processed: of('F').reverse() };
  };

  // The image stays empty for a stored picture, and the page gets it from the image route.
  // `totalEmployeesPledged` is a sum of money: what others gave plus the deductions known here,
  // the next scheduled one included.
  const campaignRecord = (campaign: DemoCampaign) => {
    const { campaignId, name, description, picture, hasStoredPicture, isTaxDeductible, companyMatch, goal } = campaign;
    return {
      ...{ campaignId, name, description, isTaxDeductible, companyMatch, goal },
      imageUrl: picture && !hasStoredPicture ? campaignPicture(picture) : '',
      campaignEndDate: endOf(campaign),
      deductionEndDate: endOf(campaign),
      totalEmployeesPledged: campaign.pledgedByOthers + sumOf(given({ campaignId })),
      allowRecurring: campaign.allowRecurring,
    };
  };
  const companiesFor = (campaign: DemoCampaign, eeid: string) => {
    // Today is left out, because `deductionsOf` already treats a deduction of today as taken.
    const tomorrow = addDays(clock.today(), 1);
    // a donation to a campaign that ends before the next pay day is taken on that day
    const dates = payDaysBetween(tomorrow, addDays(tomorrow, 100)).filter(
      (day, place) => place === 0 || day <= (endOf(campaign) ?? day),
    );
    // An employee who isn't found has no companies, so no choice can pass `choiceIn`.
    return (findEmployee(eeid)?.coids ?? []).map((companyId) => ({
      companyId,
      name: findCompany(companyId)?.companyName ?? companyId,
      possibleDeductionDates: dates,
    }));
  };

  /** Everybody sees and changes only what they give themselves. */
  const own = ({ params, user }: SignedInRequest): string => {
    if (params['eeid'] !== user.eeid) throw problem(403, 'These are the donations of somebody else');
    return user.eeid;
  };
  // Reading uses `own` alone, so the user who may only look still sees their donations.
  const mayGive = (request: SignedInRequest): string => {
    if (request.user.username === ONLY_LOOKS) throw problem(403, 'No right to donate');
    return own(request);
  };
  // The shape is tested first, since the cast below relies on it. The company and the day are
  // checked against the same list the page was offered.
  function choiceIn({ body }: SignedInRequest, campaign: DemoCampaign, eeid: string, more: Shape = {}) {
    const wrong = wrongWith(body, { ...answered, ...more });
    if (wrong) throw problem(400, wrong);
    const choice = body as { amount: number; companyId: string; deductionStartDate: string; isRecurring?: boolean };
    const company = companiesFor(campaign, eeid).find(({ companyId }) => companyId === choice.companyId);
    if (!company?.possibleDeductionDates.includes(choice.deductionStartDate)) throw problem(400, 'Not on that pay day');
    if (choice.amount <= 0 || choice.amount > MAX_AMOUNT) throw problem(400, 'Not that amount');
    if (choice.isRecurring && !campaign.allowRecurring) throw problem(400, 'Only once');
    return choice;
  }
  // An unknown id, somebody else's donation, the wrong campaign and one with nothing left to come
  // get the same 404. The test for closed comes after it, so 409 is kept for a donation that does
  // exist and is still due.
  const scheduled = ({ params }: SignedInRequest, eeid: string): Pledge => {
    const { donationId, campaignId } = params;
    const found = pledges.find((one) => one.pledgeId === donationId && one.eeid === eeid);
    if (found?.campaignId !== campaignId || !deductionsOf(found).some(({ status }) => status === 'P')) {
      throw problem(404, 'No such scheduled donation');
    }
    if (found.isClosed) throw problem(409, 'Payroll has taken this donation up', { type: EDIT_NOT_ALLOWED });
    return found;
  };
  /** What has been taken stays as it was. */
  const endBefore = (pledge: Pledge): Pledge[] => {
    // Cuts the pledge off at its last taken day, under an id of its own. If nothing has been
    // taken, the list is empty and the pledge leaves no trace.
    const last = deductionsOf(pledge).findLast(({ status }) => status !== 'P');
    return last ? [{ ...pledge, pledgeId: `${pledge.pledgeId}-${last.date}`, until: last.date }] : [];
  };

  const ofEmployee = '/api/v1/giving/employees/:eeid';
  const ofCampaign = `${ofEmployee}/campaigns/:campaignId/donations`;
  return [
    onGateway('GET /api/v1/giving/campaigns', ({ query }) => {
      const offset = Number(query.get('offset'));
      // Text that is no number becomes NaN and fails here, as do 1.5 and -6. An offset past the
      // end passes and gives an empty page.
      if (!Number.isInteger(offset) || offset < 0) throw problem(400, 'offset is no place in the list');
      const end = offset + CAMPAIGNS_A_PAGE;
      return { campaigns: demoCampaigns.slice(offset, end).map(campaignRecord), hasMore: end < demoCampaigns.length };
    }),
    onGateway('GET /api/v1/giving/campaigns/:campaignId', ({ params, user }) => {
      const campaign = findCampaign(params['campaignId']);
      const companies = companiesFor(campaign, user.eeid);
      return {
        ...campaignRecord(campaign),
        presetAmounts: campaign.presetAmounts,
        maxAmount: MAX_AMOUNT,
        companies,
        defaultCompanyId: companies[0]?.companyId ?? '',
      };
    }),
    onGateway('GET /api/v1/giving/campaigns/:campaignId/image', ({ params }) => {
      // Answers for stored pictures as well as for those already sent with the record.
      const { picture } = findCampaign(params['campaignId']);
      return { imageUrl: picture ? campaignPicture(picture) : '' };
    }),
    onGateway(`GET ${ofEmployee}/donation-years`, (request) => {
      const all = given({ eeid: own(request) });
      // A Set keeps the order of first appearance, so reversing it puts the newest year first.
      const years = [...new Set(all.map(({ date }) => yearOf(date)))].reverse();
      return years.map((year) => ({ year, total: sumOf(all.filter(({ date }) => yearOf(date) === year)) }));
    }),
    onGateway(`GET ${ofEmployee}/upcoming-donations`, (request) => {
      const { scheduled: coming, processing } = byStatus(given({ eeid: own(request) }));
      return { scheduled: coming, processing };
    }),
    onGateway(`GET ${ofEmployee}/processed-donations/:year`, (request) => {
      // Counts processed deductions alone, so a year can show less here than under
      // `donation-years`, which also adds those on their way or to come.
      const ofYear = given({ eeid: own(request) }).filter(
        ({ date, status }) => status === 'F' && date.startsWith(request.params['year'] ?? ''),
      );
      const campaigns = demoCampaigns.map(({ campaignId, name }) => {
        const total = sumOf(ofYear.filter(({ pledge }) => pledge.campaignId === campaignId));
        return { campaignId, campaignName: name, total };
      });
      return { year: Number(request.params['year']), campaigns: campaigns.filter(({ total }) => total > 0) };
    }),
    onGateway(`GET ${ofCampaign}`, (request) => {
      const { campaignId } = findCampaign(request.params['campaignId']);
      const year = request.query.get('year') ?? '';
      // The year is compared as the start of the date, so a shorter text such as 20 would match
      // many years.
      if (!/^\d{4}$/.test(year)) throw problem(400, 'year has four digits');
      const ofYear = given({ eeid: own(request), campaignId }).filter(({ date }) => date.startsWith(year));
      return { ...byStatus(ofYear), total: { year, total: sumOf(ofYear) } };
    }),
    onGateway(`POST ${ofCampaign}`, (request) => {
      const eeid = mayGive(request);
      const campaign = findCampaign(request.params['campaignId']);
      const choice = choiceIn(request, campaign, eeid, { isRecurring: 'boolean' });
      const { amount, companyId, deductionStartDate: from, isRecurring } = choice;
      const pledgeId = `G${++lastNumber}`;
      // A recurring pledge runs to the end of the campaign, or stays open if there is none.
      const until = isRecurring ? endOf(campaign) : from;
      pledges = [...pledges, { pledgeId, eeid, campaignId: campaign.campaignId, companyId, amount, from, until }];
      return { donationId: pledgeId };
    }),
    onGateway(`PUT ${ofCampaign}/:donationId`, (request) => {
      const eeid = mayGive(request);
      const before = scheduled(request, eeid);
      const { amount, companyId, deductionStartDate: from } = choiceIn(request, findCampaign(before.campaignId), eeid);
      // A single donation moves to its new day and stays single; a recurring one keeps its end.
      const until = before.until === before.from ? from : before.until;
      const changed = { ...before, amount, companyId, from, until };
      // Splits the pledge: a donation of 15 raised to 20 keeps its taken deductions at 15 under a
      // new id, while the changed part keeps the known id.
      pledges = pledges.flatMap((one) => (one === before ? [...endBefore(before), changed] : one));
    }),
    onGateway(`DELETE ${ofCampaign}/:donationId`, (request) => {
      const before = scheduled(request, mayGive(request));
      pledges = pledges.flatMap((one) => (one === before ? endBefore(before) : one));
    }),
  ];
}

/** What people give through their pay. */
export const giving: Area = {
  // Follows the same user name as `mayGive`, so the page and the routes agree on who may give.
  flags: ({ username }) => ({ CORE_MYSELF_GIVING_VIEW: true, CORE_MYSELF_GIVING_EDIT: username !== ONLY_LOOKS }),
  routes,
};
