/** A finger is the main pointer. A laptop with a touch screen hovers with its mouse and isn't meant. */
export const isTouchDevice = (): boolean =>
  navigator.maxTouchPoints > 0 && matchMedia('(hover: none) and (pointer: coarse)').matches;

let lastId = 0;

/** An id that no other element of the page has. */
export const uniqueId = (prefix: string): string => `${prefix}-${++lastId}`;
