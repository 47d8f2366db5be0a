/*
 * Follows the choice of a language from LanguageChoice through store and effects to a fake server;
 * the selector is a mock. After the setup one request for the languages is already waiting, so
 * each test answers that first. A choice is then made by calling the `onApply` that the mock was
 * given, and the tests look at requests, toasts and the recorded actions.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { Actions, provideEffects } from '@ngrx/effects';
import { Action, Store, provideState } from '@ngrx/store';
import { beforeEach, expect, it, vi } from 'vitest';
import { authActions } from '../../auth/session/auth.actions';
import { ShowTranslatedToast } from '../../core/errors/toast.actions';
import { GATEWAY, gatewayForTests } from '../../core/http/gateway.fixtures';
import { AppLoadingService } from '../../core/overlays/app-loading.service';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { SelectorConfig } from '../../ui-kit/selector/selector.model';
import { SelectorService } from '../../ui-kit/selector/selector.service';
import { LanguageChoice } from './language-choice.service';
import { UserPreferenceEffects } from './user-preference.effects';
import { userPreferenceFeature } from './user-preference.state';

const french = { code: 'FR', isoCultureCode: 'fr-CA', description: 'Français (Canada)' };
const chooser = { show: vi.fn((_: SelectorConfig) => Promise.resolve()) };
let said: Action[];
let server: HttpTestingController;
let choice: LanguageChoice;

/**
 * expectOne throws unless exactly one such request is waiting, so each call also proves that none
 * was sent twice.
 */
const languages = () => server.expectOne(`${GATEWAY}/api/v1/languages`);
/**
 * Gives the translation keys of the toasts in the order they were dispatched and drops other
 * actions.
 */
const toasts = () =>
  said.flatMap((action) =>
    action.type === ShowTranslatedToast.type
      ? [(action as ReturnType<typeof ShowTranslatedToast>).payload.translationKey]
      : [],
  );

beforeEach(() => {
  // The mock is shared by all tests; calls left from an earlier one would spoil `calls[0]` and
  // toHaveBeenCalledOnce.
  chooser.show.mockClear();
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideKeysAsTexts(),
      provideRouter([{ path: '**', children: [] }]),
      provideState(userPreferenceFeature),
      provideState({ name: 'auth', reducer: (state = { preferences: { legacyPellixLanguageCode: 'FR' } }) => state }),
      provideEffects(UserPreferenceEffects),
      { provide: SelectorService, useValue: chooser },
      LanguageChoice,
    ],
  });
  said = [];
  TestBed.inject(Store);
  // Listens before LanguageChoice is created, so that actions dispatched from then on are recorded
  // too.
  TestBed.inject(Actions).subscribe((action) => said.push(action));
  server = TestBed.inject(HttpTestingController);
  choice = TestBed.inject(LanguageChoice);
});

it('stays quiet when the languages don’t come by themselves, and opens when they come for the user', () => {
  // no list: as good as no answer
  languages().flush({});
  // The user's code is FR, but without a list there is no description to show, and the label is
  // 'English'.
  expect([toasts(), choice.currentLabel()]).toEqual([[], 'English']);

  const loading = TestBed.inject(AppLoadingService);
  choice.open();
  // Only a load with `showError` goes through the loading indicator, so this one was started for
  // the user.
  expect(loading.isLoading()).toBe(true);
  languages().flush(null, { status: 500, statusText: 'Down' });
  expect(loading.isLoading()).toBe(false);
  // One toast after two failed loads: the first was silent.
  expect(toasts()).toEqual(['mobile.error.landingErrorMessage']);

  choice.open();
  languages().flush([french]);
  expect(chooser.show).toHaveBeenCalledOnce();
  expect(choice.currentLabel()).toBe('Français (Canada)');
});

it('speaks another language once the server has taken the choice', () => {
  const english = { code: 'EN', isoCultureCode: 'en-US', description: 'English' };
  languages().flush([french, english]);
  choice.open();
  // Reuses the callback of the first opened list, so the choice can be repeated after the refusal
  // without opening it again.
  const choose = () => chooser.show.mock.calls[0][0].onApply?.([{ value: 'EN', label: {}, raw: english }]);
  const answer = () => server.expectOne(`${GATEWAY}/api/v1/languages/preference`);
  const chosen = authActions.languageChosen({
    payload: { isoCultureCode: 'en-US', legacyPellixLanguageCode: 'EN' },
  });

  choose();
  answer().flush(null, { status: 500, statusText: 'Down' });
  expect(toasts()).toEqual(['mobile.core.error']);
  // A refused choice must not reach the session.
  expect(said).not.toContainEqual(chosen);

  choose();
  answer().flush(null);
  expect(said).toContainEqual(chosen);
  // The toast of the refusal is still in the list, hence the last one.
  expect(toasts().at(-1)).toBe('mobile.settings.languageChanged');
});

it('sends a choice that is taken back while the first is on its way, in turn', () => {
  const english = { code: 'EN', isoCultureCode: 'en-US', description: 'English' };
  languages().flush([french, english]);
  const sent: unknown[] = [];
  for (const raw of [english, french]) {
    choice.open();
    // The list is opened anew in each round, so the latest call holds the right callback.
    chooser.show.mock.lastCall![0].onApply?.([{ value: raw.code, label: {}, raw }]);
    // The label changes at once, while the server has yet to answer.
    expect(choice.currentLabel()).toBe(raw.description);
  }
  for (let answers = 0; answers < 2; answers++) {
    // Two waiting requests would make this throw in the first round, so it also proves that the
    // second choice is held back until the first is answered.
    const request = server.expectOne(`${GATEWAY}/api/v1/languages/preference`);
    sent.push(request.request.body);
    request.flush(null);
  }
  expect(sent).toEqual([{ code: 'EN' }, { code: 'FR' }]);
});

it('opens no list over the page to which the user has gone on, and asks again after an empty one', async () => {
  // An empty list leaves `isloaded` false, which is why open() sends the second request answered
  // below.
  languages().flush([]);
  choice.open();
  await TestBed.inject(Router).navigateByUrl('/elsewhere');
  // The answer comes after the navigation, when the list must no longer open.
  languages().flush([french]);
  expect(chooser.show).not.toHaveBeenCalled();
});
