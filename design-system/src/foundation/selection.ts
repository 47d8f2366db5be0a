export type SelectionState = boolean | 'mixed';

/** What one mark says about everything below it: all, none, or some. */
export function stateOfAll(states: Iterable<SelectionState>): SelectionState {
  const found = new Set(states);
  if (found.has('mixed') || found.size > 1) return 'mixed';
  return found.has(true);
}

/* eslint-disable @typescript-eslint/no-explicit-any -- values are whatever pages choose */

/** How an option's value is compared with the chosen one: a function, or the name of the property that tells them apart. */
export type CompareWith = string | ((optionValue: any, value: any) => boolean) | null | undefined;

export function isSameValue(compareWith: CompareWith, optionValue: any, value: any): boolean {
  if (typeof compareWith === 'function') return !!compareWith(optionValue, value);
  if (typeof compareWith !== 'string' || compareWith === '') return optionValue === value;
  if (optionValue === value) return true;
  const key = optionValue?.[compareWith];
  return key !== undefined && key === value?.[compareWith]; // two values without that property aren't the same thing
}
