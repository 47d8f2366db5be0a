import { Pipe, PipeTransform, inject } from '@angular/core';
import { DomSanitizer, SafeHtml, SafeStyle } from '@angular/platform-browser';
import DOMPurify, { Config } from 'dompurify';

export interface SanitizerConfiguration {
  readonly allowedTags?: readonly string[];
  /** Per tag, "*" for all tags. */
  readonly allowedAttributes?: Readonly<Record<string, readonly string[]>>;
  /** Several blanks count as one. */
  readonly normalizeWhitespace?: boolean;
  /** None at the ends. */
  readonly removeExtraWhitespace?: boolean;
}
export type SanitizerMode = keyof typeof UiKitSanitizerDefaults;

const DEFAULT = { USE_PROFILES: { html: true }, FORBID_TAGS: ['style', 'form', 'input', 'button'] };

/** What markup from outside may keep. Scripts, frames and handlers go in every mode. */
export const UiKitSanitizerDefaults = {
  DEFAULT,
  NO_STYLES: { ...DEFAULT, FORBID_ATTR: ['style', 'class'] },
  NO_HTML: { ALLOWED_TAGS: [], KEEP_CONTENT: true },
} as const satisfies Record<string, Config>;

function configured(markup: string, configuration: SanitizerConfiguration): string {
  const { allowedTags, allowedAttributes, normalizeWhitespace, removeExtraWhitespace } = configuration;
  const allowed = Object.values(allowedAttributes ?? {}).flat();
  const clean = DOMPurify.sanitize(markup, {
    ...(allowedTags && { ALLOWED_TAGS: [...allowedTags] }),
    ...(allowedAttributes && { ALLOWED_ATTR: allowed }),
    RETURN_DOM_FRAGMENT: true,
  }) as DocumentFragment;
  if (allowedAttributes) {
    for (const element of clean.querySelectorAll('*')) {
      const own = [...(allowedAttributes['*'] ?? []), ...(allowedAttributes[element.localName] ?? [])];
      for (const name of element.getAttributeNames()) if (!own.includes(name)) element.removeAttribute(name);
    }
  }
  const holder = document.createElement('div');
  holder.append(clean);
  const text = normalizeWhitespace ? holder.innerHTML.replace(/\s+/g, ' ') : holder.innerHTML;
  return removeExtraWhitespace ? text.trim() : text;
}

/** The one way for markup from outside into a page. */
export function sanitizeMarkup(
  markup: string | null | undefined,
  mode: SanitizerMode | SanitizerConfiguration = 'DEFAULT',
): string {
  if (!markup) return '';
  return typeof mode === 'string'
    ? DOMPurify.sanitize(markup, UiKitSanitizerDefaults[mode] as Config)
    : configured(markup, mode);
}

@Pipe({ name: 'pxaSanitizeHtml' })
export class SanitizeHtmlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(markup: string | null | undefined, mode?: SanitizerMode | SanitizerConfiguration): SafeHtml {
    return this.sanitizer.bypassSecurityTrustHtml(sanitizeMarkup(markup, mode));
  }
}

/** A picture's address as a background; quotes in it must not end the value. */
@Pipe({ name: 'pxaSanitizeStyle' })
export class SanitizeStylePipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(address: string | null | undefined): SafeStyle | null {
    if (!address || !/^(?:https?:|blob:|data:image\/|[\w./-]+$)/i.test(address)) return null;
    return this.sanitizer.bypassSecurityTrustStyle(`url("${address.replace(/["\\\n\r\f]/g, encodeURIComponent)}")`);
  }
}

const escapeMarkup = (text: string): string => text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

/** Marks every place where a word of the search term stands. The text itself is never read as markup. */
export function highlight(text: string, term: string, wordStart = false): string {
  const parts = term
    .split(' ')
    .filter(Boolean)
    .map((part) => part.replace(/[[\]/{}()*+?.\\^$|]/g, '\\$&'));
  if (parts.length === 0) return escapeMarkup(text);
  const pattern = new RegExp(`${wordStart ? '(?<![\\p{L}\\p{N}])' : ''}(${parts.join('|')})`, 'giu');
  return text
    .split(pattern)
    .map((piece, index) =>
      index % 2 === 1 ? `<span class="highlight">${escapeMarkup(piece)}</span>` : escapeMarkup(piece),
    )
    .join('');
}

@Pipe({ name: 'pxaHighlight' })
export class HighlightPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  /** Markup also without a term: "Ann <Lee>" would lose a word otherwise. */
  transform(text: string | null | undefined, term: string | null | undefined, wordStart = false): SafeHtml {
    return this.sanitizer.bypassSecurityTrustHtml(highlight(text ?? '', term ?? '', wordStart));
  }
}
