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

  /** Gives the function that takes it back, at best before anybody has seen it. */
  showLater(language: string): () => void {
    let cover: HTMLElement | undefined;
    const timer = setTimeout(() => (cover = this.show(language)), DELAY);
    return () => {
      clearTimeout(timer);
      cover?.remove();
    };
  }

  private show(language: string): HTMLElement {
    const [sentence, label] = WORDS[language.split('-')[0] ?? ''] ?? WORDS['en'];
    const cover = this.document.createElement('div');
    cover.lang = language;
    cover.role = 'alert';
    cover.style.cssText =
      'position:fixed;inset:0;z-index:100000;visibility:visible;display:flex;flex-direction:column;align-items:center;' +
      'justify-content:center;gap:24px;padding:24px;background:#f5f4f2;color:#1f1f1f;font:1.125rem/1.5 sans-serif;text-align:center';
    const reload = this.document.createElement('button');
    reload.textContent = label;
    reload.style.cssText =
      'min-height:48px;padding:0 32px;border:0;border-radius:24px;background:#005151;color:#fff;font:inherit;cursor:pointer';
    reload.onclick = () => location.reload();
    cover.append(sentence, reload);
    this.document.body.append(cover);
    return cover;
  }
}
