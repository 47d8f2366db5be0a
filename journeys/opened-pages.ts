// the page tables are part of an Angular application
import '@angular/compiler';
import { groupBy } from '../src/app/core/lists/group-by';
import { pageGroups } from '../src/app/core/pages/app-area';
import type { PageMetadata } from '../src/app/core/pages/page-metadata';
import { areas } from '../src/app/shell/start-up/areas';
import { PAGE_EXAMPLES, type PageExample } from './page-examples';
import type { StandIn } from './stand-in';

/** Whoever runs scripts in a page: Playwright's own, or one of `engines`. */
export interface ScriptRunner {
  evaluate<R, A>(script: (argument: A) => R | Promise<R>, argument: A): Promise<R>;
}

/** Each page of the app, for walks that open so many of them with one start of the app. */
export const pagesToOpen = (each: number) =>
  [
    ...groupBy(
      // nobody has a right to a page that is still to come
      areas
        .flatMap(pageGroups)
        .flatMap(({ pages }) => pages)
        .filter(({ featureFlags }) => featureFlags?.hasAny?.length !== 0),
      ({ id }) => PAGE_EXAMPLES[id]?.user,
    ),
  ].flatMap(([user, pages]) =>
    Array.from({ length: Math.ceil(pages.length / each) }, (_, walk) => ({
      user,
      pages: pages.slice(walk * each, (walk + 1) * each),
    })),
  );

export function exampleOf({ id, route }: PageMetadata, standIn: StandIn): PageExample & { readonly path: string } {
  const example = PAGE_EXAMPLES[id];
  if (!example) throw new Error(`${id} has no example in journeys/page-examples.ts`);
  const { params = {}, inboxItem } = example;
  const query = inboxItem ? standIn.inboxQuery(inboxItem) : example.query;
  return { ...example, query, path: `/${route.replace(/:(\w+)/g, (_, name: string) => params[name]!)}` };
}

/** As if the address had been typed, but without a new start of the app: the page has no other beneath it. */
export const openAddress = (page: ScriptRunner, { path, query }: ReturnType<typeof exampleOf>): Promise<void> =>
  page.evaluate(
    async (to) => {
      if (location.pathname + location.search === to) return;
      // that of the page before would do for one that has none
      document.title = '';
      history.pushState(null, '', to);
      dispatchEvent(new PopStateEvent('popstate'));
      // the router writes it there once it has arrived
      while (!history.state?.navigationId) await new Promise((go) => setTimeout(go, 20));
    },
    query ? `${path}?${query}` : path,
  );

/** Elements whose description didn't come with the page: they stay empty. */
export const undefinedElements = (page: ScriptRunner): Promise<string[]> =>
  page.evaluate(() => {
    const found = new Set<string>();
    const lookThrough = (root: ParentNode): void => {
      for (const element of root.querySelectorAll('*')) {
        if (element.localName.startsWith('orvo-') && !element.matches(':defined')) found.add(element.localName);
        if (element.shadowRoot) lookThrough(element.shadowRoot);
      }
    };
    lookThrough(document);
    return [...found];
  }, undefined);
