import { selmoTime } from '../../selmo';
import { tavroTime } from '../../tavro';
import { workforceTime } from '../../workforce';
import { ClockProduct } from './clock-views';

/** Whoever has several sees the clock of the first. */
export const CLOCK_PRODUCTS: readonly ClockProduct[] = [selmoTime.clock, tavroTime.clock, workforceTime.clock];
