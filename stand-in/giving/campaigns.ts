/*
 * Holds the fixed campaigns that employees can give to, and the shape that describes one. The
 * entries are constant: what people pledge is kept elsewhere and added to `pledgedByOthers` when a
 * campaign is asked for. Ends are counted in days from the current day, so the list doesn't age.
 * Between them the entries cover the cases a page has to show, such as no end, an end today, no
 * goal, a goal already passed and no picture.
 */
import type { CampaignPicture } from './campaign-pictures';

export interface DemoCampaign {
  /**
   * Pledges point to a campaign by this plain string, so the compiler doesn't notice a renamed
   * one. A pledge whose id is no longer in the list makes the lookup of its campaign name answer
   * 404.
   */
  readonly campaignId: string;
  readonly name: string;
  /**
   * HTML, sent exactly as it is written here, with its tags and attributes.
   */
  readonly description: string;
  /**
   * Without it the campaign goes out with an empty image address, as RELIEF does.
   */
  readonly picture?: CampaignPicture;
  /** The company keeps the picture itself: it is asked for by its own. */
  readonly hasStoredPicture?: true;
  /** Days from the stand-in's today. */
  readonly endsIn?: number;
  readonly isTaxDeductible: boolean;
  /**
   * Sent as it stands; the pledged total doesn't include what the company adds.
   */
  readonly companyMatch: number;
  /**
   * May be 0, as for WATER and RELIEF. Nothing stops donations once it is reached: READING stands
   * at 5,210 of 5,000.
   */
  readonly goal: number;
  /** By everybody who can't sign in here. */
  readonly pledgedByOthers: number;
  /**
   * Checked when a donation is set up: a recurring one is refused where this is false.
   */
  readonly allowRecurring: boolean;
  /**
   * Suggestions for the form. Another amount is accepted too, as long as it is above 0 and within
   * the general maximum.
   */
  readonly presetAmounts: readonly number[];
}

/**
 * The order counts, because the list is handed out in pages of six: the first page ends with
 * BIKES, the second holds RELIEF and MUSIC. Yearly totals by campaign follow the same order.
 */
export const demoCampaigns: readonly DemoCampaign[] = [
  {
    campaignId: 'HARVEST',
    name: 'Harvest Table food pantry',
    description:
      '<p>Harvest Table gives fresh food to <strong>1,200 families</strong> near our plants every week. No questions asked, no forms to fill in.</p><p>What your donation buys:</p><ul><li>$10: vegetables for a family for a week</li><li>$25: breakfast for a school class</li><li>$50: the fuel for a day of deliveries</li></ul><p>Volunteers from three of our lines pack boxes there on the first Saturday of the month. <a href="https://harvest-table.example" onclick="alert(1)">Join them</a>.</p>',
    picture: 'pantry',
    isTaxDeductible: true,
    companyMatch: 50,
    goal: 40_000,
    pledgedByOthers: 26_340,
    allowRecurring: true,
    presetAmounts: [10, 25, 50],
  },
  {
    campaignId: 'TREES',
    name: 'A thousand trees for the lakeshore',
    description:
      '<p>The storms of last autumn have taken most of the old willows along the north shore. The town plants new ones, and we pay for every second tree.</p>',
    picture: 'trees',
    endsIn: 24,
    isTaxDeductible: true,
    companyMatch: 100,
    goal: 15_000,
    pledgedByOthers: 9_875,
    allowRecurring: false,
    presetAmounts: [15, 30, 60],
  },
  {
    campaignId: 'READING',
    name: 'Reading hour at Elm Street School',
    description:
      '<p style="color: #23395b">New books for the library, and a reading corner where nobody has to whisper.</p><p>The children write to everybody who gives.</p>',
    picture: 'books',
    hasStoredPicture: true,
    endsIn: 0,
    isTaxDeductible: true,
    companyMatch: 0,
    goal: 5_000,
    pledgedByOthers: 5_210,
    allowRecurring: false,
    presetAmounts: [5, 10, 20],
  },
  {
    campaignId: 'WATER',
    name: 'Clean water for the villages where our cocoa grows',
    description:
      '<p>A well takes four weeks to dig and serves 300 people for twenty years. The growers choose where it stands.</p>',
    picture: 'water',
    endsIn: 160,
    isTaxDeductible: false,
    companyMatch: 25,
    goal: 0,
    pledgedByOthers: 18_420.5,
    allowRecurring: true,
    presetAmounts: [20, 40, 80],
  },
  {
    campaignId: 'SHELTER',
    name: 'Warm beds at the Harbor Street shelter',
    description: '<p>Thirty beds, a hot meal and somebody who listens, on every night below freezing.</p>',
    picture: 'shelter',
    endsIn: 75,
    isTaxDeductible: true,
    companyMatch: 50,
    goal: 22_000,
    pledgedByOthers: 7_150,
    allowRecurring: true,
    presetAmounts: [10, 25, 50],
  },
  {
    campaignId: 'BIKES',
    name: 'Bikes to work',
    description: '<p>Our workshop repairs old bicycles for people who have no other way to their first job.</p>',
    picture: 'bikes',
    isTaxDeductible: false,
    companyMatch: 0,
    goal: 3_000,
    pledgedByOthers: 640,
    allowRecurring: true,
    presetAmounts: [5, 15, 30],
  },
  {
    campaignId: 'RELIEF',
    name: 'Colleagues in need',
    description:
      '<p>A fund for people who work here and whom a fire, a flood or an illness has hit. A board of colleagues decides within two days.</p>',
    isTaxDeductible: false,
    companyMatch: 100,
    goal: 0,
    pledgedByOthers: 31_905,
    allowRecurring: true,
    presetAmounts: [10, 20, 40],
  },
  {
    campaignId: 'MUSIC',
    name: 'Instruments for the youth orchestra',
    description:
      '<p>Forty children wait for an instrument. Twelve violins, four cellos and a timpani are on the list.</p>',
    picture: 'music',
    endsIn: 46,
    isTaxDeductible: true,
    companyMatch: 0,
    goal: 9_000,
    pledgedByOthers: 2_260,
    allowRecurring: false,
    presetAmounts: [10, 25, 50],
  },
];
