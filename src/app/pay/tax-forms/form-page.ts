import { WithholdingQuestionnaire } from './withholding.model';

export type FormPagePlatform = 'ios' | 'android' | 'browser';

const PREFILL = '{PREFILL_DATA}';
const PLACEHOLDERS = /\{(?:BASE_FORM_ENGINE_URL|FORM_PATH|IONIC_PLATFORM|PREFILL_DATA)\}/g;

const codeOf = (char: string): string => char.charCodeAt(0).toString(16);
/** It stands in attributes and in texts of the script: nothing may end either. */
const inAddress = (url: string): string => url.replace(/["'<>\\\s]/g, (char) => `%${codeOf(char).padStart(2, '0')}`);
const inScriptText = (text: string): string =>
  text.replace(/["'<>\\\s]/g, (char) => `\\u${codeOf(char).padStart(4, '0')}`);

/** The page of the form engine for one form. All at once, since the answers may hold what looks like a placeholder. */
export function fillFormPage(
  page: string,
  { baseUrl, formPath, prefillData }: WithholdingQuestionnaire,
  platform: FormPagePlatform,
): string {
  // a server that lacks the file may send the application's own start page in its place
  if (!page.includes(PREFILL)) throw new Error('The page of the form engine is missing.');
  const values: Readonly<Record<string, string>> = {
    '{BASE_FORM_ENGINE_URL}': inAddress(baseUrl),
    '{FORM_PATH}': inScriptText(formPath),
    '{IONIC_PLATFORM}': platform,
    [PREFILL]: JSON.stringify(prefillData ?? {}).replaceAll('<', '\\u003c'),
  };
  return page.replace(PLACEHOLDERS, (placeholder) => values[placeholder]);
}
