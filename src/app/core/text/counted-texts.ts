import { Injectable, Injector, inject } from '@angular/core';
import { DefaultTranspiler, TranslocoService, TranspileParams } from '@jsverse/transloco';
import { numberFormatter } from '../numbers/number-formatter';

/** `{hours, plural, one {# hour} other {# hours}}` */
const COUNTED = /\{(\w+), plural,((?: \w+ \{[^{}]*\})+)\}/g;

/**
 * Texts with a count say it by the rules of their language: "1 hour", "1.5 hours", but "1,5 heure". The parameter is the
 * number itself, which stands in place of the "#".
 */
@Injectable()
export class CountedTexts extends DefaultTranspiler {
  // not injected at once: the service itself needs this
  private readonly injector = inject(Injector);
  /** Of each language; making them costs more than all texts of a list. */
  private readonly rules = new Map<string, Intl.PluralRules>();

  override transpile({ value, ...rest }: TranspileParams): unknown {
    const text: unknown = value;
    const chosen = typeof text === 'string' && text.includes(', plural,') ? this.count(text, rest.params ?? {}) : text;
    return super.transpile({ ...rest, value: chosen });
  }

  private count(text: string, params: Readonly<Record<string, unknown>>): string {
    const language = this.injector.get(TranslocoService).getActiveLang();
    return text.replace(COUNTED, (_, name: string, list: string) => {
      const forms = new Map([...list.matchAll(/(\w+) \{([^{}]*)\}/g)].map(([, form, words]) => [form, words]));
      const count = Number(params[name] ?? 0);
      const words = forms.get(this.rulesOf(language).select(count)) ?? forms.get('other') ?? '';
      return words.replace('#', numberFormatter(language, { maximumFractionDigits: 2 }).format(count));
    });
  }

  private rulesOf(language: string): Intl.PluralRules {
    const rules = this.rules.get(language) ?? new Intl.PluralRules(language);
    this.rules.set(language, rules);
    return rules;
  }
}
