import { DOCUMENT, Injectable, inject } from '@angular/core';

const DELAY = 10_000;

/** The only words that are part of the program: they tell that all others are missing. */
const WORDS: Readonly<Record<string, readonly [string, string]>> = {
  en: ['The app is taking long to load. Check your connection.', 'Reload'],
  fr: ['L’application tarde à se charger. Vérifiez votre connexion.', 'Recharger'],
};

/** Covers the app, whose fields and amounts would stand there without their names. Needs neither pages nor elements. */
@Injectable({ providedIn: 'root' })
export class MissingTextsNotice {
  private readonly document = inject(DOCUMENT);

  /**
   * Until the first texts come, what turned before the app began goes on turning. Words follow after a while, for other
   * texts too. Gives the function that takes all of it back.
   */
  coverPage(language: string, isFirst: boolean): () => void {
    const cover = this.document.createElement('div');
    cover.style.cssText =
      'position:fixed;inset:0;z-index:100000;visibility:visible;display:flex;flex-direction:column;align-items:center;' +
      'justify-content:center;gap:24px;padding:24px;background:#f5f4f2;color:#1f1f1f;font:1.125rem/1.5 sans-serif;text-align:center';
    if (isFirst) {
      const mark = this.document.createElement('div');
      mark.className = 'starting';
      cover.append(mark);
      this.document.body.append(cover);
    }
    const timer = setTimeout(() => this.explain(cover, language), DELAY);
    return () => {
      clearTimeout(timer);
      cover.remove();
    };
  }

  private explain(cover: HTMLElement, language: string): void {
    const [sentence, label] = WORDS[language.split('-')[0] ?? ''] ?? WORDS['en'];
    const reload = this.document.createElement('button');
    reload.textContent = label;
    reload.style.cssText =
      'min-height:48px;padding:0 32px;border:0;border-radius:24px;background:#005151;color:#fff;font:inherit;cursor:pointer';
    reload.onclick = () => location.reload();
    cover.lang = language;
    cover.role = 'alert';
    this.document.body.append(cover);
    cover.replaceChildren(sentence, reload);
  }
}
