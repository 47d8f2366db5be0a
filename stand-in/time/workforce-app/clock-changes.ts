/** The clock of the demo company, in New York: its two changes of a year, told as the product tells them. */

const HOUR = 3_600;
const [WINTER, SUMMER] = [-5 * HOUR, -4 * HOUR];

/** Months count from 0. */
function sunday(year: number, month: number, nth: number): string {
  const first = new Date(Date.UTC(year, month, 1)).getUTCDay();
  const day = 1 + ((7 - first) % 7) + (nth - 1) * 7;
  return new Date(Date.UTC(year, month, day)).toISOString().slice(0, 10);
}

export function clockChanges(year: number) {
  const spring = sunday(year, 2, 2);
  const autumn = sunday(year, 10, 1);
  return {
    defaultOffset: WINTER,
    transitions: [
      {
        dateTimeBefore: `${spring}T02:00:00`,
        dateTimeAfter: `${spring}T03:00:00`,
        offsetBefore: { totalSeconds: WINTER },
        offsetAfter: { totalSeconds: SUMMER },
      },
      {
        dateTimeBefore: `${autumn}T02:00:00`,
        dateTimeAfter: `${autumn}T01:00:00`,
        offsetBefore: { totalSeconds: SUMMER },
        offsetAfter: { totalSeconds: WINTER },
      },
    ],
  };
}
