import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { TranslocoTestingModule } from '@jsverse/transloco';
import { describe, expect, it } from 'vitest';
import { getErrorMessageKey, toErrorMessages } from './error-messages';
import { ToastFromErrorService } from './toast-from-error.service';
import { ShowTranslatedToast, ToastType } from './toast.actions';

const known = { defaultError: { type: 'mobile.known' } };
const generic = { messageTranslations: [{ id: 'mobile.core.error' }] };

describe('what a banner says of an error', () => {
  it.each([
    [known, { messageTranslations: [{ id: 'mobile.known' }] }],
    [new HttpErrorResponse({ error: known }), { messageTranslations: [{ id: 'mobile.known' }] }],
    [{ defaultError: { message: 'Closed on Sunday' } }, { messages: ['Closed on Sunday'] }],
    [{ defaultError: {} }, generic],
    [new Error('x'), generic],
    [null, generic],
  ])('%j', (error, messages) => expect(toErrorMessages(error)).toEqual(messages));

  it.each([
    [null, null],
    [{ messageTranslations: [], messages: [] }, 'mobile.core.error'],
    [{ messageTranslations: [], messages: ['Closed'] }, 'Closed'],
    [{ messageTranslations: [{ id: 'mobile.known' }], messages: ['Closed'] }, 'mobile.known'],
  ])('the first text of %j is %s', (record, key) => expect(getErrorMessageKey(record)).toBe(key));
});

it.each([
  [known, 'mobile.known'],
  [{ defaultError: { type: 'mobile.of-a-newer-server' } }, 'mobile.core.error'],
  [undefined, 'mobile.core.error'],
])('makes a toast of %j that has a text', (error, translationKey) => {
  const langs = { en: { 'mobile.known': 'Known' } };
  TestBed.configureTestingModule({
    imports: [
      TranslocoTestingModule.forRoot({
        langs,
        preloadLangs: true,
        translocoConfig: { availableLangs: ['en'], defaultLang: 'en' },
      }),
    ],
  });
  const toast = TestBed.inject(ToastFromErrorService).createToastFromError(error, 'id', ToastType.Danger);
  expect(toast).toEqual(ShowTranslatedToast({ payload: { id: 'id', translationKey, type: ToastType.Danger } }));
});
