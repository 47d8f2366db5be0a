/*
 * Plays the app around the form page: `open` runs the page's script against a fake parent window,
 * `tell` sends it messages, and `posted` gathers what it answers. The script calls the form engine
 * through `$`, which looks operations up in `engine` at call time, so a test sets that before the
 * call it is meant for. The last test needs none of this and checks how `fillFormPage` puts values
 * into the page.
 */
import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fillFormPage } from '../src/app/pay/tax-forms/form-page';

const script = readFileSync('public/withholding-form-iframe/form-page.js', 'utf8');
type Operation = (...parameters: readonly unknown[]) => void;

const posted: { eventName: string }[] = [];
let listening: AbortController;
let engine: Record<string, Operation>;

/** The script as it runs in the frame; what it listens to goes with the test. */
function open(platform: string) {
  const around = { postMessage: (message: { eventName: string }) => posted.push(message) };
  const view = {
    $: () => ({ fe: (name: string, ...parameters: unknown[]) => engine[name]!(...parameters) }),
    parent: around,
    origin: 'https://app.example',
    formEngineIonicPlatform: platform,
    focus: vi.fn(),
    addEventListener: (_: string, heard: (event: object) => void) => (receive = heard),
  };
  // Replaced as soon as the script adds a listener to its window; a later one would take the place
  // of the earlier.
  let receive: (event: object) => void = () => undefined;
  // a document that is written anew has lost its listeners
  listening.abort();
  listening = new AbortController();
  // Taken from the prototype and bound before the spy is set, so the mock reaches the real method
  // and not itself.
  const listen = EventTarget.prototype.addEventListener.bind(document);
  vi.spyOn(document, 'addEventListener').mockImplementation((type: string, heard: unknown) =>
    listen(type, heard as EventListener, { signal: listening.signal }),
  );
  // Only `window` is shadowed; `document` and the timers are the global ones, which is why fake
  // timers and real DOM events reach the script.
  new Function('window', script)(view);
  const tell = (data: object, source: object = around, origin = view.origin) => receive({ source, origin, data });
  return { tell };
}
/**
 * Empties `posted` as it reads, so the next expectation sees only newer messages.
 */
const names = () => posted.splice(0).map(({ eventName }) => eventName);

beforeEach(() => {
  listening = new AbortController();
  vi.useFakeTimers();
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe = vi.fn();
    },
  );
  document.body.innerHTML = `<div class="fe-component"><input type="text" id="name" /><input type="text" id="other" />
    <label id="label">Name</label></div><a id="help" href="https://x.example/help">?</a><a id="top" href="#top">Top</a>`;
  // Calls `ready` at once, so `FormLoaded` is already posted when `open` returns.
  engine = { init: (_options, _data, ready) => (ready as () => void)() };
});
afterEach(() => {
  listening.abort();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  document.body.innerHTML = '';
  posted.length = 0;
});

test.each<[string, unknown, object]>([
  ['errors', [{ field: 'a' }], { eventName: 'FormValidationFailed', validationErrors: [{ field: 'a' }] }],
  ['a failure', new Error('Down'), { eventName: 'UnhandledError', error: 'Down' }],
  ['nothing wrong', undefined, { eventName: 'FormSaveCompleted', formData: { a: 1 }, previewData: { title: 'W' } }],
])('checks the answers when asked, and tells of %s', (_, result, message) => {
  const give = (value: unknown) => (done: unknown) => (done as Operation)(value);
  Object.assign(engine, { validate: give(result), getFormData: give({ a: 1 }), getPreviewData: give({ title: 'W' }) });
  const { tell } = open('browser');
  expect(names()).toEqual(['FormLoaded']);
  // Neither message may be answered: the first comes from another source, the second from another
  // origin. Its `undefined` brings back the default source, so that the origin alone differs.
  tell({ eventName: 'FormSaveInitiated' }, {});
  tell({ eventName: 'FormSaveInitiated' }, undefined, 'https://elsewhere.example');
  expect(posted).toEqual([]);
  tell({ eventName: 'FormSaveInitiated' });
  expect(posted).toEqual([message]);
});

