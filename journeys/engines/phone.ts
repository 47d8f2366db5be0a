import { expect } from '@playwright/test';
import type { ScriptRunner } from '../opened-pages';
import type { Driver } from './webdriver';

type Words = string | RegExp;
/** A pattern with its flags, and the selector of what holds it. */
type Wanted = readonly [pattern: string, flags: string, within: string];

export const PATIENCE = { timeout: 20_000, intervals: [100] };

/** In the page: the innermost elements that show such a text or have it as their label, also inside other elements. */
function find([pattern, flags, within]: Wanted): Element[] {
  const wanted = new RegExp(pattern, flags);
  const found: Element[] = [];
  const inside = (node: Node): Node[] => {
    // some elements of the library hide their own children from `childNodes`
    const walker = document.createTreeWalker(node);
    const nodes: Node[] = [];
    for (let next = walker.firstChild(); next; next = walker.nextSibling()) nodes.push(next);
    return nodes;
  };
  const read = (node: Node): string => {
    if (node.nodeType === Node.TEXT_NODE) return node.nodeValue!;
    if (node.nodeType !== Node.ELEMENT_NODE) return '';
    const element = node as Element;
    const { display, visibility } = getComputedStyle(element);
    if (display === 'none') return '';
    const before = found.length;
    const placed = element.localName === 'slot' ? (element as HTMLSlotElement).assignedNodes() : [];
    const text = (placed.length ? placed : inside(element.shadowRoot ?? element)).map(read).join('');
    const labels = element.getAttribute('aria-labelledby')?.split(' ') ?? [];
    const names = [
      text,
      element.getAttribute('aria-label') ?? '',
      labels.map((id) => document.getElementById(id)?.textContent).join(' '),
    ].map((name) => name.replace(/\s+/g, ' ').trim());
    const isSeen = visibility === 'visible' && element.getClientRects().length > 0;
    if (found.length === before && isSeen && names.some((name) => wanted.test(name))) found.push(element);
    return text;
  };
  document.querySelectorAll(within).forEach(read);
  return found;
}

/** In the page: a tap there reaches the element, or what it is a part of. */
function isUncovered(element: Element, [x, y]: readonly [number, number]): boolean {
  const withParents = (node: Node | null): Node[] =>
    node ? [node, ...withParents((node as Element).assignedSlot ?? node.parentNode ?? (node as ShadowRoot).host)] : [];
  let hit = document.elementFromPoint(x, y);
  while (hit?.shadowRoot?.elementFromPoint(x, y) && hit.shadowRoot.elementFromPoint(x, y) !== hit)
    hit = hit.shadowRoot.elementFromPoint(x, y);
  return withParents(hit).includes(element) || withParents(element).includes(hit!);
}

const escaped = (text: string): string => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
const named = (name: Words): Wanted =>
  typeof name === 'string' ? [`^${escaped(name)}$`, '', 'body'] : [name.source, name.flags, 'body'];
const holding = (text: Words, within: string): Wanted =>
  typeof text === 'string' ? [escaped(text), 'i', within] : [text.source, text.flags, within];

/** What somebody does with a phone's browser, whichever engine it has. Everything waits until it can be done. */
export class Phone implements ScriptRunner {
  constructor(
    private readonly driver: Driver,
    private readonly appUrl: string,
  ) {}

  async open(path: string): Promise<void> {
    await this.driver.send('POST /url', 'WebDriver:Navigate', { url: this.appUrl + path });
  }

  /** As if it were new. Ends on a page of the app's origin, without the app. */
  async forgetAll(): Promise<void> {
    await this.open('/3rdpartylicenses.txt');
    await this.driver.send('DELETE /cookie', 'WebDriver:DeleteAllCookies');
    await this.evaluate(async () => {
      localStorage.clear();
      sessionStorage.clear();
      for (const { name } of await indexedDB.databases())
        await new Promise((done) => (indexedDB.deleteDatabase(name!).onsuccess = done));
    }, undefined);
  }

  async back(): Promise<void> {
    await this.driver.send('POST /back', 'WebDriver:Back');
  }

