import { numberFormatter } from './number-formatter';

const writesComma = (language: string): boolean =>
  numberFormatter(language || undefined, {})
    .formatToParts(0.5)
    .some(({ type, value }) => type === 'decimal' && value === ',');

/**
 * Where people write 25,50, a browser that speaks English leaves the comma out of a number field, and makes 2550 of it. A
 * point is taken by all of them. It goes for every such field, those inside the elements included.
 */
export function takeDecimalCommas(document: Document): void {
  document.addEventListener('beforeinput', (event) => {
    const { data } = event;
    const [field] = event.composedPath();
    if (!(field instanceof HTMLInputElement) || field.type !== 'number') return;
    // with a point in it, it isn't written in that way
    if (!data || !/^[^.,]*,[^.,]*$/.test(data) || !writesComma(document.documentElement.lang)) return;
    event.preventDefault();
    // a number field tells nobody where its cursor stands
    document.execCommand('insertText', false, data.replace(',', '.').replace(/\s/g, ''));
  });
}
