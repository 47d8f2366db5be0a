import { getFirstAndLastFocusable } from '../../foundation/focus';
import type { OverlayDismissal } from '../../foundation/overlay-controller';
import { frameOf } from '../../foundation/popover-placement';
import { text } from '../../foundation/translation';

/** What the calendar hands back when it closes by a choice, by Done or by Clear; a range as a list. */
export interface DateChoice {
  data?: string | string[];
  done?: boolean;
}

export interface DatePickerCallbacks {
  willPresent?: () => void;
  didPresent?: () => void;
  willDismiss?: (detail: OverlayDismissal<DateChoice> | undefined) => void;
  didDismiss?: () => void;
}

export type PickerProps = Partial<HTMLOrvoDatePickerElement> & { useModal?: boolean };

/** What the modal and the popover have in common. */
interface PickerOverlay extends HTMLElement {
  componentOnReady(): Promise<unknown>;
  present(opener?: { target?: Element } | Element): Promise<void>;
  dismiss(data?: DateChoice): Promise<unknown>;
  onWillPresent(): Promise<unknown>;
  onDidPresent(): Promise<unknown>;
  onWillDismiss(): Promise<OverlayDismissal<DateChoice>>;
  onDidDismiss(): Promise<unknown>;
}

const wide = matchMedia('(min-width: 48em) and (min-height: 34em)');
const small = matchMedia('(max-width: 30em), (max-height: 24em)');

const chooseLabel = (isRange: boolean) =>
  isRange
    ? text('DATE_RANGE_PICKER.OPEN_CALENDAR.message', 'Choose date range')
    : text('DATE_PICKER.OPEN_CALENDAR.message', 'Choose date');

/** The overlay has to be drawn before anything in it can take the focus. */
const untilDrawn = 100;

function preparePopover(popover: PickerOverlay, target: Element | undefined, matchesSize: boolean): void {
  Object.assign(popover, { targetSource: target, type: 'custom', disableFullScreenOnBreakpoint: true });
  if (!matchesSize || !target) return;
  const { width, height } = getComputedStyle(target);
  Object.assign(popover, { offset: -parseInt(height, 10) });
  popover.style.width = `max(${width}, 20rem)`; // seven days need their room
}

function prepareModal(modal: PickerOverlay): void {
  Object.assign(modal, {
    isFullScreen: small.matches,
    hasDefaultSize: small.matches, // else as wide as the panel
    disableAppend: true,
    dismissOnPopstate: true,
    keyboardClose: false,
  });
  closeOnEscape(modal);
}

/** The modal leaves the keyboard to the panel, in which only Done would close it. */
function closeOnEscape(modal: PickerOverlay): void {
  modal.addEventListener('keydown', (event) => {
    if (event.key !== 'Escape') return;
    event.stopPropagation();
    void modal.dismiss();
  });
}

function takeModalEnds(modal: PickerOverlay): void {
  const wrapper = modal.querySelector<HTMLElement>('.modal-wrapper');
  if (wrapper) wrapper.style.overflow = 'visible';
  const { first, last } = getFirstAndLastFocusable(modal);
  Object.assign(modal, { firstChildElement: first, lastChildElement: last });
}

/** Opens the calendar over the page: beside its target where there is room, else as a window of its own. */
export async function presentDatePicker(
  props: PickerProps,
  callbacks: DatePickerCallbacks,
  position: { target?: Element | null },
  dateSelected?: (date: string) => void,
  matchesSize = false,
): Promise<void> {
  const isModal = !!props.useModal || !wide.matches;
  const target = position.target ? (frameOf(position.target) as HTMLElement) : undefined;
  const picker = document.createElement('orvo-date-picker');
  const overlay = (isModal
    ? document.createElement('orvo-modal')
    : document.createElement('orvo-popover')) as unknown as PickerOverlay;
  if (isModal) prepareModal(overlay);
  else preparePopover(overlay, target, matchesSize);
  if (!isModal && dateSelected) {
    overlay.addEventListener('orvoDateSelected', (event) =>
      dateSelected((event as CustomEvent<{ date: string }>).detail.date),
    );
  }

  const known = Object.entries({ ...props, ...(isModal && small.matches && { isFullScreen: true }) });
  Object.assign(picker, Object.fromEntries(known.filter(([name]) => name in picker)));
  picker.label = props.label ?? chooseLabel(!!props.isRange);
  overlay.ariaLabel = picker.label;
  picker.doneHandler = (data) => void overlay.dismiss({ data, done: true });
  if (!props.isRange) picker.clearHandler = () => void overlay.dismiss({ done: true });
  overlay.classList.add('orvo-date-picker');
  overlay.append(picker);
  document.body.append(overlay);
  await overlay.componentOnReady();

  void overlay.onWillPresent().then(() => callbacks.willPresent?.());
  void overlay.onDidPresent().then(() => {
    callbacks.didPresent?.();
    if (isModal) takeModalEnds(overlay);
    setTimeout(() => void picker.focusCalendar(), untilDrawn);
  });
  void overlay.onWillDismiss().then((detail) => callbacks.willDismiss?.(detail));
  void overlay.onDidDismiss().then(() => {
    overlay.remove();
    callbacks.didDismiss?.();
  });
  // a popover is told its target, a modal the event that came from there
  await overlay.present(isModal ? { target } : target);
}