  async tap(name: Words): Promise<void> {
    await expect(() => this.tapNow(name), `tap ${name}`).toPass(PATIENCE);
  }

  /** What is called so; fails while it isn't there, still moves or lies under something else. */
  async tapNow(name: Words): Promise<void> {
    const origin = await this.evaluate(async (wanted) => {
      const look = () => {
        const named = find(wanted).at(-1);
        if (!named) throw new Error('Nothing is called so');
        // a button's words may let taps through
        const element = named.closest('button') ?? named;
        element.scrollIntoView({ block: 'nearest', behavior: 'instant' });
        const { left, top, width, height } = element.getBoundingClientRect();
        return { element, middle: [left + width / 2, top + height / 2] as const };
      };
      const before = look();
      await new Promise((go) => setTimeout(go, 100));
      // a busy machine may not have drawn anything meanwhile
      for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame);
      const { element, middle } = look();
      if (String(middle) !== String(before.middle)) throw new Error('It still moves');
      if (!isUncovered(element, middle)) throw new Error('Something lies over it');
      return element;
    }, named(name));
    const finger = [
      // reckoned when the finger comes down: a busy page may have moved once more
      { type: 'pointerMove', origin, x: 0, y: 0 },
      { type: 'pointerDown', button: 0 },
      { type: 'pointerUp', button: 0 },
    ];
    await this.driver.send('POST /actions', 'WebDriver:PerformActions', {
      actions: [{ type: 'pointer', id: 'finger', parameters: { pointerType: 'mouse' }, actions: finger }],
    });
  }

  /** Presses one key after the other where the focus is. */
  async type(text: string): Promise<void> {
    const field = await this.evaluate(() => {
      let element = document.activeElement!;
      while (element.shadowRoot?.activeElement) element = element.shadowRoot.activeElement;
      return element;
    }, undefined);
    await this.sendKeys(field, text);
  }

  /** For the page that has asked for one. */
  async choose(file: string): Promise<void> {
    const field = await this.evaluate(async () => {
      for (;;) {
        const asked = document.querySelector('input[type=file]:enabled');
        if (asked) return asked;
        await new Promise((go) => setTimeout(go, 50));
      }
    }, undefined);
    await this.sendKeys(field, file);
  }

  async sees(text: Words, within?: string): Promise<void> {
    await expect(async () => expect(await this.shows(text, within)).toBe(true), `see ${text}`).toPass(PATIENCE);
  }

  async seesNo(text: Words, within?: string): Promise<void> {
    await expect(async () => expect(await this.shows(text, within)).toBe(false), `see no ${text}`).toPass(PATIENCE);
  }

  /** Now. */
  shows(text: Words, within = 'body'): Promise<boolean> {
    return this.evaluate((wanted) => find(wanted).length > 0, holding(text, within));
  }

  /** What the page has complained about since the last time. */
  complaints(): Promise<string[]> {
    return this.evaluate(() => (self as { complaints?: string[] }).complaints?.splice(0) ?? [], undefined);
  }

  /** As with Playwright's pages, the function stands alone, but for those above that look at the page. */
  async evaluate<R, A>(script: (argument: A) => R | Promise<R>, argument: A): Promise<R> {
    const answer = (await this.driver.send('POST /execute/async', 'WebDriver:ExecuteAsyncScript', {
      script: `const [argument, done] = arguments;
        ${String(find)}
        ${String(isUncovered)}
        (async () => (${String(script)})(argument))().then((value) => done({ value }), (error) => done({ error: String(error) }));`,
      args: [argument ?? null],
    })) as { value: R; error?: string } | null;
    if (!answer) throw new Error('The page was left meanwhile');
    if (answer.error) throw new Error(answer.error);
    return answer.value;
  }

  private async sendKeys(element: Element, text: string): Promise<void> {
    // outside its page it is an id under a long name
    const [id] = Object.values(element) as string[];
    await this.driver.send(`POST /element/${id}/value`, 'WebDriver:ElementSendKeys', { id, text });
  }
}
