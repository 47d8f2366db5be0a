/*
 * Renders two HTML answers in English or French: the form that asks for user name and password,
 * and a page that ends a sign-in which can't continue. Both choose their texts from the
 * Accept-Language value, share one style and logo, and pass their body through page and html.
 * Nothing is kept between calls, so after a failed try the caller hands in the user name and the
 * error mark again.
 */
import { html, type Answer } from '../frame/answer';
import { escapeHtml, page } from '../frame/page';

const texts = {
  en: {
    title: 'Sign in',
    lead: 'with your work account',
    username: 'User name',
    password: 'Password',
    submit: 'Sign in',
    wrong: 'User name or password is not right. Try again.',
    stopTitle: 'This sign-in can’t go on',
    stop: 'Go back to the app and start again.',
  },
  fr: {
    title: 'Ouvrir une session',
    lead: 'avec votre compte professionnel',
    username: 'Nom d’utilisateur',
    password: 'Mot de passe',
    submit: 'Ouvrir une session',
    wrong: 'Le nom d’utilisateur ou le mot de passe est incorrect. Réessayez.',
    stopTitle: 'Impossible de poursuivre la connexion',
    stop: 'Retournez à l’application et recommencez.',
  },
};

/**
 * Looks at the start of the header alone and ignores quality weights: "fr-CA,en;q=0.8" gives fr,
 * while "en,fr" and a missing header give en.
 */
const languageOf = (acceptLanguage = ''): keyof typeof texts => (/^\s*fr\b/i.test(acceptLanguage) ? 'fr' : 'en');

const style = `
  main { min-height: 100dvh; display: grid; place-items: center; padding: 24px; box-sizing: border-box; }
  .sheet { width: 100%; max-width: 360px; }
  .mark { width: 48px; height: 48px; margin-bottom: 20px; }
  h1 { font-size: 1.75rem; line-height: 1.2; margin: 0; }
  .lead { margin: 4px 0 28px; color: var(--quiet); }
  label { display: block; font-weight: 600; margin: 0 0 6px; }
  input { width: 100%; box-sizing: border-box; height: 48px; padding: 0 14px; margin-bottom: 20px; font: inherit; color: inherit;
    background: var(--card); border: 1px solid var(--edge); border-radius: 10px; }
  input[aria-invalid] { border-color: var(--wrong); }
  button { width: 100%; height: 48px; font: inherit; font-weight: 600; color: var(--on-brand); background: var(--brand); border: 0; border-radius: 24px; cursor: pointer; }
  .wrong { margin: 0 0 20px; color: var(--wrong); font-weight: 600; }`;

const mark = `<svg class="mark" viewBox="0 0 48 48" aria-hidden="true"><rect width="48" height="48" rx="14" fill="var(--brand)"/><circle cx="24" cy="19" r="7" fill="var(--on-brand)"/><path d="M10 38a14 11 0 0 1 28 0z" fill="var(--on-brand)"/></svg>`;

export interface SignInForm {
  readonly acceptLanguage?: string;
  readonly username?: string;
  readonly wrong?: boolean;
}

export function signInPage({ acceptLanguage, username = '', wrong }: SignInForm): Answer {
  const language = languageOf(acceptLanguage);
  const text = texts[language];
  // Goes on both inputs, so the page doesn't tell which value was wrong. Without an error the
  // attribute has to be absent, not "false", because the style matches input[aria-invalid] by its
  // presence.
  const invalid = wrong ? ' aria-invalid="true" aria-describedby="wrong"' : '';
  // Exactly one field gets the focus: the user name at first, the password after a failed try.
  const focus = (on: boolean): string => (on ? ' autofocus' : '');
  // The form names no action, so the browser posts to the address of this page, query included.
  // The user name is escaped because it comes from a request; the texts go in as they are and must
  // stay valid HTML.
  return html(
    page({
      title: text.title,
      language,
      style,
      body: `<main><form class="sheet" method="post">
  ${mark}
  <h1>${text.title}</h1>
  <p class="lead">${text.lead}</p>
  ${wrong ? `<p class="wrong" id="wrong" role="alert">${text.wrong}</p>` : ''}
  <label for="username">${text.username}</label>
  <input id="username" name="username" value="${escapeHtml(username)}" autocomplete="username" autocapitalize="none" spellcheck="false" required${focus(!wrong)}${invalid}>
  <label for="password">${text.password}</label>
  <input id="password" name="password" type="password" autocomplete="current-password" required${focus(!!wrong)}${invalid}>
  <button>${text.submit}</button>
</form></main>`,
    }),
  );
}

/** For a request that must not lead back to its sender, because nobody knows the sender. */
export function stopPage(reason: string, acceptLanguage?: string): Answer {
  const language = languageOf(acceptLanguage);
  const text = texts[language];
  // The reason is escaped as well, but shown in the language the caller wrote it in.
  const body = `<main><div class="sheet">${mark}<h1>${text.stopTitle}</h1><p>${text.stop}</p><p class="lead">${escapeHtml(reason)}</p></div></main>`;
  return html(page({ title: text.stopTitle, language, style, body }), 400);
}
