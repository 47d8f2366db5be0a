export const designSystemVersion = '5.6.4';

/** Pixels per rem: turns rem-based design sizes into the pixels that positions are computed in. */
export const rootFontSizePx = 16;
