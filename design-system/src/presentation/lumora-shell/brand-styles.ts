import { readableOnLight } from '../../foundation/background-color';
import type { BrandTheme } from '../../foundation/design-system-store';

const styleId = 'lumora-theming';

/** Colours come from the company's settings: anything else must not get into the style sheet. */
const colorOrNothing = (value: string | null | undefined): string | undefined =>
  value && CSS.supports('color', value) ? value : undefined;

/** Puts the company's colours on the root, where every element and overlay finds them. */
export function applyBrandStyles(theme: BrandTheme | undefined): void {
  const background = colorOrNothing(theme?.brand?.background);
  const contrast = colorOrNothing(theme?.brand?.contrast);
  const colors = {
    '--orvo-brand': background,
    '--orvo-brand-contrast': contrast,
    '--orvo-brand-on-light': background && readableOnLight(background),
  };
  const rules = Object.entries(colors).flatMap(([name, value]) => (value ? [`${name}: ${value};`] : []));
  const existing = document.getElementById(styleId);
  const style = existing ?? document.head.appendChild(document.createElement('style'));
  style.id = styleId;
  style.textContent = `:root { ${rules.join(' ')} }`;
}
