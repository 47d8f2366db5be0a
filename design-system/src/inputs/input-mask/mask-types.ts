/*
 * Links the name of a mask type to its pattern and to the traits that a field needs to know:
 * float, number or custom, and which keypad suits it. The lookup table also decides the keypad, so
 * a type added there without being a float gets the telephone keypad. Two small helpers read the
 * text that a mask has formatted.
 */
import type { FactoryOpts } from 'imask';
import { config } from './mask-config';

export type MaskType =
  'phone' | 'currency' | 'credit-card' | 'percentage' | 'social-security' | 'custom-number' | 'custom-string';

/**
 * Partial because the two custom types have no entry; the lookups rely on getting undefined for
 * them.
 */
const masks: Partial<Record<MaskType, { formatted: FactoryOpts; generic: FactoryOpts }>> = {
  phone: { formatted: config.phone, generic: config.genericPhone },
  currency: { formatted: config.currency, generic: config.genericFloatMask },
  'credit-card': { formatted: config.creditCard, generic: config.genericCreditCardMask },
  percentage: { formatted: config.percentage, generic: config.genericFloatMask },
  'social-security': { formatted: config.socialSecurity, generic: config.genricSocialSecurityMask },
};

/** Nothing for a custom type, which brings its own pattern. The generic form takes the same input unformatted. */
export const getOrvoInputMaskConfig = (type: MaskType, generic = false): FactoryOpts | undefined =>
  masks[type]?.[generic ? 'generic' : 'formatted'];

export const isMaskFloat = (type: MaskType): boolean => type === 'currency' || type === 'percentage';

export const isMaskNumber = (type: MaskType): boolean => isMaskFloat(type) || type === 'custom-number';

export const isCustomMask = (type: MaskType): boolean => type === 'custom-number' || type === 'custom-string';

/**
 * Keeps digits and dots and drops the rest, the sign included: "-$1,234.50" gives "1234.50". Null
 * and undefined give an empty string.
 */
export const removeNonAlpha = (text: string | null | undefined): string => (text ?? '').replace(/[^\d.]/g, '');

/** Gives the input the keypad that fits its mask. */
export function setInputType(type: MaskType | undefined, input: HTMLInputElement): string | undefined {
  if (!type) return undefined;
  // Has to come before the table lookup: currency and percentage are in the table too, and would
  // otherwise get the keypad for whole numbers.
  if (isMaskFloat(type)) {
    input.type = 'text';
    input.inputMode = 'decimal';
  } else if (masks[type]) {
    input.type = 'tel';
    input.inputMode = 'numeric';
  } else {
    input.type = 'text';
    input.inputMode = 'text';
  }
  return input.type;
}

/**
 * An amount of zero counts as empty once it is padded: "$0.00" is reduced to "0.00". A bare "0"
 * does not match.
 */
export const isInputEmpty = (input: HTMLInputElement): boolean => ['', '0.00'].includes(removeNonAlpha(input.value));
