import type { AnimationBuilder } from '../../foundation/overlay-animation';

const rowHeight = 44;
const mostRows = 12;
const padding = 16;

/** Makes a dialog with a tree as high as its rows ask for, up to twelve. */
export function sizeTreeDialog(dialog: HTMLElement): void {
  const wrapper = dialog.querySelector<HTMLElement>('.dialog-wrapper');
  if (!wrapper) return;
  const slotWrapper = dialog.querySelector<HTMLElement>('.dialog-slot-wrapper');
  if (slotWrapper) slotWrapper.style.flexGrow = '1';
  if (!wrapper.querySelector('orvo-tree') && !slotWrapper?.querySelector('orvo-tree-menu-container')) return;
  if (slotWrapper) slotWrapper.style.overflow = 'hidden';
  setTimeout(() => {
    wrapper.querySelector('orvo-tree')?.classList.add('orvo-in-dialog');
    const search = wrapper.querySelector('orvo-searchbar') ? 48 : 0;
    const footer = wrapper.querySelector('orvo-dialog-footer') ? 70 : 0;
    const rows = Math.min(wrapper.querySelectorAll('orvo-tree-item').length, mostRows);
    const title = wrapper.querySelector('orvo-dialog-header')?.offsetHeight ?? 0;
    const height = title + search + footer + padding + rowHeight * rows;
    wrapper.style.height = height < innerHeight ? `${height}px` : 'calc(100% - 32px)';
  });
}

/** Enter animation of a dialog with a tree; sizing it is part of that. */
export const treeDialogEnterAnimation: AnimationBuilder = (Animation, root) => {
  const host = root instanceof ShadowRoot ? (root.host as HTMLElement) : root;
  sizeTreeDialog(host);
  const backdrop = new Animation().addElement(host.querySelector('orvo-backdrop')).fromTo('opacity', 0.01, 0.32);
  const wrapper = new Animation()
    .addElement(host.querySelector('.dialog-wrapper'))
    .fromTo('opacity', 0.01, 1)
    .fromTo('translateY', '0px', '0px');
  return new Animation()
    .addElement(host)
    .easing('cubic-bezier(0.36,0.66,0.04,1)')
    .duration(280)
    .afterAddClass('orvo-overlay-presented')
    .addAnimation([backdrop, wrapper]);
};
