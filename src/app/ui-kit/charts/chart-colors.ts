/** The shared scheme: neighbours differ in lightness as well as in hue, and each stands out on the card's ground. */
export const CHART_COLORS = [
  '#005151',
  '#2f8fd0',
  '#cc7300',
  '#6fa84f',
  '#7d4b96',
  '#b8405e',
  '#8a9499',
  '#d9b036',
] as const;

export const chartColor = (index: number): string => CHART_COLORS[index % CHART_COLORS.length];
