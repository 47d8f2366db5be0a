/** In pixels, where nobody has asked for another one. */
const USUAL_SIZE = 17;

/**
 * An iPhone tells its text size only through this font. The head takes it for a moment: it is never drawn. Pages hold twice
 * the usual size, and their smallest letters can't be smaller.
 */
export function takeTextSize({ head, documentElement }: Document): void {
  head.style.font = '-apple-system-body';
  const size = parseFloat(getComputedStyle(head).fontSize);
  head.style.font = '';
  documentElement.style.fontSize = `${Math.min(200, Math.max(100, (size / USUAL_SIZE) * 100))}%`;
}
