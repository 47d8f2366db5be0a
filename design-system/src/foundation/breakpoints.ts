/** Window widths in pixels that the elements agree on. */
export const breakpoints = { XS: 600, L: 1024, XXXL: 1440 };

export type ScreenSize = 'mobile' | 'tablet' | 'large';

export function screenSizeOf(width: number): ScreenSize {
  if (width < breakpoints.XS) return 'mobile';
  return width < breakpoints.L ? 'tablet' : 'large';
}
