import { designSystemStore } from './design-system-store';
import { highEmphasisOnLight } from './palette';

export interface ThemeColors {
  background: string | undefined;
  buttonText: string | undefined;
  text: string | undefined;
}

/** Colours of a page's header. Overlays stay neutral, so that they stand out from a branded page. */
export function themeColors(isOverlay: boolean): ThemeColors {
  const brand = isOverlay ? undefined : designSystemStore.get('theme')?.brand;
  const background = brand?.background ?? undefined;
  const text = background && (brand?.contrast ?? undefined);
  return { background, buttonText: text, text };
}

type Colorable = HTMLElement & { color?: string };

/** Gives the buttons of a header the colour that can be read on it. */
export function recolorButtons(buttons: Iterable<Element>, isOverlay: boolean): void {
  const color = isOverlay ? highEmphasisOnLight : themeColors(false).buttonText;
  for (const button of buttons) {
    const inside = button.shadowRoot ?? button;
    const inner = inside.querySelector<HTMLElement>('.orvo-button-inner');
    if (inner) inner.style.color = color ?? '';
    const icons = new Set([...inside.querySelectorAll('orvo-icon'), ...button.querySelectorAll('orvo-icon')]);
    for (const icon of icons) (icon as Colorable).color = color;
  }
}
