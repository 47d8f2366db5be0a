/*
 * Follows a name from the dictionary's transcription to the spelling that gets stored: sounds into
 * syllables, syllables into spellings, lookup over a fake HTTP backend, and the form's rules for a
 * spelling of one's own. The dictionary is the real service; only the backend beneath it is
 * replaced.
 */
import { HttpBackend, HttpResponse } from '@angular/common/http';
import { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { expect, test } from 'vitest';
import { getPhonemeGroupOfArpabet, getPhoneticSyllables, toSyllables } from './arpabet';
import { PronouncingDictionary } from './pronouncing-dictionary.service';
import { CUSTOM_SELECTION, finalSpelling, pronunciationForm } from './pronunciation-form';

// Stress digits and remarks after "#" are gone from the result. Without a vowel, as in "S T",
// everything stays one syllable.
test.each([
  ['AE1 N D R UW2', 'AE N D|R UW'],
  ['M AH0 HH AA1 L IY0 AH0', 'M AH|HH AA|L IY|AH'],
  ['G R EY1 S', 'G R EY S'],
  ['S T', 'S T'],
  ['K IH1 M  # a remark', 'K IH M'],
  ['T IY1 R N IY0 # name, irish', 'T IY R|N IY'],
])('%s has the syllables %s', (transcription, expected) => {
  const syllables = toSyllables(getPhonemeGroupOfArpabet(transcription));
  expect(syllables.map((one) => one.map(({ phoneme }) => phoneme).join(' ')).join('|')).toBe(expected);
});

test('only stressed vowels with two spellings stand in capitals; no dictionary has other sounds', () => {
  // A pair holds the two ways to write one vowel. "IY1" is stressed but has a single spelling, so
  // it stays small; "AH0" has two but no stress; "EH2" has both and gets capitals.
  expect(getPhoneticSyllables(getPhonemeGroupOfArpabet('K IY1 TH AH0 M EH2'))).toEqual([
    'k',
    'ee',
    '-',
    'th',
    ['u', 'uh'],
    '-',
    'm',
    ['E', 'EH'],
  ]);
  // The dictionary service relies on these errors: it catches them and drops the transcription.
  expect(() => getPhoneticSyllables(getPhonemeGroupOfArpabet('K IH1 '))).toThrow('No sound');
  expect(() => getPhoneticSyllables(getPhonemeGroupOfArpabet('5'))).toThrow('"5"');
});

/**
 * Keyed like the dictionary's files, by the first two letters. The first entry for "aalto" holds a
 * "?" that can't be read, so its spellings come from the second alone.
 */
const words: Readonly<Record<string, object>> = {
  gr: { grace: ['G R EY1 S'] },
  to: { tomas: ['T OW1 M AH0 S', 'T AH0 M AA1 S'] },
  aa: { aalto: ['AA1 L T OW0 ?', 'AA1 L T OW0'] },
};
const dictionary = (): PronouncingDictionary => {
  // Letters without an entry answer with an error, which the service turns into an empty list.
  const handle = ({ url }: HttpRequest<unknown>) => {
    const body = words[/(\w+)\.json/.exec(url)![1]];
    return body ? of(new HttpResponse({ body })) : throwError(() => new Error('offline'));
  };
  TestBed.configureTestingModule({ providers: [{ provide: HttpBackend, useValue: { handle } }] });
  return TestBed.inject(PronouncingDictionary);
};

// The name with fewer spellings is filled up with its first: "Grace" has two and "Tomas" four, so
// the third line is "grAYs tu-mOs". One unknown word, as in "Grace Lindqvist", leaves no
// suggestion at all.
test.each([
  ['Grace', ['grAYs', 'grAIs']],
  ['Tomás', ['toh-mus', 'toh-muhs', 'tu-mOs', 'tuh-mAHs']],
  ['Grace Tomas', ['grAYs toh-mus', 'grAIs toh-muhs', 'grAYs tu-mOs', 'grAYs tuh-mAHs']],
  ['Grace Lindqvist', []],
  ['Aalto', ['Ol-toh', 'AHl-toh']],
  ['Constructor', []],
  ['', []],
])('"%s" can be spelled %j', async (name, spellings) => {
  expect(await dictionary().getPronunciationSuggestions(name)).toEqual(spellings);
});

// The last spelling has 33 times 3 characters and one more, exactly the 100 allowed, so it fails
// for its double space at the end and not for its length.
test.each([
  ['', ['required']],
  ['LIND-kvist', []],
  ['a'.repeat(101), ['maxlength']],
  ['-ann', ['mustBeginAndEndWithLetters']],
  ['ann 2', ['mustBeginAndEndWithLetters', 'invalidCharacters']],
  ['an -na', ['moreThanOneNonLetterSeparator']],
  ['an\nna', ['mustBeginAndEndWithLetters', 'invalidCharacters']],
  [`${'ab '.repeat(33)} `, ['mustBeginAndEndWithLetters', 'moreThanOneNonLetterSeparator']],
])('the own spelling "%s" is wrong in %j', (spelling, errors) => {
  const { first } = pronunciationForm().controls;
  first.controls.custom.setValue(spelling);
  expect(first.valid).toBe(true); // nobody has chosen it
  first.controls.chosen.setValue(CUSTOM_SELECTION);
  expect(Object.keys(first.controls.custom.errors ?? {})).toEqual(errors);
  expect(finalSpelling(first)).toBe(spelling);
  // Choosing a suggestion disables the own spelling, which takes its errors out of the group's
  // validity.
  first.controls.chosen.setValue('my-uh');
  expect([first.valid, finalSpelling(first)]).toEqual([true, 'my-uh']);
});
