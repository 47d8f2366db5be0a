/**
 * Marks the element that got its focus by keyboard, so that focus rings are drawn for keyboard users only.
 * The browser's own `:focus-visible` can't be asked from outside a shadow root; this mark can.
 */

declare global {
  interface Window {
    /** Was the last interaction by keyboard? On the window, because several bundles carry a copy of this code. */
    hadKeyboardEvent?: boolean;
  }
}

const MARK_CLASS = 'focus-visible';
const MARK_ATTRIBUTE = 'data-focus-visible-added';
const ACTIVE_CLASS = 'orvo-focus-visible';
const ACTIVE_ATTRIBUTE = 'data-orvo-focus-visible';

const TEXT_ENTRY_TYPES = new Set([
  'text',
  'search',
  'url',
  'tel',
  'email',
  'password',
  'number',
  'date',
  'month',
  'week',
  'time',
  'datetime',
  'datetime-local',
]);

const FIRST_POINTER_EVENTS = [
  'mousemove',
  'mousedown',
  'mouseup',
  'pointermove',
  'pointerdown',
  'pointerup',
  'touchmove',
  'touchstart',
  'touchend',
];

let ringShownRecently = false;
let ringShownTimer: ReturnType<typeof setTimeout> | undefined;

/** The document and each shadow root need their own call: focus events don't tell what happens inside a shadow root. */
export function applyFocusVisible(scope: Document | ShadowRoot, force = false): void {
  if (!force && CSS.supports('selector(:focus-visible)')) return;
  if (!document.documentElement.classList.contains(ACTIVE_CLASS)) setUpDocument();

  scope.addEventListener('keydown', (event) => onKeyDown(event as KeyboardEvent, scope), true);
  scope.addEventListener('focus', onFocus, true);
  scope.addEventListener('blur', onBlur, true);
  if (scope instanceof ShadowRoot) scope.host.setAttribute(ACTIVE_ATTRIBUTE, '');
}

function setUpDocument(): void {
  window.hadKeyboardEvent ??= true;
  document.documentElement.classList.add(ACTIVE_CLASS);
  document.documentElement.setAttribute(ACTIVE_ATTRIBUTE, '');
  awaitFirstPointer();
  for (const press of ['mousedown', 'pointerdown', 'touchstart']) {
    document.addEventListener(press, () => (window.hadKeyboardEvent = false), { capture: true, passive: true });
  }
  document.addEventListener(
    'visibilitychange',
    () => {
      if (document.visibilityState !== 'hidden') return;
      // Leaving the app takes the focus away first. Who had a ring then gets it back on return.
      if (ringShownRecently) window.hadKeyboardEvent = true;
      awaitFirstPointer();
    },
    true,
  );
}

function awaitFirstPointer(): void {
  for (const name of FIRST_POINTER_EVENTS) document.addEventListener(name, onFirstPointer, { passive: true });
}

/** A pointer that merely moves says nothing about how its owner will go on: only a press ends the keyboard's turn. */
function onFirstPointer(event: Event): void {
  // Some browsers report a move on <html> when the window loses focus.
  if (event.target === document.documentElement) return;
  window.hadKeyboardEvent = true;
  for (const name of FIRST_POINTER_EVENTS) document.removeEventListener(name, onFirstPointer);
}

function onKeyDown(event: KeyboardEvent, scope: Document | ShadowRoot): void {
  if (event.metaKey || event.altKey || event.ctrlKey) return;
  if (isMarkable(scope.activeElement)) mark(scope.activeElement);
  window.hadKeyboardEvent = true;
}

function onFocus({ target }: Event): void {
  if (isMarkable(target) && (window.hadKeyboardEvent || isTextEntry(target))) mark(target);
}

function onBlur({ target }: Event): void {
  if (!isMarkable(target) || !(target.classList.contains(MARK_CLASS) || target.hasAttribute(MARK_ATTRIBUTE))) return;
  ringShownRecently = true;
  clearTimeout(ringShownTimer);
  ringShownTimer = setTimeout(() => (ringShownRecently = false), 100);
  unmark(target);
}

function isMarkable(target: EventTarget | null): target is Element {
  return target instanceof Element && target !== document.documentElement && target !== document.body;
}

function isTextEntry(element: Element): boolean {
  if (element instanceof HTMLInputElement) return TEXT_ENTRY_TYPES.has(element.type) && !element.readOnly;
  if (element instanceof HTMLTextAreaElement) return !element.readOnly;
  return element instanceof HTMLElement && element.isContentEditable;
}

function mark(element: Element): void {
  if (element.classList.contains(MARK_CLASS)) return;
  element.classList.add(MARK_CLASS);
  element.setAttribute(MARK_ATTRIBUTE, '');
}

/** A class without our attribute was set by someone else and stays. */
function unmark(element: Element): void {
  if (!element.hasAttribute(MARK_ATTRIBUTE)) return;
  element.classList.remove(MARK_CLASS);
  element.removeAttribute(MARK_ATTRIBUTE);
}
