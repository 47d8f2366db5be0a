/*
 * Drives the upload element in a browser through its real input and buttons, with fetch replaced
 * for the one address that the uploads use. The upload() helper mounts the element, records its
 * events in order and hands out readers for rows and errors. What was sent and how the server
 * answers are shared variables that are reset before each test. Since checks and requests run
 * asynchronously, most results are polled for.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { useLocale } from '../../../test/locale';
import { mount } from '../../../test/mount';

/**
 * One "x" is one byte, so the size given here is the file's size in bytes.
 */
const file = (name: string, size = 3, type = 'text/plain') => new File(['x'.repeat(size)], name, { type });

/** What the server was sent, and how it answers. */
const sent: string[] = [];
/**
 * Read anew for each request, so a test can swap it between a first try and a retry. The signal
 * lets an answer stay open until the upload is aborted.
 */
let answer: (signal: AbortSignal) => Promise<Response>;
/**
 * Taken before the spy is in place; calling window.fetch from inside the mock would lead back into
 * the mock.
 */
const realFetch = window.fetch.bind(window);

beforeAll(() => useLocale('en-US', 'Sunday'));
beforeEach(() => {
  sent.length = 0;
  answer = () => Promise.resolve(new Response());
  vi.spyOn(window, 'fetch').mockImplementation((address, options) => {
    if (address !== '/files') return realFetch(address, options);
    // The field is called "file" because that is the default of the element's name property.
    sent.push(((options!.body as FormData).get('file') as File).name);
    return answer(options!.signal!);
  });
});
afterEach(() => void vi.restoreAllMocks());

async function upload(properties: Partial<HTMLOrvoUploadElement> = {}) {
  const element = await mount('orvo-upload', '<orvo-upload url="/files"></orvo-upload>');
  // The properties arrive after the first render, so the element has to take up changes and not
  // just initial values.
  Object.assign(element, properties);
  const told: string[] = [];
  for (const name of ['Cleared', 'Aborted', 'Removed', 'BulkRemoved']) {
    element.addEventListener(`orvoUploadFile${name}`, () => told.push(name));
  }
  element.addEventListener('orvoUploadAllErrorsCleared', () => told.push('AllErrorsCleared'));
  const choose = (...files: File[]) => userEvent.upload(element.querySelector('input')!, files);
  const rows = () => [...element.querySelectorAll('orvo-upload-file')];
  // Looks inside the rows only; the message about too many files stands outside them and is read
  // separately.
  const errors = () =>
    [...element.querySelectorAll('orvo-upload-file orvo-assistive-message')].map((e) => e.textContent);
  return { element, told, choose, rows, errors };
}

const button = (name: string) => page.getByRole('button', { name, exact: true });

test('the same file chosen twice is sent twice, each in a row of its own', async () => {
  const { choose, rows } = await upload();
  const same = file('a.txt');
  await choose(same);
  await choose(same);
  await expect.poll(() => sent).toEqual(['a.txt', 'a.txt']);
  // A Delete button stands only on an uploaded file, so two of them mean that both uploads were
  // accepted.
  await expect.poll(() => button('Delete: a.txt').elements().length).toBe(2);
  expect(rows()).toHaveLength(2);
});

test('a file that fails every check says so three times and is not sent', async () => {
  const { choose, errors } = await upload({
    accept: '.pdf,image/*',
    maxFileSize: 1000,
    // Runs although size and type have failed already, which is why its error comes third.
    check: (_file: File, addError: (key: string, error: { message: string }) => void) => {
      addError('virus', { message: 'Looks odd.' });
      return false;
    },
  });
  // 1001 bytes is one over the limit of 1000, and the message names the limit, not the file's
  // size.
  await choose(file('a.txt', 1001));
  await expect
    .poll(errors)
    .toEqual([
      'The selected file must be smaller than 1\u202fkilobyte',
      'The file type text/plain is not allowed. The selected file must be: .pdf,image/*.',
      'Looks odd.',
    ]);
  // The size and type errors forbid a retry; one such error is enough, although the page's own
  // error doesn't forbid it.
  expect([sent, button('Retry: a.txt').query()]).toEqual([[], null]);
});

