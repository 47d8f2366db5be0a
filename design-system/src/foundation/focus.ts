import { KeyCode } from './key-codes';

type Focusable = HTMLElement & { setFocus?: (viaKeyboard?: boolean) => unknown };
type Lazy = Element & { componentOnReady?: () => Promise<unknown> };

const focusableSelectors = [
  'orvo-date-input-text:not(.orvo-disabled)',
  'orvo-button:not([disabled])',
  'button',
  '[href]',
  'input',
  'select',
  'textarea',
  '[tabindex]:not([tabindex="-1"])',
];

/** The Tab key passes these by: as first or last element they would let the focus out of an overlay. */
const skippedByTab = ':disabled, input[type="hidden"], [tabindex="-1"]';

export interface FocusRange {
  first: HTMLElement | undefined;
  last: HTMLElement | undefined;
}

/** Such as a chip, whose dismiss button is in its shadow root. */
const holdsFocusable = (element: Element): boolean =>
  !!element.shadowRoot && !!getFirstAndLastFocusable(element.shadowRoot).first;

export function getFirstAndLastFocusable(container: ParentNode, extraSelectors: string[] = []): FocusRange {
  const selector = [...focusableSelectors, ...extraSelectors].join(',');
  const found = Array.from(container.querySelectorAll<HTMLElement>('*')).filter(
    (element) =>
      !element.matches(skippedByTab) &&
      (element.matches(selector) || holdsFocusable(element)) &&
      element.checkVisibility?.({ visibilityProperty: true }) !== false,
  );
  return { first: found[0], last: found[found.length - 1] };
}

/** An element that still loads has no `setFocus` yet, and nothing inside that could take the focus. */
export async function prepareFocus(element: EventTarget | null | undefined): Promise<void> {
  await (element as Lazy | null)?.componentOnReady?.();
}

export async function moveFocusTo(target: HTMLElement | null | undefined, event?: Event): Promise<void> {
  event?.preventDefault();
  if (!target) return;
  const { setFocus } = target as Focusable;
  if (setFocus) await setFocus.call(target, true);
  else target.focus();
}

/** Keeps Tab inside an overlay: from the last element to the first, with Shift from the first to the last. */
export async function wrapFocusOnTab(
  event: KeyboardEvent,
  first: HTMLElement | undefined,
  last: HTMLElement | undefined,
  shift: boolean,
): Promise<void> {
  const target = event.target as Node | null;
  const leaving = shift ? first : last;
  const next = shift ? last : first;
  if (event.keyCode !== KeyCode.TAB || !leaving?.contains(target)) return;
  event.preventDefault(); // before any wait, else the browser has moved the focus already
  await prepareFocus(target);
  await moveFocusTo(next, event);
}

function stop(event: Event): void {
  event.preventDefault();
  event.stopImmediatePropagation();
  event.stopPropagation();
}

const startsAt = (event: Event, element: EventTarget | null) => event.composedPath()[0] === element;

/** Hands a scripted focus on the host to its inner control, where the shadow root doesn't do so by itself. */
export function delegateFocus(event: Event, inner: HTMLElement | null | undefined): boolean {
  const host = event.currentTarget as HTMLElement | null;
  if (!host || host.shadowRoot?.delegatesFocus || event.isTrusted || !startsAt(event, host)) return false;
  stop(event);
  host.addEventListener('focus', () => inner?.focus(), { once: true });
  return true;
}

/** Hands a scripted click on the host to its inner control, which then receives exactly one. */
export function delegateClick(event: Event, inner: HTMLElement | null | undefined): boolean {
  if (event.isTrusted || !startsAt(event, event.target)) return false;
  stop(event);
  inner?.click();
  return true;
}
