import { BrandingColors } from './custom-branding';

export const DEFAULT_BRAND = '#005151';
export const DEFAULT_CONTRAST = '#FFFFFF';

/** Colours come from a server and end in a style text: a name or value that is anything else is left out. */
export function safeColors(colors: unknown): BrandingColors {
  if (typeof colors !== 'object' || colors === null) return {};
  const isColor = (value: unknown): value is string =>
    typeof value === 'string' && /^(?:#[\da-f]{3,8}|[a-z]+|(?:rgb|hsl)a?\([\d\s.,%/]+\))$/i.test(value.trim());
  return Object.fromEntries(Object.entries(colors).filter(([name, value]) => /^[\w-]+$/.test(name) && isColor(value)));
}

/** Only pictures: an image element would also fetch what an address of another kind names. */
export const safeLogo = (logo: unknown): string | null =>
  typeof logo === 'string' && /^(?:data:image\/|https:\/\/)/i.test(logo) ? logo : null;

export const shellTheme = (colors: BrandingColors) => ({
  brand: { background: colors['--orvo-brand'], contrast: colors['--orvo-brand-contrast'] },
});

/** The page framework's own colours first, then everything that the company gave. */
export function brandingStyle(colors: BrandingColors): string {
  const primary = {
    '--ion-color-primary': colors['--orvo-brand'] ?? DEFAULT_BRAND,
    '--ion-color-primary-contrast': colors['--orvo-brand-contrast'] ?? DEFAULT_CONTRAST,
  };
  return [...Object.entries(primary), ...Object.entries(colors)].map(([name, value]) => `${name}: ${value}; `).join('');
}

/** "--orvo-brand" gives the class "custom-orvo-brand". */
export const brandingClasses = (colors: BrandingColors): string =>
  Object.keys(colors)
    .map((name) => `${name.replace('--', 'custom-')} `)
    .join('');
