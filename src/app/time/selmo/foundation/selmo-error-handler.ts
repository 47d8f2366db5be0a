import { Injectable } from '@angular/core';

/** What the server answers to what was posted. It refuses with status 200 as well: the messages tell. */
export interface SelmoValidationResponse {
  readonly messages?: readonly { readonly error?: boolean; readonly text: string }[] | null;
}
export interface SelmoValidationResult {
  readonly hasErrors: boolean;
  readonly hasWarnings: boolean;
  readonly messages: readonly { readonly text: string }[];
}

const DATED = /Date:(.*?)Message:(.*)/s;

function read(text: string): { date: string; message: string } {
  const [, date = '', message = text] = DATED.exec(text) ?? [];
  return { date: date.includes('null') ? '' : date.trim(), message: message.trim() };
}

/** Makes the server's messages fit to be shown. */
@Injectable({ providedIn: 'root' })
export class SelmoErrorHandler {
  /** Those of no day come first. Without a response nobody knows what the server has done. */
  formatValidationIssues(response: SelmoValidationResponse | null | undefined): SelmoValidationResult {
    if (!response) throw new Error('An empty answer');
    const issues = response.messages ?? [];
    const messages = issues
      .map(({ text }) => read(text))
      .sort((a, b) => a.date.localeCompare(b.date) || (a.date ? 0 : a.message.localeCompare(b.message)))
      .map(({ date, message }) => ({ text: date ? `${date} - ${message}` : message }));
    return {
      hasErrors: issues.some(({ error }) => error === true),
      hasWarnings: issues.some(({ error }) => error !== true),
      messages,
    };
  }
}
