/** Moves the decimal point, on the decimal digits: 1.005 moved by 2 is 100.5, where 1.005 * 100 is 100.49999999999999. */
export function shiftPoint(value: number, places: number): number {
  const [digits, exponent = '0'] = String(value).split('e');
  return Number(`${digits}e${Number(exponent) + places}`);
}

function roundAt(value: number, decimals: number, toWhole: (scaled: number) => number): number {
  if (!Number.isFinite(value)) return value;
  const places = Math.max(0, decimals);
  // sums carry binary noise in their last digits: 267.49999999999997 means 267.5
  const scaled = Number(shiftPoint(value, places).toFixed(10));
  return shiftPoint(toWhole(scaled), -places) + 0; // no negative zero
}

/** Ties go to the even digit, so that many rounded amounts don't drift in sum: 2.5 is 2, 3.5 is 4. */
export function roundHalfToEven(value: number, decimals: number): number {
  return roundAt(value, decimals, (scaled) => {
    const below = Math.floor(scaled);
    if (scaled - below !== 0.5) return Math.round(scaled);
    return below % 2 === 0 ? below : below + 1;
  });
}

/** Ties go upward, as people round by hand: 1.005 to two decimals is 1.01. */
export function roundHalfUp(value: number, decimals: number): number {
  return roundAt(value, decimals, Math.round);
}
