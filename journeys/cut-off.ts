import { Page } from '@playwright/test';

/** Texts that reach over the edge of the screen, or of their panel in a row that is swiped, and don't end in "…". */
export const cutOff = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const isSwiped = (one: Element) =>
      ['auto', 'clip'].includes(getComputedStyle(one).overflowX) && one.scrollWidth > one.clientWidth;
    /** A wide table is swiped by what holds it inside its element. */
    const isSwipedTable = (one: Element) => {
      const holder = one.assignedSlot?.closest('.orvo-table-wrapper');
      return !!holder && isSwiped(holder);
    };
    const frameOf = (one: Element): Element =>
      !one.parentElement || isSwiped(one.parentElement) || isSwipedTable(one) ? one : frameOf(one.parentElement);
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    const found: string[] = [];
    while (texts.nextNode()) {
      // an element of our own may hold the text in one inside it
      const { parentElement, assignedSlot } = texts.currentNode as Text;
      const holder = assignedSlot?.parentElement ?? parentElement!;
      if (getComputedStyle(holder).textOverflow === 'ellipsis') continue;
      const range = document.createRange();
      range.selectNodeContents(texts.currentNode);
      const text = range.getBoundingClientRect();
      const frame = frameOf(texts.currentNode.parentElement!).getBoundingClientRect();
      if (text.width > 1 && (text.left < frame.left - 1 || text.right > frame.right + 1)) found.push(range.toString());
    }
    return found;
  });

/** For somebody who has set their phone to larger letters. */
export const setTextSize = (page: Page, size: string): Promise<void> =>
  page.evaluate((to) => void (document.documentElement.style.fontSize = to), size);
