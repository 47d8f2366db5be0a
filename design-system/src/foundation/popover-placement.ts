/*
 * Gives a select, menu or tree popover its place and size beside its trigger, then fades it in.
 * The enter animation finds the content box and, when a trigger is given, writes inline styles on
 * it before it builds the fade. Placement runs from a first guess at the trigger to corrections
 * against the window's edges, and the tree's height comes last because it may replace the top and
 * height set before.
 */
import {
  type AnimationConstructor,
  type AnimationOptions,
  type OverlayAnimation,
  fadeParts,
} from './overlay-animation';

const margin = 16;
const rowHeight = 44;
const mostRows = 12;
const barHeight = 52;

const contentOf = (popover: ParentNode) => popover.querySelector<HTMLElement>('.popover-content');
const px = (value: number) => `${value}px`;

/** Of the container around a field the part that is drawn as the field, without the label above and the lines below. */
export const frameOf = (anchor: Element): Element =>
  (anchor.localName === 'orvo-input-container' && anchor.shadowRoot?.querySelector('.frame')) || anchor;

/** Makes a popover with a tree as high as its rows ask for, and keeps it inside the window. */
export function adjustTreePopoverHeight(popover: ParentNode, trigger: Element): void {
  const content = contentOf(popover);
  if (!content?.querySelector('orvo-tree')) return;
  const bars = ['orvo-searchbar', '.orvo-select-footer'].filter((selector) => content.querySelector(selector));
  const extra = bars.length * barHeight;
  const most = extra + margin + mostRows * rowHeight;
  // Five rows under a search bar ask for 3 + 52 + 16 + 220 = 291 pixels; from twelve rows on, the
  // limit of 596 holds with that one bar.
  const wanted = 3 + extra + margin + rowHeight * content.querySelectorAll('orvo-tree-item').length;
  const height = Math.min(wanted, most);
  content.style.height = px(Math.min(height, innerHeight - 2 * margin));

  const { top, bottom } = frameOf(trigger).getBoundingClientRect();
  const room = innerHeight - bottom - height - margin;
  if (room > 0) return;
  // `bottom + room` is the lowest top at which this height still ends 16 pixels above the window's
  // lower edge.
  if (bottom + room > top) content.style.top = px(top);
  else content.style.top = px(Math.max(margin, innerHeight - margin - content.getBoundingClientRect().height));
}

function placeContent(popover: ParentNode, content: HTMLElement, trigger: Element): void {
  const { style } = content;
  const box = frameOf(trigger).getBoundingClientRect();
  let top = trigger.localName === 'orvo-button' ? box.bottom - 4 : box.top;
  Object.assign(style, {
    left: px(box.left),
    transformOrigin: 'top left',
    minWidth: px(box.width),
    width: 'min-content',
    overflowY: 'hidden',
  });

  const selected = content.querySelector<HTMLElement>('[selected]:not([selected="false"])');
  if (selected) {
    const viewport = popover.querySelector('.popover-viewport');
    const padding = viewport ? parseFloat(getComputedStyle(viewport).paddingTop) || 0 : 0;
    // With the trigger's bottom at 400, an option at 88 that is 44 high and a padding of 8, the
    // top becomes 400 - 140 = 260.
    const offset = selected.offsetTop + selected.offsetHeight + padding;
    if (box.bottom - offset > 0) top = box.bottom - offset; // the chosen option then covers the trigger
  }
  style.top = px(top);

  // Measured only after the width styles are set, since they decide the size.
  const { width, height } = content.getBoundingClientRect();
  if (box.left > 8 && box.left + width + 9 > innerWidth) {
    // `left` must be emptied, or it would still count beside `right`.
    Object.assign(style, { left: '', right: px(margin), transformOrigin: 'top right' });
  }

  // In a window 800 high, a trigger from 650 to 700 and content of 300 give a room of -216, so the
  // top becomes 484 and the content ends at 784.
  const room = innerHeight - box.bottom - height - margin;
  if (room <= 0) {
    if (box.bottom + room > box.top) style.top = px(box.top);
    else if (innerHeight - height < margin) Object.assign(style, { top: px(margin), height: 'calc(100% - 32px)' });
    else style.top = px(box.bottom + room);
  }
  adjustTreePopoverHeight(popover, trigger);
  style.position = 'fixed';
}

/** Enter animation of select, menu and tree popovers; placing them is part of it. */
export async function positionSelectPopover(
  Animation: AnimationConstructor,
  popover: HTMLElement | ShadowRoot,
  options: AnimationOptions,
): Promise<OverlayAnimation> {
  // The overlay runner hands over the shadow root where there is one, so both forms lead back to
  // the host.
  const host = popover instanceof ShadowRoot ? popover.host : popover;
  const root = host.shadowRoot ?? host;
  const content = contentOf(root);
  if (content && options.targetSource) placeContent(root, content, options.targetSource);
  return fadeParts(Animation, host.shadowRoot ?? (host as HTMLElement), [
    ['orvo-backdrop', 0.01, 0.32],
    ['.popover-wrapper', 1, 1],
    ['.popover-viewport', 0.01, 1],
  ])
    .easing('cubic-bezier(0.36,0.66,0.04,1)')
    .duration(300)
    .afterAddClass('orvo-overlay-presented');
}
