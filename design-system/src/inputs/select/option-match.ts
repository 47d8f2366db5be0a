import { startsWith } from '../../foundation/type-ahead';

/**
 * The option that typed letters lead to: from the current one on, and round from the start. One letter pressed again and
 * again goes through all that begin with it; a longer text stays where it still fits.
 */
export function optionAfterTyping<T extends { label: string }>(
  options: readonly T[],
  typed: string,
  current: T | undefined,
): T | undefined {
  const matches = (text: string) => options.filter(({ label }) => startsWith(label, text));
  let text = typed;
  let candidates = matches(text);
  if (!candidates.length && new Set(typed).size === 1) candidates = matches((text = typed[0]));
  if (!text) return undefined;
  const place = current ? candidates.indexOf(current) : -1;
  if (text.length > 1 && place >= 0) return current;
  const isInside = place > 0 && place < candidates.length - 1;
  return candidates.slice(isInside ? place : 0).find((option) => option !== current);
}
