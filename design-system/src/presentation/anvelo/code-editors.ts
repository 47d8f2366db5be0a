/*
 * Wraps CodeMirror behind two functions, so that the workbench needs to know neither its views nor
 * its extensions. `createEditor` loads the packages, builds a view with the language for the given
 * text and reports the document on each update of the view.
 */
import type { LiveTexts } from './exchange-format';

export interface CodeEditor {
  setText(text: string): void;
  destroy(): void;
}

interface Completing {
  matchBefore(expression: RegExp): { from: number } | null;
}

/** Offered after an "@" in the script's comments. */
const documentationTags = ['constructor', 'deprecated', 'link', 'param', 'returns', 'type'].map((tag) => ({
  label: `@${tag}`,
  type: 'keyword',
}));

const completeTags = (context: Completing) => {
  const typed = context.matchBefore(/@\w*/);
  return typed && { from: typed.from, options: documentationTags };
};

/** The editor comes when it is needed: it weighs more than all elements of a page together. */
async function load() {
  const [{ basicSetup, EditorView }, { css }, { html }, { javascript, javascriptLanguage }, { oneDark }] =
    await Promise.all([
      import('codemirror'),
      import('@codemirror/lang-css'),
      import('@codemirror/lang-html'),
      import('@codemirror/lang-javascript'),
      import('@codemirror/theme-one-dark'),
    ]);
  // Functions, so each editor sets up only the language it uses.
  const languages = {
    liveHtml: () => [html()],
    liveCss: () => [css()],
    liveJs: () => [javascript(), javascriptLanguage.data.of({ autocomplete: completeTags })],
  };
  return { basicSetup, EditorView, languages, oneDark };
}

/** `text` is read when the editor has come: the page may have set another one meanwhile. */
export async function createEditor(
  parent: HTMLElement,
  which: keyof LiveTexts,
  text: () => string,
  options: { isDark: boolean; label: string },
  updated: (text: string) => void,
): Promise<CodeEditor> {
  const { basicSetup, EditorView, languages, oneDark } = await load();
  const view = new EditorView({
    parent,
    doc: text(),
    extensions: [
      basicSetup,
      languages[which](),
      options.isDark ? oneDark : [],
      EditorView.lineWrapping,
      EditorView.contentAttributes.of({ 'aria-label': options.label }),
      EditorView.updateListener.of((update) => updated(update.state.doc.toString())),
    ],
  });
  return {
    setText: (insert) => {
      const { doc: current } = view.state;
      // An equal text must not be dispatched: it would replace the whole document while the user
      // types and report yet another update.
      if (current.toString() !== insert) view.dispatch({ changes: { from: 0, to: current.length, insert } });
    },
    destroy: () => view.destroy(),
  };
}
