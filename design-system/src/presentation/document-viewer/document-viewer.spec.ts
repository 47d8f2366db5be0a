/*
 * Checks on plain numbers how the page in view is picked, then drives a mounted viewer in the
 * browser through its buttons, keys and public methods. The mounted tests share one helper, which
 * hands out the viewer once its pages are drawn. The page number in the toolbar is polled for,
 * because it follows the scrolling.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';
import { pageInView } from './document-page';

test.each([
  [{ top: 0, height: 100 }, 1, 0],
  [{ top: 130, height: 100 }, 0, 0], // the next page begins further down than half the view
  [{ top: 160, height: 100 }, 0, 1],
  [{ top: 395, height: 100 }, 2, 2],
])('with a view at %o after page %i, page %i is in view', (view, before, expected) => {
  // The pages meet at 200 and 400, and half a view is 50. From 130 the second page begins 70 down,
  // so the first still counts; from 160 it begins 40 down, so the second does.
  const pages = [0, 200, 400].map((top) => ({ top, height: 200 }));
  expect(pageInView(pages, view, before)).toBe(expected);
});

const image = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="612" height="792"/>')}`;

async function mountViewer(pages = 4) {
  const viewer = await mount(
    'orvo-document-viewer',
    '<orvo-document-viewer style="height: 500px"></orvo-document-viewer>',
  );
  viewer.pages = Array.from({ length: pages }, () => ({ uri: image, width: 612, height: 792 }));
  await expect.poll(() => viewer.querySelectorAll('.orvo-document-viewer-display-page').length).toBe(pages);
  const display = viewer.querySelector('orvo-document-viewer-display')!;
  // These are indices from 0, while the field that place reads counts from 1.
  const changes: number[] = [];
  display.addEventListener('orvoCurrentPageChanged', (event) => changes.push(event.detail.current));
  const place = () => viewer.querySelector('input')!.value;
  return { viewer, display, changes, place };
}

test('goes to pages, and nowhere else', async () => {
  const { viewer, changes, place } = await mountViewer();
  await userEvent.click(page.getByRole('button', { name: 'Next page' }));
  // This press may come while the first scroll is still running. It then counts on from the page
  // aimed at, so two presses lead from 1 to 3 either way.
  await userEvent.click(page.getByRole('button', { name: 'Next page' }));
  await expect.poll(place).toBe('3');
  // With four pages, 0 and 5 become the indices -1 and 4, which the viewer ignores.
  await viewer.goToPage(0);
  await viewer.goToPage(5);
  await viewer.goToPage(4);
  await expect.poll(place).toBe('4');
  await viewer.goToPage(1);
  await expect.poll(() => changes.at(-1)).toBe(0);
});

test('zooms in steps, and the page stays in view', async () => {
  const { viewer, display } = await mountViewer();
  const width = () => viewer.querySelector('li[id]')!.clientWidth;
  const before = width();
  // From level 2, three presses reach level 5, the last one, and the other two change nothing.
  for (let press = 0; press < 5; press++) await viewer.zoomIn();
  await expect.element(page.getByRole('button', { name: 'Zoom level, 200%' })).toBeVisible();
  expect(width() / before).toBeCloseTo(2, 1);
  await viewer.updateZoom(6);
  await viewer.updateZoom(-1);
  expect(display.currentZoom).toBe(5);
  for (let press = 0; press < 6; press++) await viewer.zoomOut();
  await expect.poll(() => display.currentZoom).toBe(0);
});

test('places elements in page units, the newer beneath the older, and takes them back', async () => {
  const { viewer, display } = await mountViewer();
  const told = vi.fn();
  for (const name of ['orvoElementAddedToPage', 'orvoElementRemovedFromPage', 'orvoDropOnPage'] as const) {
    display.addEventListener(name, (event) => {
      const { pageNumber, x, y } = (event as CustomEvent<{ pageNumber: number; x: number; y: number }>).detail;
      told(name, pageNumber, x, y);
    });
  }
  const [first, second] = [document.createElement('b'), document.createElement('i')];
  await viewer.addElementToPage(first, 1, 10, 20, 100, 30);
  await viewer.addElementToPage(second, 1);
  await viewer.addElementToPage(document.createElement('u'), 9);
  const layer = viewer.querySelector('svg')!;
  // SVG paints its children in order, so the one that stands first lies beneath.
  expect([...layer.children].map((box) => box.firstElementChild)).toEqual([second, first]);
  await display.removeElement(first);
  // At 125% the layer's size on screen is no longer the page's own, so the drop below gives the
  // right numbers only if pixels are turned back into page units.
  await viewer.zoomIn();
  const box = layer.getBoundingClientRect();
  const centre = { clientX: box.left + box.width / 2, clientY: box.top + box.height / 2 };
  layer.dispatchEvent(new DragEvent('drop', { ...centre, bubbles: true, cancelable: true }));
  // The middle of a page of 612 by 792 is 306, 396, and a precision of -1 allows a difference
  // below 5. The call for page 9 must leave no entry.
  expect(told.mock.calls).toEqual([
    ['orvoElementAddedToPage', 1, 10, 20],
    ['orvoElementAddedToPage', 1, 0, 0],
    ['orvoElementRemovedFromPage', 1, 10, 20],
    ['orvoDropOnPage', 1, expect.closeTo(306, -1), expect.closeTo(396, -1)],
  ]);
});

test('small pictures of the pages lead to them, by keyboard too', async () => {
  const { viewer, place } = await mountViewer();
  await viewer.toggleSidebar();
  const thumbnail = (name: string) => page.getByRole('toolbar').getByRole('button', { name });
  await userEvent.click(thumbnail('Page 1'));
  // Each arrow moves one page on from page 1, to 2 and then 3, and Enter goes there.
  await userEvent.keyboard('{ArrowDown}{ArrowRight}{Enter}');
  await expect.poll(place).toBe('3');
});

test('descriptions of pages run nothing; the page prints', async () => {
  const { viewer } = await mountViewer(1);
  const printed = vi.fn();
  viewer.addEventListener('orvoPrintButtonClicked', printed);
  // The caption holds formatting that must survive, and an image whose error handler would set
  // wasRun on window if it were kept.
  viewer.pages = [
    { uri: image, alt: 'Letter', caption: '<b>Dear Ann</b><img src="x" onerror="window.wasRun = true">' },
  ];
  await expect.poll(() => viewer.querySelector('figcaption b')?.textContent).toBe('Dear Ann');
  expect('wasRun' in window).toBe(false);
  await expect.element(page.getByRole('img', { name: 'Letter. Extended description below' })).toBeVisible();
  await userEvent.click(page.getByRole('button', { name: 'Print' }));
  expect(printed).toHaveBeenCalledOnce();
});
