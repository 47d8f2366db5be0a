/*
 * Holds the input patterns as plain option objects for the mask engine, formatted ones beside bare
 * ones that take digits alone. One set of number options is used by itself and as a block inside
 * the currency and percentage patterns. Currency is the one entry that needs code: its function
 * picks between two patterns on each change.
 */
import type { FactoryOpts, MaskedDynamic } from 'imask';

/**
 * `min: 0` keeps a minus out of the number, so a negative currency amount gets its sign from fixed
 * text in a second pattern.
 */
const numberMask = {
  mask: Number,
  scale: 2,
  min: 0,
  padFractionalZeros: true,
  normalizeZeros: true,
  thousandsSeparator: ',',
  radix: '.',
  mapToRadix: ['.'],
};

/** "-" typed anywhere makes the amount negative, "+" positive again. */
function chooseSign(typed: string, masked: MaskedDynamic) {
  // This order has to match the order of the patterns in `currency.mask`.
  const [positive, negative] = masked.compiledMasks;
  const focused = document.activeElement;
  // With nothing typed, as in a deletion, a caret at position 0 picks the positive pattern even if
  // the value still begins with "-".
  if (!typed && focused instanceof HTMLInputElement && focused.selectionStart === 0) return positive;
  if (typed === '-') return negative;
  if (typed === '+') return positive;
  // Other input keeps the current sign: "-$5" and a typed "6" stay negative.
  return (masked.value + typed).startsWith('-') ? negative : positive;
}

/** In the pattern notation of the mask engine: 0 is a digit; `lazy` shows fixed text only as the user reaches it. */
export const config = {
  phone: { mask: '(000) 000-0000', lazy: true },
  genericPhone: { mask: '0000000000' },
  genericFloatMask: { mask: /^\d+\.?\d*$/ },
  numberMask,
  currency: {
    mask: [
      { mask: '$num', blocks: { num: numberMask }, lazy: true },
      { mask: '-$num', blocks: { num: numberMask }, lazy: true },
    ],
    dispatch: chooseSign,
  },
  percentage: { mask: 'numberMask%', blocks: { numberMask }, lazy: true },
  creditCard: {
    mask: [
      { mask: '0000 000000 00000', lazy: true },
      { mask: '0000 0000 0000 0000', lazy: true },
    ],
  },
  genericCreditCardMask: { mask: '0000000000000000' },
  socialSecurity: { mask: '000-00-0000', lazy: true },
  genricSocialSecurityMask: { mask: '000000000' },
} satisfies Record<string, FactoryOpts>;
