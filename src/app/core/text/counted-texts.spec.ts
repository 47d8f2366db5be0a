/*
 * Checks CountedTexts through a real TranslocoService: each row sets up the service with its
 * language active, stores one text and compares what translate gives.
 */
import { TestBed } from '@angular/core/testing';
import { TRANSLOCO_TRANSPILER, TranslocoService, provideTransloco } from '@jsverse/transloco';
import { expect, test } from 'vitest';
import { CountedTexts } from './counted-texts';

const TEXTS = {
  'en-US': '{{name}}: {hours, plural, one {# hour} other {# hours}}',
  'fr-CA': '{{name}} : {hours, plural, one {# heure} other {# heures}}',
};

// French counts 1.5 as "one" but 1,000,000 as "many"; the text has no such form, so "other" steps
// in.
test.each([
  ['en-US', 1, 'Vacation: 1 hour'],
  ['en-US', 1.5, 'Vacation: 1.5 hours'],
  ['en-US', 0, 'Vacation: 0 hours'],
  ['fr-CA', 1.5, 'Vacation : 1,5 heure'],
  ['fr-CA', 1_000_000, 'Vacation : 1 000 000 heures'],
] as const)('%s counts %d', (language, hours, text) => {
  TestBed.configureTestingModule({
    providers: [
      provideTransloco({ config: { availableLangs: ['en-US', 'fr-CA'], defaultLang: language, prodMode: true } }),
      { provide: TRANSLOCO_TRANSPILER, useClass: CountedTexts },
    ],
  });
  const texts = TestBed.inject(TranslocoService);
  texts.setTranslation({ hours: TEXTS[language] }, language);
  // French groups digits with no-break spaces, which are made plain before comparing.
  expect(texts.translate<string>('hours', { name: 'Vacation', hours }).replace(/\s/g, ' ')).toBe(text);
});
