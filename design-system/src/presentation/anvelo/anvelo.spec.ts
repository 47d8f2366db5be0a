/*
 * Checks the export format, the generated preview page and the workbench that joins them. The
 * first two tests need no mounted element; the last one uses the real editors and the sandboxed
 * frame.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';
import { exportTexts, importTexts } from './exchange-format';
import { previewDocument } from './preview-document';

test('what is exported can be imported again, one line break longer', () => {
  const texts = { liveHtml: '<b>Hi</b>', liveCss: 'b { color: red }', liveJs: 'let a' };
  const file = exportTexts(texts, 'https://here/live');
  expect(file.slice(file.indexOf('at ')).split('\n').slice(0, 4)).toEqual([
    'at https://here/live.',
    '',
    '```HTML ',
    '<b>Hi</b>',
  ]);
  // The line break that the export puts before each closing fence is read back as part of the
  // text.
  expect(importTexts(file)).toEqual({ liveHtml: '<b>Hi</b>\n', liveCss: 'b { color: red }\n', liveJs: 'let a\n' });
  expect(() => importTexts(file.replace('```CSS', '```'))).toThrow(
    new TypeError('Received an object that is not AnveloData.'),
  );
});

test('each folder of the preview can be replaced; code keeps to its place', () => {
  const texts = { liveHtml: '', liveCss: '', liveJs: 'x = "</script><b>"' };
  // Only the folder of the tokens is given, so the font links below keep their default paths.
  const settings = { version: '1', tokensPath: '/own', padding: '0', paddingTransition: '', keepsConsole: true };
  const preview = new DOMParser().parseFromString(
    previewDocument(texts, { ...settings, packages: [{ url: '/p.js', name: 'p' }] }),
    'text/html',
  );
  expect(Array.from(preview.querySelectorAll('link'), (link) => link.getAttribute('href'))).toEqual([
    '/zelt-cdn/lumora/v1/tokens/fontsnoto/lumora-fonts-noto-hinted-cdn.css',
    '/zelt-cdn/lumora/v1/tokens/fontsvolte/lumora-fonts-volte-cdn.css',
    '/own/lumora-tokens.css',
    '/own/lumora-tokens.html-base-styles.css',
  ]);
  // Unescaped, the closing script tag in the string would end the script early and leave a real
  // `b` element in the page.
  const code = preview.querySelector('script:not([src])')!.textContent;
  expect([code!.trim(), preview.querySelector('b')]).toEqual([
    'import * as p from "/p.js";\nx = "<\\/script><b>"',
    null,
  ]);
});

test('typing runs the preview once, a moment after the last key, away from this page', async () => {
  const workbench = await mount('orvo-anvelo', '<orvo-anvelo></orvo-anvelo>');
  const updated = vi.fn();
  workbench.addEventListener('orvoLiveContentUpdated', (event) => updated(event.detail.liveJs));
  await expect.poll(() => workbench.querySelectorAll('.cm-content').length).toBe(3);
  // Longer than the workbench's delay of 300 ms, so updates from the editors' start are over
  // before the count is cleared.
  await new Promise((done) => setTimeout(done, 400));
  updated.mockClear();
  workbench.querySelectorAll<HTMLElement>('.cm-content')[2].focus();
  const reached = new Promise((done) => addEventListener('message', (event) => done(event.data), { once: true }));
  // The frame has an origin of its own, so reading the parent's document throws and the message is
  // sent.
  const script = 'try { parent.document.body } catch { parent.postMessage("kept out", "*") }';
  // With the clock held, the delayed refresh can't run before the typed text is checked; advancing
  // by 1000 ms then runs it once.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // Gives the real clock back even when an expectation fails on the way.
  onTestFinished(() => void vi.useRealTimers());
  await userEvent.fill(workbench.querySelectorAll('.cm-content')[2], script);
  await expect.poll(() => workbench.querySelectorAll('.cm-content')[2].textContent).toBe(script);
  vi.advanceTimersByTime(1000);
  vi.useRealTimers();
  await expect.poll(() => updated.mock.calls).toEqual([[script]]);
  expect(await reached).toBe('kept out');
  // The imported text ends in a line break, which the editor shows as a further line and
  // `textContent` doesn't contain.
  await workbench.importAnveloData(exportTexts({ liveHtml: '<i>New</i>', liveCss: '', liveJs: '' }, ''));
  await expect.poll(() => workbench.querySelector('.cm-content')!.textContent).toBe('<i>New</i>');
  // other editors come for the dark
  workbench.isDark = true;
  workbench.liveHtml = '<i>Newer</i>';
  // The old editors go before the new ones come, so for a moment there may be no match.
  await expect.poll(() => workbench.querySelector('.cm-content')?.textContent).toBe('<i>Newer</i>');
});
