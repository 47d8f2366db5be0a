/** When clocks are changed, and by how much. */
export interface TimeZoneTransition {
  readonly dateTimeBefore: string;
  readonly dateTimeAfter: string;
  readonly offsetBefore: { readonly totalSeconds: number };
  readonly offsetAfter: { readonly totalSeconds: number };
}

/** A text without a zone is read as UTC. */
const secondsOf = (dateTime: string): number => Math.round(Date.parse(`${dateTime.replace(/z$/i, '')}Z`) / 1_000);
const textOf = (seconds: number): string => new Date(seconds * 1_000).toISOString().slice(0, -1);

/**
 * The server tells what a clock on the wall shows before and after a change. Those are two readings of one moment, which
 * is what has to be compared with a punch.
 */
export const asMoments = (transitions: readonly TimeZoneTransition[]): readonly TimeZoneTransition[] =>
  transitions.map((transition) => {
    const { dateTimeBefore, dateTimeAfter, offsetBefore, offsetAfter } = transition;
    if (secondsOf(dateTimeBefore) === secondsOf(dateTimeAfter)) return transition;
    return {
      ...transition,
      dateTimeBefore: textOf(secondsOf(dateTimeBefore) - offsetBefore.totalSeconds),
      dateTimeAfter: textOf(secondsOf(dateTimeAfter) - offsetAfter.totalSeconds),
    };
  });

/** What the server's clock showed when the phone made the punch, as in "2023-11-14t17:13:20.000". */
export function punchDateTime(
  transitions: readonly TimeZoneTransition[],
  defaultOffset: number,
  punchTime: number,
  log: (text: string) => void = () => undefined,
): string {
  const next = transitions.find(({ dateTimeAfter }) => secondsOf(dateTimeAfter) >= punchTime);
  const isBefore = next && secondsOf(next.dateTimeBefore) >= punchTime;
  const offset = next ? (isBefore ? next.offsetBefore : next.offsetAfter).totalSeconds : defaultOffset;
  const shifted = punchTime + offset;
  const result = textOf(shifted).toLowerCase();
  log(`Offset Loop: Punch from phone: ${textOf(punchTime).toLowerCase()} - ${punchTime}`);
  log(`Offset Loop: Punch Offset used: ${offset}`);
  log(`Offset Loop: Punch Final Version: ${result} - ${shifted}`);
  return result;
}
