/*
 * Chooses files through the input and drags made-up ones over a mounted dropzone, then checks the
 * events, the announcements and the held size. `dropzone()` collects both kinds of event in one
 * list, `told`, so their order is tested along with their content.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const file = (name: string) => new File(['x'], name, { type: 'text/plain' });

async function dropzone(attributes = '') {
  const element = await mount('orvo-dropzone', `<orvo-dropzone ${attributes}></orvo-dropzone><p>Beside</p>`);
  const told: string[] = [];
  element.addEventListener('orvoDropzoneChanged', (event) => told.push(`${event.detail.files.length} chosen`));
  element.addEventListener('orvoDropzoneFileAdded', (event) => told.push(event.detail.file.name));
  const drag = (type: string, target: Element = element, name = 'a.txt') => {
    // A real `DataTransfer` holding a file lists "Files" among its types, without which the zone
    // ignores the event. It has to bubble because the listeners sit on the document.
    const dataTransfer = new DataTransfer();
    dataTransfer.items.add(file(name));
    const event = new DragEvent(type, { dataTransfer, bubbles: true, composed: true, cancelable: true });
    target.dispatchEvent(event);
    return event;
  };
  return { element, told, drag, input: element.querySelector('input')! };
}

test('files are chosen, told one by one and announced', async () => {
  const { element, told, input } = await dropzone();
  await userEvent.upload(input, [file('a.txt'), file('b.txt')]);
  expect(told).toEqual(['2 chosen', 'a.txt', 'b.txt']);
  await expect.poll(() => element.querySelector('[aria-live]')!.textContent).toBe('2 files, added.');
  // The same name is chosen a second time; a single file is announced by name, several by number.
  await userEvent.upload(input, [file('b.txt')]);
  expect(told.slice(3)).toEqual(['1 chosen', 'b.txt']);
  await expect.poll(() => element.querySelector('[aria-live]')!.textContent).toBe('b.txt, added.');
});

test('a drop counts as a choice, and the zone keeps its size meanwhile', async () => {
  const { element, told, drag } = await dropzone('style="min-height: 99px"');
  const { width } = element.getBoundingClientRect();
  // Over the page but not the zone, files only make it welcoming.
  drag('dragover', document.body);
  await expect.poll(() => element.className).toContain('orvo-dropzone-welcoming');
  drag('dragover');
  await expect.element(page.getByText('Drop files')).toBeVisible();
  // "Drop files" is shorter than the text at rest, yet the width must not change.
  expect(element.getBoundingClientRect().width).toBe(width);
  drag('drop');
  expect(told).toEqual(['1 chosen', 'a.txt']);
  // The page's own minimum height returns, and the width it never set is empty again.
  await expect.poll(() => [element.style.minHeight, element.style.minWidth]).toEqual(['99px', '']);
});

test('a file dropped beside the zone does not replace the page', async () => {
  const { told, drag } = await dropzone();
  // The drop is cancelled although no file is taken.
  expect(drag('drop', page.getByText('Beside').element()).defaultPrevented).toBe(true);
  expect(told).toEqual([]);
});

test('a zone that is closed says why and takes nothing', async () => {
  const { element, told, drag, input } = await dropzone('read-only read-only-message="That is enough"');
  drag('dragover');
  drag('drop');
  await expect.element(page.getByText('That is enough')).toBeVisible();
  expect([told, input.disabled]).toEqual([[], true]);
  // The text can take the focus even while the input is disabled.
  await element.focusInnerContent();
  expect(document.activeElement?.textContent).toBe('That is enough');
  // The zone is still read-only here: the icon's name for "disabled" goes first.
  element.disabled = true;
  await expect.element(page.getByRole('img', { name: 'Disabled' })).toBeInTheDocument();
  vi.restoreAllMocks();
});
