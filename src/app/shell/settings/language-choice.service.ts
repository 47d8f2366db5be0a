import { Injectable, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { authActions } from '../../auth/session/auth.actions';
import { selectLegacyPellixLanguageCode } from '../../auth/session/auth.selectors';
import { LanguagesApiService } from '../../core/code-tables/languages-api.service';
import { ShowTranslatedToast, ToastType, showFailure } from '../../core/errors/toast.actions';
import { activeLanguage } from '../../core/text/active-language';
import { oneOf } from '../../ui-kit/selector/fixed-options';
import { SelectorService } from '../../ui-kit/selector/selector.service';

export interface LanguagePreference {
  /** By which the HR product knows it. */
  readonly code: string;
  readonly isoCultureCode: string;
  readonly description: string;
}

/** "fr-CA" → "Français". */
export function nativeLanguageName(locale: string): string {
  if (!/^[a-z]{2}-[A-Z]{2}$/.test(locale)) return '';
  const language = locale.slice(0, 2);
  const name = new Intl.DisplayNames([language], { type: 'language' }).of(language) ?? '';
  return name.charAt(0).toLocaleUpperCase(locale) + name.slice(1);
}

/** The languages that the company offers, and the user's own. A settings page brings its own. */
@Injectable()
export class LanguageChoice {
  private readonly store = inject(Store);
  private readonly api = inject(LanguagesApiService);
  private readonly selector = inject(SelectorService);
  private readonly language = activeLanguage();
  private readonly chosenCode = this.store.selectSignal(selectLegacyPellixLanguageCode);

  private readonly list = rxResource({ stream: () => this.api.getLanguages<readonly LanguagePreference[]>() });
  readonly languages = computed(() => (this.list.hasValue() ? this.list.value() : []));
  private readonly current = computed(
    () =>
      this.languages().find(({ code }) => code === this.chosenCode()) ??
      this.languages().find(({ isoCultureCode }) => isoCultureCode === this.language()),
  );
  readonly currentLabel = computed(() => this.current()?.description ?? nativeLanguageName(this.language()));

  open(): void {
    if (this.languages().length === 0) {
      this.list.reload();
      this.store.dispatch(showFailure('mobile.error.landingErrorMessage'));
      return;
    }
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
        if (option && option.value !== code) this.choose(option.raw as LanguagePreference);
      },
    });
  }

  /** The server first: the next device is to speak the same language. */
  private choose({ code, isoCultureCode }: LanguagePreference): void {
    this.api.updateLanguagePreference({ code }).subscribe({
      next: () => {
        this.store.dispatch(
          authActions.languageChosen({ payload: { isoCultureCode, legacyPellixLanguageCode: code } }),
        );
        const payload = { id: 'LanguageChanged', translationKey: 'mobile.settings.languageChanged' };
        this.store.dispatch(ShowTranslatedToast({ payload: { ...payload, type: ToastType.Success } }));
      },
      error: () => this.store.dispatch(showFailure('mobile.core.error')),
    });
  }
}
