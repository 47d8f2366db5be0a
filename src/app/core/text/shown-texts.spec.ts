/*
 * Follows one text through ShownTexts while the test decides when each language file comes. A
 * Subject per language takes the place of the request, and the title is read before and after each
 * arrival and after the switch of language.
 */
import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TranslocoService, provideTransloco } from '@jsverse/transloco';
import { Subject } from 'rxjs';
import { expect, test } from 'vitest';
import { ShownTexts } from './shown-texts';

test('a text is empty until it has come, and stays while those of another language are on their way', () => {
  const files: Record<string, Subject<Record<string, string>>> = { 'en-US': new Subject(), 'fr-CA': new Subject() };
  const arrive = (language: string, text: string) => {
    files[language]?.next({ pay: text });
    files[language]?.complete();
  };
  TestBed.configureTestingModule({
    providers: provideTransloco({
      config: { availableLangs: ['en-US', 'fr-CA'], defaultLang: 'en-US', reRenderOnLangChange: true },
      loader: class {
        getTranslation = (language: string) => files[language];
      },
    }),
  });
  const texts = TestBed.inject(ShownTexts);
  const title = computed(() => texts.of({ translationKey: 'pay' }));

  expect(title()).toBe('');
  arrive('en-US', 'Pay');
  expect(title()).toBe('Pay');
  TestBed.inject(TranslocoService).setActiveLang('fr-CA');
  // switchMap already waits for the French file, but `language` still holds en-US, and translate
  // passes that on instead of the active language.
  expect(title()).toBe('Pay');
  arrive('fr-CA', 'Paie');
  expect(title()).toBe('Paie');
});
