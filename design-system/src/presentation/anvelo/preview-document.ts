import type { LiveTexts } from './exchange-format';

export interface PreviewPackage {
  /** Address of the package's module script. */
  url: string;
  /** What the script calls it. */
  name?: string;
}

export interface PreviewSettings {
  version: string;
  fontsPath?: string;
  tokensPath?: string;
  componentsPath?: string;
  packages?: readonly PreviewPackage[];
  padding: string;
  paddingTransition: string;
  keepsConsole: boolean;
}

const quoted = (text: string) => text.replace(/&/g, '&amp;').replace(/"/g, '&quot;').replace(/</g, '&lt;');

/** Typed code ends where the user ends it, not at a tag inside one of its texts. */
const unclosed = (code: string, tag: string) => code.replace(new RegExp(`</(?=${tag})`, 'gi'), '<\\/');

const importOf = ({ url, name }: PreviewPackage) => `import ${name ? `* as ${name} from ` : ''}${JSON.stringify(url)};`;

/** The whole page that runs what the three editors hold, with the library's own styles and elements. */
export function previewDocument({ liveHtml, liveCss, liveJs }: LiveTexts, settings: PreviewSettings): string {
  const base = `/zelt-cdn/lumora/v${settings.version}`;
  const fonts = (family: string) => settings.fontsPath ?? `${base}/tokens/fonts${family}`;
  const tokens = settings.tokensPath ?? `${base}/tokens/css`;
  const components = settings.componentsPath ?? `${base}/web-components/lumora`;
  const styles = [
    `${fonts('noto')}/lumora-fonts-noto-hinted-cdn.css`,
    `${fonts('volte')}/lumora-fonts-volte-cdn.css`,
    `${tokens}/lumora-tokens.css`,
    `${tokens}/lumora-tokens.html-base-styles.css`,
  ];
  const code = [
    ...(settings.packages ?? []).map(importOf),
    ...(settings.keepsConsole ? [] : ['console.clear();']),
    unclosed(liveJs, 'script'),
  ];
  return `<!doctype html>
<html dir="ltr" lang="en">
<head>
${styles.map((address) => `<link rel="stylesheet" href="${quoted(address)}">`).join('\n')}
<script type="module" src="${quoted(components)}/lumora.esm.js"></script>
<script nomodule src="${quoted(components)}/lumora.js"></script>
<style>${unclosed(liveCss, 'style')}</style>
</head>
<body style="padding: ${quoted(settings.padding)}; transition: ${quoted(settings.paddingTransition)}">
${liveHtml}
</body>
<script type="module">
${code.join('\n')}
</script>
</html>`.trim();
}
