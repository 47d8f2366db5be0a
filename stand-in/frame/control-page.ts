import type { Accounts } from './control';
import type { Fault } from './faults';
import type { Entry } from './journal';
import { escapeHtml as e, page } from './page';

export const controlPage = (accounts: Accounts, _journal: readonly Entry[], _faults: readonly Fault[]): string =>
  page({
    title: 'The app and its peers',
    style: 'body { padding: 24px; }',
    body: `<h1>The app and its peers</h1><p><a href="${accounts.app}">Open the app</a></p><pre>${e(JSON.stringify(accounts, null, 2))}</pre>`,
  });
