import { offsetAt } from '../../../core/dates/instant';

type Flag = 'T' | 'F';
const flagOf = (value: boolean): Flag => (value ? 'T' : 'F');

/** How the device's clock stands to Greenwich, in milliseconds to the east; the server knows no names of zones. */
export interface SelmoTimeZone {
  readonly tzOffset: number;
  readonly rightNowInDST: Flag;
  readonly tzDSTObserved: Flag;
  readonly rawOffset: number;
}

/** Summer time is whatever is ahead, in January as in July. */
export function timeZoneAt(now: Date): SelmoTimeZone {
  const offsetOnFirstOf = (month: number) => offsetAt(new Date(now.getFullYear(), month, 1).getTime());
  const [january, july] = [offsetOnFirstOf(0), offsetOnFirstOf(6)];
  const [rawOffset, summer] = [Math.min(january, july), Math.max(january, july)];
  const tzOffset = offsetAt(now.getTime());
  const hasSummer = rawOffset !== summer;
  return {
    tzOffset,
    rightNowInDST: flagOf(hasSummer && tzOffset === summer),
    tzDSTObserved: flagOf(hasSummer),
    rawOffset,
  };
}
