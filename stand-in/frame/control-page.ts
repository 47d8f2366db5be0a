import type { Accounts } from './control';
import type { Fault } from './faults';
import type { Entry } from './journal';
import { escapeHtml as text, page } from './page';

const SHOWN_REQUESTS = 15;

const style = `
  main { max-width: 760px; margin: 0 auto; padding: 32px 20px 64px; }
  h1 { font-size: 1.75rem; line-height: 1.2; margin: 0 0 8px; }
  h2 { font-size: 1.125rem; margin: 40px 0 12px; }
  p { margin: 0 0 12px; }
  .quiet { color: var(--quiet); }
  .open { display: inline-block; padding: 12px 20px; margin: 8px 6px 0 0; border: 0; border-radius: 24px; font: inherit; font-weight: 600; text-decoration: none; cursor: pointer; color: var(--on-brand); background: var(--brand); }
  .open.second { color: var(--brand); background: none; box-shadow: inset 0 0 0 1px var(--brand); }
  form { display: inline; }
  ul { list-style: none; margin: 0; padding: 0; background: var(--card); border-radius: 14px; }
  li { display: grid; grid-template-columns: minmax(0, 15rem) 1fr; gap: 2px 20px; align-items: baseline; padding: 12px 18px; }
  li + li { border-top: 1px solid var(--line); }
  code { font: 600 0.9375rem ui-monospace, monospace; overflow-wrap: anywhere; user-select: all; }
  .requests li { grid-template-columns: 3rem minmax(0, 1fr) auto; font-size: 0.875rem; padding: 8px 18px; }
  .requests code { font-weight: 400; font-size: 0.8125rem; user-select: auto; }
  .bad { color: var(--wrong); }
  pre { margin: 0; padding: 14px 18px; overflow: auto; background: var(--card); border-radius: 14px; font-size: 0.8125rem; }
  @media (max-width: 560px) {
    li { grid-template-columns: 1fr; }
    .requests li { grid-template-columns: 2.5rem 1fr; }
    .requests li :last-child { display: none; }
  }`;

const row = (name: string, what: string): string =>
  `<li><code>${text(name)}</code><span class="quiet">${text(what)}</span></li>`;

const request = ({ service, method, path, status }: Entry): string =>
  `<li><span class="${status >= 400 || status === 0 ? 'bad' : 'quiet'}">${status || '…'}</span><code>${text(`${method} ${path}`)}</code><span class="quiet">${service}</span></li>`;

/** For people who want to look at the app, and for developers who want to know what it asked. */
export function controlPage(accounts: Accounts, journal: readonly Entry[], faults: readonly Fault[]): string {
  const asked = journal.filter(({ service, method }) => service !== 'app' && method !== 'OPTIONS');
  return page({
    title: 'The app and its peers',
    style,
    body: `<main>
  <h1>The app and its peers</h1>
  <p class="quiet">The app is served here together with the services that it talks to. It is ${text(accounts.today)}, and all data are made up.</p>
  <a class="open" href="${accounts.app}">Open the app</a>
  <form method="post" action="/reset"><button class="open second">Start afresh</button></form>

  <h2>Company access codes</h2>
  <ul>${accounts.companies.map(({ accessCode, what }) => row(accessCode, what)).join('')}</ul>

  <h2>People</h2>
  <p class="quiet">Everybody’s password is <code>${text(accounts.password)}</code></p>
  <ul>${accounts.users.map(({ username, can }) => row(username, can)).join('')}</ul>

  <h2>Codes that end badly</h2>
  <ul>${accounts.badCodes.map(({ accessCode, what }) => row(accessCode, what)).join('')}</ul>

  <h2>What the app asked last</h2>
  ${asked.length === 0 ? '<p class="quiet">Nothing yet. <a href="/">Look again</a></p>' : `<ul class="requests">${asked.slice(-SHOWN_REQUESTS).reverse().map(request).join('')}</ul>`}
  <p class="quiet" style="margin-top: 12px">In full: <a href="/journal">/journal</a></p>

  <h2>Faults</h2>
  ${faults.length > 0 ? `<pre>${faults.map((fault) => text(JSON.stringify(fault))).join('\n')}</pre>` : ''}
  <p class="quiet">Let a peer misbehave, here the gateway’s flags, once:</p>
  <pre>curl -d '{"path": "/api/v1/featureflags", "status": 500, "times": 1}' ${text(accounts.control)}/faults</pre>
</main>`,
  });
}
