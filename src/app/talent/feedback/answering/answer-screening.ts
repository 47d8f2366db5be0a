import { Signal, inject, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { PerformanceTenantConfig, ToxicWords, ToxicWordsService } from './toxic-words.service';

export interface AnswerScreening {
  /** What was found in the newest text that was screened. */
  readonly toxicWords: Signal<ToxicWords | null>;
  /** Whether the text may be sent. Fails when nobody can say. */
  readonly allows: (text: string, config: PerformanceTenantConfig) => Promise<boolean>;
}

/** Screens what a user writes: all answers of a form as one text, so that one result is right for each of them. */
export function answerScreening(): AnswerScreening {
  const service = inject(ToxicWordsService);
  const toxicWords = signal<ToxicWords | null>(null);
  let last: { readonly text: string; readonly result: Promise<ToxicWords> } | undefined;

  const screen = (text: string): Promise<ToxicWords> => {
    if (last?.text === text) return last.result;
    const result = firstValueFrom(service.getToxicWords(text));
    const mine = (last = { text, result });
    result.then(
      // of two texts on their way, the newer one counts
      (words) => last === mine && toxicWords.set(words),
      () => last === mine && (last = undefined),
    );
    return result;
  };
  return {
    toxicWords: toxicWords.asReadonly(),
    allows: async (text, { toxicWordsEnabled, blockEnabled }) => {
      if (!toxicWordsEnabled) return true;
      // words that only warn don't hold up an answer
      if (!blockEnabled)
        return screen(text)
          .then(() => true)
          .catch(() => true);
      return !(await screen(text)).flaggedBlockWords?.length;
    },
  };
}