test('an engine that didn’t come is told, and a link to instructions opens outside the frame', () => {
  // Without `init` the call through `fe` throws, which the page has to report as a failed load.
  engine = {};
  open('browser');
  expect(names()).toEqual(['FormLoadFailed']);
  engine = { init: (_options, _data, ready) => (ready as () => void)() };
  open('browser');
  names();
  const click = () => new MouseEvent('click', { bubbles: true, cancelable: true });
  // `dispatchEvent` gives false when a listener prevented the default, so the frame itself doesn't
  // follow the link; `#top` is left to the browser.
  expect(document.getElementById('help')!.dispatchEvent(click())).toBe(false);
  expect(posted.splice(0)).toEqual([{ eventName: 'InstructionUrlClicked', instructionUrl: 'https://x.example/help' }]);
  expect(document.getElementById('top')!.dispatchEvent(click())).toBe(true);
  expect(posted).toEqual([]);
});

test('on iOS a tap beside a field closes the keyboard; the next field and a swipe keep it', () => {
  open('ios');
  names();
  const [name, other, label] = ['name', 'other', 'label'].map((id) => document.getElementById(id)!);
  const tap = (target: HTMLElement, moved = 0) => {
    const at = (type: string, list: string, clientY: number) =>
      target.dispatchEvent(Object.assign(new Event(type, { bubbles: true }), { [list]: [{ clientX: 1, clientY }] }));
    at('touchstart', 'touches', 1);
    at('touchend', 'changedTouches', 1 + moved);
  };
  name!.focus();
  // The finger goes from 1 to 2, which already counts as a swipe: only the focus is told.
  tap(label!, 1);
  expect(names()).toEqual(['IFrameElementFocused']);
  // Focus moves on within the 250 ms, so the blur says to keep the keyboard; the later tap on the
  // label moves no focus and gives true.
  tap(other!);
  other!.focus();
  vi.advanceTimersByTime(250);
  expect(posted.splice(0)).toEqual([
    { eventName: 'IFrameElementFocused', shouldHideKeyboard: false },
    { eventName: 'IFrameBlurred', shouldHideKeyboard: false },
  ]);
  tap(label!);
  vi.advanceTimersByTime(250);
  expect(posted).toEqual([{ eventName: 'IFrameBlurred', shouldHideKeyboard: true }]);
});

test.each([undefined, 'FormSaveContinued', 'FormCancelContinued'])('lets go of the field, then answers %s', (next) => {
  const { tell } = open('android');
  names();
  tell({ eventName: 'BlurActiveElement', continueAction: next });
  // Together with the next step this pins the wait to 500 ms: silence at 499, the answer one
  // later.
  vi.advanceTimersByTime(499);
  expect(posted).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(posted).toEqual([{ eventName: next ?? 'IFrameElementBlurred', shouldHideKeyboard: true }]);
});

test('the page of the form engine takes answers that look like markup or like its own placeholders', () => {
  const page = `<script src="{BASE_FORM_ENGINE_URL}/a.js"></script><p class="{IONIC_PLATFORM}"></p><script>
    url = '{BASE_FORM_ENGINE_URL}'; path = '{FORM_PATH}'; data = {PREFILL_DATA};</script>`;
  // Each part breaks a careless fill: `</script>` would end the script early, `$&` is a pattern to
  // `String.replace`, and `{FORM_PATH}` would be filled in by a later replacement.
  const prefillData = { name: '</script><b>"$&\n\'{FORM_PATH}' };
  const questionnaire = { taxCode: '', formId: '', baseUrl: `https://x/'"><`, formPath: `it's\\`, prefillData };
  const filled = new DOMParser().parseFromString(fillFormPage(page, questionnaire, 'ios'), 'text/html');
  const [engine, script] = filled.querySelectorAll('script');
  // The parser moves the first script to the head, which leaves the paragraph and the second
  // script; markup that got out of the data would add to the two.
  expect([filled.body.children.length, filled.querySelector('p')!.className]).toEqual([2, 'ios']);
  const read = new Function(`let url, path, data; ${script!.textContent} return { url, path, data }`) as () => object;
  // In the address, quotes and angle brackets come out percent-encoded (`'` as `%27`), while path
  // and data must read back unchanged.
  expect(read()).toEqual({ url: 'https://x/%27%22%3e%3c', path: `it's\\`, data: prefillData });
  expect(engine!.getAttribute('src')).toBe('https://x/%27%22%3e%3c/a.js');
  expect(() => fillFormPage('<app-root></app-root>', questionnaire, 'ios')).toThrow('missing');
});
