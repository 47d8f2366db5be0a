import { designSystemStore } from './design-system-store';

export interface BackgroundColor {
  /** As computed, for example "rgba(255, 255, 255, 1)". */
  color: string;
  red: number;
  green: number;
  blue: number;
  alpha: number;
  element?: Element;
}

const white: BackgroundColor = { color: 'rgba(255, 255, 255, 1)', red: 255, green: 255, blue: 255, alpha: 1 };
const rgb = /^rgba?\(\s*(\d+)[,\s]+(\d+)[,\s]+(\d+)(?:\s*[,/]\s*([\d.]+))?\s*\)$/;

/** A page of fifty buttons would otherwise walk up to the body fifty times. */
const cacheMilliseconds = 1000;
let cache = new WeakMap<Element, { record: BackgroundColor; at: number }>();

export function resetBackgroundColorCache(): void {
  cache = new WeakMap();
}

/** What lies behind an element on the screen: for slotted content that is the slot's surroundings. */
const surrounding = (element: Element): Element | null =>
  element.assignedSlot ?? element.parentElement ?? (element.getRootNode() as Partial<ShadowRoot>).host ?? null;

function ownBackground(element: Element): BackgroundColor | undefined {
  const color = getComputedStyle(element).backgroundColor;
  if (color === 'rgba(0, 0, 0, 0)') return undefined;
  const [, red, green, blue, alpha] = rgb.exec(color) ?? [];
  if (red === undefined) return undefined;
  return { color, red: +red, green: +green, blue: +blue, alpha: Number(alpha ?? 1) || 1, element };
}

export function getEffectiveBackgroundColor(element: Element | null | undefined): BackgroundColor {
  if (!element) return white;
  const known = cache.get(element);
  if (known && performance.now() - known.at < cacheMilliseconds) return known.record;
  const isPage = element === document.body || element === document.documentElement;
  const record =
    ownBackground(element) ?? (isPage ? { ...white, element } : getEffectiveBackgroundColor(surrounding(element)));
  cache.set(element, { record, at: performance.now() });
  return record;
}

/** The colour behind the element, as CSS writes it. Who asks while it renders is drawn again in another theme. */
export function getParentBackground(element: Element): string {
  designSystemStore.get('theme');
  const { color, red, green, blue, alpha, element: painted } = getEffectiveBackgroundColor(surrounding(element));
  if (alpha === 1 || !painted) return color;
  // such as the light shade of a row under the pointer: what lies behind it shows through
  const behind = channels(getParentBackground(painted)) ?? [255, 255, 255];
  const mixed = [red, green, blue].map((value, at) => Math.round(value * alpha + behind[at] * (1 - alpha)));
  return `rgb(${mixed.join(', ')})`;
}

function channels(color: string): number[] | undefined {
  const [, red, green, blue] = rgb.exec(color.trim()) ?? [];
  if (red !== undefined) return [+red, +green, +blue];
  const [hex] = /(?<=^#)([\da-f]{6}|[\da-f]{3})/i.exec(color.trim()) ?? [];
  if (!hex) return undefined;
  const pairs = hex.length === 3 ? [...hex].map((digit) => digit + digit) : (hex.match(/../g) ?? []);
  return pairs.map((pair) => parseInt(pair, 16));
}

/** Relative luminance, 0 (black) to 1 (white); a colour that can't be read counts as white. */
function luminance(color: string): number {
  const [red, green, blue] = (channels(color) ?? [255, 255, 255])
    .map((value) => value / 255)
    .map((value) => (value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4));
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

export function contrastRatio(one: string, other: string): number {
  const [dark, light] = [luminance(one), luminance(other)].sort((a, b) => a - b);
  return (light + 0.05) / (dark + 0.05);
}

/** White text reads better on it than black text does. */
export const isDarkColor = (color: string): boolean => contrastRatio(color, '#fff') > contrastRatio(color, '#000');
export const isLightColor = (color: string): boolean => !isDarkColor(color);

/** The colour itself, or darkened as far as text on the page's light background needs it. */
export function readableOnLight(color: string): string {
  const parts = channels(color);
  if (!parts) return color;
  const darkened = (share: number) => `rgb(${parts.map((value) => Math.round(value * share)).join(', ')})`;
  let share = 1;
  while (share > 0 && contrastRatio(darkened(share), '#f5f4f2') < 4.5) share -= 0.05;
  return share === 1 ? color : darkened(share);
}
