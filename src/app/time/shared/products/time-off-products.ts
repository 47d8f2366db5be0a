/*
 * Gathers the products' entries for time off into two ordered lists, one of them for teams.
 */
import { coreTime } from '../../core';
import { selmoTime } from '../../selmo';
import { tavroTime } from '../../tavro';
import { workforceTime } from '../../workforce';
import { TeamTimeOffProduct, TimeOffProduct } from './time-off-views';

/** In the order in which they stand on a page. */
export const TIME_OFF_PRODUCTS: readonly TimeOffProduct[] = [
  coreTime.off,
  workforceTime.off,
  tavroTime.off,
  selmoTime.off,
];

/**
 * The order counts: `teamSmartLabel` takes the first label in it that isn't empty, so a move can
 * change which count is shown.
 */
export const TEAM_TIME_OFF_PRODUCTS: readonly TeamTimeOffProduct[] = [
  tavroTime.teamOff,
  selmoTime.teamOff,
  workforceTime.teamOff,
];
