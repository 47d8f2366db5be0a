import { BrandingColors } from './custom-branding';

const DEFAULT_BRAND = '#005151';
const DEFAULT_CONTRAST = '#FFFFFF';

const NAME = /^--[\w-]+$/;
const COLOR = /^(?:#(?:[\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})|[a-z]+|(?:rgb|hsl)a?\([\d\s.,%/]+\))$/i;

function isColor(value: unknown): value is string {
  if (typeof value !== 'string' || !COLOR.test(value.trim())) return false;
  // only a browser knows all names of colours
  return typeof CSS === 'undefined' || CSS.supports('color', value);
}

/** Colours come from a server and end in a style text: a name or value that is anything else is left out. */
export function safeColors(colors: unknown): BrandingColors {
  if (typeof colors !== 'object' || colors === null) return {};
  return Object.fromEntries(Object.entries(colors).filter(([name, value]) => NAME.test(name) && isColor(value)));
}

/** Only pictures: an image element would also fetch what an address of another kind names. */
export const safeLogo = (logo: unknown): string | null =>
  typeof logo === 'string' && /^(?:data:image\/|https:\/\/)/i.test(logo) ? logo : null;

export const shellTheme = (colors: BrandingColors) => ({
  brand: { background: colors['--orvo-brand'], contrast: colors['--orvo-brand-contrast'] },
});

/** The page framework's own colours first, then everything that the company gave. */
export function brandingStyle(colors: BrandingColors): string {
  // what the device has kept since the last run is checked as well
  const given = safeColors(colors);
  const primary = {
    '--ion-color-primary': given['--orvo-brand'] ?? DEFAULT_BRAND,
    '--ion-color-primary-contrast': given['--orvo-brand-contrast'] ?? DEFAULT_CONTRAST,
  };
  return [...Object.entries(primary), ...Object.entries(given)].map(([name, value]) => `${name}: ${value}; `).join('');
}

/** "--orvo-brand" gives the class "custom-orvo-brand". */
export const brandingClasses = (colors: BrandingColors, isInHost = false): string =>
  Object.keys(colors)
    .map((name) => `${name.replace('--', 'custom-')} `)
    .join('') + (isInHost ? 'padded-modal-forms' : '');
