import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';
import { cutAtFlaggedWords } from './flagged-words';

test('marks whole words, whatever their case, the blocking ones first', () => {
  const marked = (text: string) =>
    cutAtFlaggedWords(text, ['bad', 'b.d'], ['lazy', 'bad', 'très lent']).flatMap((piece) =>
      piece.flag ? `${piece.flag}: ${piece.text}` : [],
    );
  expect(marked('Bad badger, LAZY bird, très lent!')).toEqual(['block: Bad', 'warn: LAZY', 'warn: très lent']);
  expect(cutAtFlaggedWords('Fine', [], [''])).toEqual([{ text: 'Fine' }]);
});

test('tells each change, and below the field what is wrong with the text', async () => {
  const field = await mount(
    'orvo-text-area-highlight',
    '<orvo-text-area-highlight label="Answer" max-chars="20" block-notice="Blocked" length-notice="Too long"></orvo-text-area-highlight>',
  );
  const told = vi.fn();
  field.addEventListener('handleOnChange', (event) => told(event.detail));
  await userEvent.type(page.getByRole('textbox', { name: 'Answer' }), 'So lazy');
  expect(told.mock.lastCall).toEqual(['So lazy']);
  field.newFlaggedWords = { flaggedBlockWords: ['lazy'], flaggedWarnWords: [] };
  await expect.element(page.getByRole('status')).toHaveTextContent('');
  field.blockEnabled = true;
  await expect.element(page.getByRole('status')).toHaveTextContent('Blocked');
  field.value = 'A kind and rather long answer';
  await expect.element(page.getByRole('status')).toHaveTextContent('Too long');
  field.value = null; // a form reset
  await expect.element(page.getByRole('textbox')).toHaveValue('');
  const isWrong = () => page.getByRole('textbox').element().getAttribute('aria-invalid');
  expect(isWrong()).toBeNull();
  field.error = true; // an answer is missing
  await expect.poll(isWrong).toBe('true');
});