test('an upload that failed can be tried again, then counts as uploaded', async () => {
  // fetch rejects with a TypeError when the network fails, unlike an error status, which resolves.
  answer = () => Promise.reject(new TypeError('offline'));
  const { told, choose, errors } = await upload();
  await choose(file('a.txt'));
  await expect.poll(errors).toHaveLength(1);
  answer = () => Promise.resolve(new Response());
  await userEvent.click(button('Retry: a.txt'));
  await expect.element(button('Delete: a.txt')).toBeInTheDocument();
  // The name is there twice, for the failed try and the retry. The event comes once, when the
  // retry empties the errors.
  expect([sent, errors(), told]).toEqual([['a.txt', 'a.txt'], [], ['AllErrorsCleared']]);
});

// The first check throws, since the empty response has no "id" header and get() gives null. The
// second gives false and adds no error. Both must end in the general failure message.
test.each([
  ['can’t judge', (_file: File, response?: Response) => response!.headers.get('id')!.length > 0],
  ['refuses without a word', () => false],
])('an answer that the page %s is a failed upload', async (_, checkResponse) => {
  const { choose, errors, rows } = await upload({ checkResponse });
  // The element logs what a check throws; this keeps the expected error out of the test output.
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  await choose(file('a.txt'));
  await expect.poll(errors).toHaveLength(1);
  await expect.poll(() => rows()[0].progress).toBe(false);
});

test('files on the server are shown, never sent; clearing one sends only what waited', async () => {
  const { element, choose } = await upload({ maxNumberOfFiles: 2 });
  // Counts towards the limit of 2 though it is never sent: with b.txt and c.txt the list holds
  // three, so nothing may go out yet.
  await element.uploadFiles([file('old.txt')], true);
  await choose(file('b.txt'), file('c.txt'));
  const message = () => element.querySelector('.orvo-upload + orvo-assistive-message')?.textContent;
  await expect.poll(message).toBe('You can only select up to 2 files.');
  expect(sent).toEqual([]);
  // Leaves two files, which is within the limit, so c.txt starts; old.txt counts as uploaded and
  // is passed over.
  await userEvent.click(button('Clear: b.txt'));
  await expect.poll(() => sent).toEqual(['c.txt']);
  const invitation = element.querySelector('.orvo-dropzone-content')!;
  await expect
    .poll(() => [message(), invitation.textContent])
    .toEqual([undefined, 'You have reached the maximum number of files']);
  // The deleted files are given back but stay listed, which the next line confirms.
  expect((await element.deleteFiles()).map(({ name }) => name)).toEqual(['old.txt', 'c.txt']);
  expect((await element.getFiles()).map(({ name }) => name)).toEqual(['old.txt', 'c.txt']);
});

test('clearing a file aborts its upload and moves the focus on', async () => {
  // Stays pending until the abort, so both uploads are still running when their rows are cleared.
  answer = (signal) => new Promise((_, reject) => signal.addEventListener('abort', () => reject(new Error('aborted'))));
  const { element, told, choose } = await upload();
  await choose(file('a.txt'), file('b.txt'));
  await expect.poll(() => sent).toHaveLength(2);
  await userEvent.click(button('Clear: a.txt'));
  await expect.poll(() => document.activeElement?.closest('orvo-upload-file')?.fileName).toBe('b.txt');
  // The focus is on the Clear button of b.txt, the last row; with no neighbour left it must go to
  // the input.
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => document.activeElement).toBe(element.querySelector('input'));
  // No "Cleared" here, since that event is kept for files that had errors.
  expect([told, await element.getFiles()]).toEqual([['Aborted', 'Aborted'], []]);
});

test('a page marks a listed file, one error for each key', async () => {
  // Refuses without an error, so the only errors in the rows are those that the test adds.
  const { element, choose, errors } = await upload({ check: () => false });
  const listed = file('a.txt');
  expect(await element.addErrorToFile(listed, 'row', { message: 'Unknown' })).toBeUndefined();
  await choose(listed);
  // Entries are found by object identity, so the test asks the element for its own file object.
  const [known] = await element.getFiles();
  await element.addErrorToFile(known, 'row', { message: 'Row 3 is empty' });
  await element.addErrorToFile(known, 'row', { message: 'Row 4 is empty' });
  await expect.poll(errors).toEqual(['Row 4 is empty']);
  await element.clearFiles();
  expect([await element.getFiles(), sent]).toEqual([[], []]);
});
