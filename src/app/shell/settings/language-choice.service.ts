import { Injectable, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { Subject, switchMap, take } from 'rxjs';
import { selectLegacyPellixLanguageCode } from '../../auth/session/auth.selectors';
import { Changes } from '../../core/changes/changes.service';
import { shownPage } from '../../core/navigation/shown-page';
import { activeLanguage } from '../../core/text/active-language';
import { oneOf } from '../../ui-kit/selector/fixed-options';
import { SelectorService } from '../../ui-kit/selector/selector.service';
import {
  LanguagePreference,
  LoadUserPreferenceData,
  userPreferenceActions,
  userPreferenceFeature,
} from './user-preference.state';

/** "fr-CA" → "Français". */
export function nativeLanguageName(locale: string): string {
  if (!/^[a-z]{2}-[A-Z]{2}$/.test(locale)) return '';
  const language = locale.slice(0, 2);
  const name = new Intl.DisplayNames([language], { type: 'language' }).of(language) ?? '';
  return name.charAt(0).toLocaleUpperCase(locale) + name.slice(1);
}

/** The user's own language among those that the company offers. A settings page brings its own. */
@Injectable()
export class LanguageChoice {
  private readonly store = inject(Store);
  private readonly selector = inject(SelectorService);
  private readonly language = activeLanguage();
  private readonly chosenCode = this.store.selectSignal(selectLegacyPellixLanguageCode);
  private readonly languages = this.store.selectSignal(userPreferenceFeature.selectLanguages);
  private readonly isLoaded = this.store.selectSignal(userPreferenceFeature.selectIsloaded);
  private readonly isSaving = inject(Changes).isRunning(userPreferenceActions.updateLanguage.type);
  private readonly lastChosen = signal<LanguagePreference | undefined>(undefined);
  /** While a choice is on its way it counts: whoever takes it back then means that. */
  private readonly current = computed(
    () =>
      (this.isSaving() ? this.lastChosen() : undefined) ??
      this.languages().find(({ code }) => code === this.chosenCode()) ??
      this.languages().find(({ isoCultureCode }) => isoCultureCode === this.language()),
  );
  readonly currentLabel = computed(() => this.current()?.description ?? nativeLanguageName(this.language()));

  private readonly isShown = shownPage();
  private readonly askedAgain = new Subject<void>();

  constructor() {
    const ends$ = inject(Actions).pipe(
      ofType(userPreferenceActions.loadDataSuccess, userPreferenceActions.loadDataFail),
      take(1),
    );
    this.askedAgain
      .pipe(
        switchMap(() => ends$),
        takeUntilDestroyed(),
      )
      .subscribe(({ type }) => {
        if (type === userPreferenceActions.loadDataSuccess.type && this.isShown()) this.show();
      });
    this.store.dispatch(LoadUserPreferenceData({ payload: { showError: false } }));
  }

  open(): void {
    if (this.isLoaded()) return this.show();
    this.askedAgain.next();
    this.store.dispatch(LoadUserPreferenceData({ payload: { showError: true } }));
  }

  private show(): void {
    const options = this.languages().map((language) => ({
      value: language.code,
      label: { value: language.description },
      raw: language,
    }));
    const code = this.current()?.code;
    void this.selector.show({
      ...oneOf('pellix.Language', options),
      selectedValues: code ? [code] : [],
      onApply: ([option]) => {
        if (!option || option.value === this.current()?.code) return;
        const payload = option.raw as LanguagePreference;
        this.lastChosen.set(payload);
        this.store.dispatch(userPreferenceActions.updateLanguage({ payload }));
      },
    });
  }
}
