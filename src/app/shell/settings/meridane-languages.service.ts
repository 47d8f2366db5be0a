import { Injectable, computed, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { showFailure } from '../../core/errors/toast.actions';
import { oneOf } from '../../ui-kit/selector/fixed-options';
import { SelectorService } from '../../ui-kit/selector/selector.service';
import { HostSettings } from './host-settings.service';

interface Locale {
  readonly id: string;
  readonly name: string;
}
const DEFAULT_LOCALE: Locale = { id: '1', name: 'American English' };

/** The workforce product's own languages, for companies that have no other product. A settings page brings its own. */
@Injectable()
export class MeridaneLanguages {
  private readonly host = inject(HostSettings);
  private readonly selector = inject(SelectorService);
  private readonly store = inject(Store);

  readonly isUsed = computed(() => this.host.products().hasMrdn && !this.host.products().hasHalvo);
  private readonly meridaneLanguageList = this.host.ask<readonly Locale[]>(
    'getMeridaneLanguageList',
    '/userProfile/restcall/getAllUserLocale',
    this.isUsed,
  );
  private readonly preferences = this.host.ask<{ readonly localePolicy?: Locale }>(
    'getMeridaneCurrentLanguage',
    '/get/preferences/current_user',
    this.isUsed,
  );
  private readonly chosen = signal<Locale | null>(null);
  private readonly current = computed(() => this.chosen() ?? this.preferences()?.localePolicy ?? DEFAULT_LOCALE);
  readonly currentLabel = computed(() => this.current().name);

  open(): void {
    const locales = this.meridaneLanguageList() ?? [];
    if (locales.length === 0) return this.store.dispatch(showFailure('mobile.error.landingErrorMessage'));
    const options = locales.map((locale) => ({ value: String(locale.id), label: { value: locale.name }, raw: locale }));
    const code = String(this.current().id);
    void this.selector.show({
      ...oneOf('pellix.Language', options),
      selectedValues: [code],
      onApply: ([option]) => {
        if (option && option.value !== code) void this.choose(option.raw as Locale);
      },
    });
  }

  private async choose(locale: Locale): Promise<void> {
    const hasChanged = await this.host.send(
      'updateMeridaneLanguagePreference',
      '/userProfile/restcall/updateUserLocale',
      {
        id: locale.id,
      },
    );
    if (hasChanged) this.chosen.set(locale);
    else this.store.dispatch(showFailure('mobile.core.error'));
  }
}
