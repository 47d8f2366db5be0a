/** A page whose views are counted. The analytics service knows it by an id of its own. */
export interface TrackedPage {
  /**
   * Shown in the list as it stands, without translation. An empty name would appear as an unknown
   * page.
   */
  readonly name: string;
  /**
   * Sent as the pageId of the usage request, and compared with the pageId of the answers to find
   * the name, so it must match to the letter, upper and lower case included. It must also be
   * unique within its list. Two entries with one id would be asked for twice but share one row;
   * the number of rows could then not reach the number of tracked pages, and the note that nothing
   * was viewed would not appear.
   */
  readonly id: string;
}

/**
 * Used when the development flag is off. The order here is the order in which the pages are asked
 * for, four at a time, so every entry adds a request to each full load. On screen the rows are
 * sorted by count instead, and the position here matters at most for equal counts. A page found in
 * both lists has a different id in each, as Pay Hub does, so an id can't be carried over from one
 * to the other.
 */
export const pageIdAnalyticsMappingData: readonly TrackedPage[] = [
  { name: 'Pay Hub', id: '6IuDWlXgACQLt9IburSC2-s7WIj' },
  { name: 'Pay Details', id: 'IQzfvImFnCmfTPT1TYiv7owHb0C' },
  { name: 'Pay History', id: 'N915Vi8RdDukEYj2RWxS1VfGkNf' },
  { name: 'Org Chart', id: 'jVYh5ozYx8OhTM5eVNyZs34YUfu' },
  { name: 'Inbox', id: 'JZNJCgq-Dgv7B2odwKu0AwLf5qV' },
  { name: 'Person Hub / Profile', id: '_tTMF6NQLm6l_c4gdosqHq4BIw9' },
  { name: 'My Team Hub', id: 'DsxEWDnD_IFuU3MPgg9uoVf1AAI' },
  { name: 'Search', id: 'pe8e4xKVet9VUsFvdCGo9UrUOh1' },
  { name: 'Benefits', id: 'ydU1udPCOgZZZp0dhfWuZk3mJ9Q' },
  { name: 'Directory', id: 'Jnfni8nIUDlktwSLSbsdwTrQ5Wm' },
  { name: 'Direct Deposit', id: 'mG84MUFaL7kFhS2_A8kgw3WAWVL' },
  { name: 'My Notes', id: 'F2cBR248DA7LOum15sj2ZGf66xC' },
  { name: 'My Goals', id: '8CEqetDTYK5pbJK5bYzIv-ZB3xL' },
  { name: 'My Competencies', id: 'GSzH_GsUtxZs59XsoZ0zuVanslY' },
  { name: 'Timesheet Tavro', id: 'qyITt_uu68LrqIAmprLd75IjFAo' },
  { name: 'Timeclock Tavro', id: 'tvriDoqVKlD2kF7R20GDATtBxa7' },
  { name: 'Time-Off Hub Tavro', id: 'R4GDZzxiL6LDSqZxRd8TpymAvYn' },
  { name: 'Team Timesheets Tavro', id: 'jzEmUtG7lryWdzu3qmtnmeaycMM' },
  { name: 'Team Time-Off Hub Tavro', id: 'LsCtZpN-jzUU857WP6uWDqskgbp' },
  { name: 'Timesheet Selmo', id: '4RTDWJIUXIlyLc7-GdN2XFU2VaC' },
  { name: 'Timeclock Selmo', id: 'yx0TxJDFv-KTYT2LBjfNHSv5voH' },
  { name: 'Time-Off Selmo', id: '6EGn_ds1dys2JThaFxr2-pM1ecf' },
  { name: 'Scheduling Selmo', id: 'Y56x030w5RCrw2nYhVVJDfPOLN4' },
  { name: 'Team Timesheet Selmo', id: 'OmzM-Es_pgO6ubwGsQGjVXN_Jx7' },
  { name: 'Team Time-Off Selmo', id: 'heKGPm60BJY0dscZVyfDQTpWfqm' },
  { name: 'Team Scheduling Selmo', id: 'SjC1MwUQI69wicd6oPvVJ3EIR6e' },
  { name: 'Timesheet WFM', id: 'hTdK9Gzd3-MgOgyto-d612b9a_I' },
  { name: 'Timeclock WFM', id: 'cwyywC9ntHFvhYS9QTP3UA7SGuI' },
  { name: 'Time-Off WFM', id: 'A3WI7VC0OvJa4A1eSenhW56nQf9' },
  { name: 'Scheduling WFM', id: '_S7Ru2pPlUXKfXwuYZEvbsj1sVS' },
  { name: 'Team Timesheet WFM', id: '1K0rLIFv6XU5JtKou7RAOEaLf4x' },
  { name: 'Team Time-Off WFM', id: 'ODpVZl71CGZpNsTUrZs1_4sx9Qk' },
  { name: 'Team Scheduling WFM', id: '3icJkgVRWwMwgHGLVJvY3ywG33t' },
  { name: 'Taxes', id: 'dNfBozp_SXSuxExdrO5TYAjPGt0' },
  { name: 'Retirement Plans', id: 'z2QWVNtrM4l6jYUYD9gItFDgyP8' },
  { name: 'Withholding Forms', id: 'MOpNGV5hvONKITxAQXhMDK8315O' },
  { name: 'Model My Pay', id: 'pL9-bj8jaU9h4nBCdXDZL1yXsez' },
  { name: 'Emergency Contacts', id: 'zCwXP15Qrtq3-yroSiwDhbu129p' },
  { name: 'Settings', id: 'b2AZYAW1FP2XfcjrcODqTqmCVk7' },
];

/** While the app is being developed, another account of the service counts. */
export const pageIdAnalyticsMappingDataDev: readonly TrackedPage[] = [
  { name: 'Home Page', id: 'hm9yArw6CJ4XySy_phTgGr0JRVJ' },
  { name: 'Pay Hub', id: 'DrLqLSYfeFx8i2yV7uSL5lSoPjH' },
  { name: 'News Hub', id: 'V0-rChgr8DML1SvReM4BYxsCw3e' },
  { name: 'Employee Summary', id: '-CdDew7NSLvxiaHVqkxWedivRdO' },
  { name: 'Giving', id: 'sRno41zB1CiRp32cI5PDnRuYq6z' },
  { name: 'HRSD Knowledge Base', id: '5A8m7ym4y-QJFN2MGLjAxt35oUy' },
];
