import { QuicklinkPreferences } from '../../core/app-state';
import { Quicklink } from './quicklink';

/** First what the user has put in order, then what is on by default and has no place yet. */
export function enabledQuicklinks(
  available: readonly Quicklink[],
  preferences: QuicklinkPreferences | null,
): readonly Quicklink[] {
  const byId = new Map(available.map((link) => [link.id, link]));
  const chosen = Object.entries(preferences ?? {});
  const hidden = new Set(chosen.filter(([, { hidden }]) => hidden).map(([id]) => id));
  const placed = chosen
    .filter(([id]) => !hidden.has(id) && byId.has(id))
    .sort(([, a], [, b]) => a.order - b.order)
    .map(([id]) => byId.get(id)!);
  return [...placed, ...available.filter((link) => link.defaultOn && !hidden.has(link.id) && !placed.includes(link))];
}
