import { formatDate, formatTime } from '../../../../core/dates/date-format';
import { UnsyncedPunch } from './offline-punch.state';

/** When those were made that the server has refused, for whoever has to be told. */
export const refusedPunches = (kept: readonly UnsyncedPunch[], language: string): string =>
  kept
    .filter(({ isRefused }) => isRefused)
    .map(({ punchTime }) => Number(punchTime) * 1_000)
    .map((time) => `${formatDate(time, language)} ${formatTime(time, language)}`)
    .join('; ');
