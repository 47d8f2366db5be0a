/**
 * Builds whole HTML pages as strings around one shared style sheet. The title is escaped on the
 * way in, with characters that mean something in markup turned into numeric references, so `<`
 * becomes `&#60;`. Language, style and body go in as they are, so a caller has to escape the plain
 * text that it puts into a body.
 */
export const escapeHtml = (text: string): string => text.replace(/[&<>"']/g, (char) => `&#${char.charCodeAt(0)};`);

export interface PageParts {
  readonly title: string;
  readonly language?: string;
  /**
   * Rules that come after the shared ones, so they win at equal specificity and can use the colour
   * variables.
   */
  readonly style: string;
  readonly body: string;
}

/** The stand-in's own pages: one look, no script, no files. */
export const page = ({ title, language = 'en', style, body }: PageParts): string => `<!doctype html>
<html lang="${language}">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover">
<meta name="color-scheme" content="light dark">
<title>${escapeHtml(title)}</title>
<link rel="icon" href="data:,">
<style>
  :root { --ink: #1b2528; --quiet: #55646a; --ground: #f4f6f6; --card: #fff; --edge: #7d8c91; --line: #dde4e5; --brand: #005151; --on-brand: #fff; --wrong: #b3261e; }
  @media (prefers-color-scheme: dark) {
    :root { --ink: #e8eeef; --quiet: #a7b5b9; --ground: #121819; --card: #1c2426; --edge: #7d8c91; --line: #2f3a3d; --brand: #7fd1cd; --on-brand: #06292a; --wrong: #ffb4ab; }
  }
  body { margin: 0; font: 1rem/1.5 system-ui, sans-serif; color: var(--ink); background: var(--ground); }
  :focus-visible { outline: 3px solid var(--brand); outline-offset: 2px; }
  a { color: var(--brand); }
  ${style}
</style>
</head>
<body>${body}</body>
</html>`;
