/*
 * Serves a few fixed public pages in English or French. Each entry of the table becomes one open
 * GET route, and the language is chosen anew for each request from its headers.
 */
import { html } from './frame/answer';
import type { Area } from './frame/area';
import { escapeHtml, page } from './frame/page';

/**
 * The key is the path. Each page needs a title and a text, in that order, in both languages.
 */
const pages = {
  '/privacy': {
    en: ['Privacy notice', 'This is a demonstration. What you type stays on this machine.'],
    fr: ['Avis de confidentialité', 'Ceci est une démonstration. Ce que vous saisissez reste sur cette machine.'],
  },
  '/terms-of-use': {
    en: ['Terms of use', 'This is a demonstration. Use it as you like.'],
    fr: ['Conditions d’utilisation', 'Ceci est une démonstration. Utilisez-la comme bon vous semble.'],
  },
} as const;

/** The maker's public pages, to which the app links. */
export const website: Area = {
  name: 'website',
  routes: () =>
    Object.entries(pages).map(([path, texts]) => ({
      service: 'website',
      on: `GET ${path}`,
      open: true,
      answer: ({ headers }) => {
        // Only the first language counts: fr-CA,en gives French, en,fr gives English, and so does
        // a missing header.
        const language = /^\s*fr\b/i.test(headers['accept-language'] ?? '') ? 'fr' : 'en';
        const [title, text] = texts[language];
        return html(
          page({
            title,
            language,
            style: 'body { padding: 24px; }',
            body: `<h1>${escapeHtml(title)}</h1><p>${escapeHtml(text)}</p>`,
          }),
        );
      },
    })),
};
