/**
 * Turns a byte count into the largest decimal unit that fits: 1500 gives 1.5 kb, 0.5 gives 4 bit.
 */
export type FileSizeUnit = 'gb' | 'mb' | 'kb' | 'byte' | 'bit';

const units: [FileSizeUnit, number][] = [
  ['gb', 1000 ** 3],
  ['mb', 1000 ** 2],
  ['kb', 1000],
  ['byte', 1],
  ['bit', 1 / 8],
];

export function toFileSizeUnit(bytes: number): { value: number; unit: FileSizeUnit } {
  // The first fit wins, so units must run downwards; 0 fits none and becomes 0 bit.
  const [unit, divisor] = units.find(([, size]) => size <= bytes) ?? units[units.length - 1];
  return { value: bytes / divisor, unit };
}
