/**
 * The shared scheme, the company's colour first: neighbours differ in lightness as well as in hue, and each stands out on
 * a card and on the page.
 */
export const CHART_COLORS = [
  'var(--orvo_sys_color_brand_onLight)',
  '#2f8fd0',
  '#cc7300',
  '#55893c',
  '#7d4b96',
  '#b8405e',
  '#747f86',
  '#9c7a10',
] as const;

export const chartColor = (index: number): string => CHART_COLORS[index % CHART_COLORS.length];
