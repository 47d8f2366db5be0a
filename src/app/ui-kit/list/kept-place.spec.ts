import { expect, test, vi } from 'vitest';
import { KeptPlace } from './kept-place';

async function open() {
  let tellSize = () => {};
  class Sizes {
    observe = vi.fn();
    disconnect = vi.fn();
    constructor(tell: () => void) {
      tellSize = tell;
    }
  }
  vi.stubGlobal('ResizeObserver', Sizes);
  const scroller = Object.assign(new EventTarget(), { clientHeight: 700, scrollHeight: 3000, scrollTop: 0 });
  const list = { closest: () => ({ getScrollElement: () => Promise.resolve(scroller) }) };
  const askForMore = vi.fn(() => true);
  const place = (await KeptPlace.of(list as unknown as HTMLElement, askForMore))!;
  const scrollTo = (scrollTop: number) => {
    scroller.scrollTop = scrollTop;
    scroller.dispatchEvent(new Event('scroll'));
  };
  /** Another page lies over the list while only its first page comes again. */
  const reloadUnseen = () => {
    Object.assign(scroller, { clientHeight: 0, scrollHeight: 0 });
    tellSize();
    Object.assign(scroller, { clientHeight: 700, scrollHeight: 2600, scrollTop: 1900 });
    tellSize();
    Object.assign(scroller, { scrollHeight: 3000 });
  };
  return { scroller, place, askForMore, scrollTo, reloadUnseen };
}

test('who was beyond the first page of a list is there again once the next one has come', async () => {
  const { scroller, place, askForMore, scrollTo, reloadUnseen } = await open();
  scrollTo(2250);
  reloadUnseen();
  expect(askForMore).toHaveBeenCalledOnce();
  place.rowsCame();
  expect(scroller.scrollTop).toBe(2250);
});

test('who has scrolled on meanwhile isn’t moved', async () => {
  const { scroller, place, scrollTo, reloadUnseen } = await open();
  scrollTo(2250);
  reloadUnseen();
  scrollTo(1500);
  place.rowsCame();
  expect(scroller.scrollTop).toBe(1500);
});
