import { getOverlayAppRoot } from './overlay-controller';

type Popover = HTMLOrvoInteractivePopoverElement;

/**
 * Makes popovers for menus and selects: `create({ event, component, componentProps }, true)` gives one that isn't
 * presented yet; the caller presents it, or hands it on. Once dismissed it is gone from the document.
 */
export const popoverController = {
  async create(options: Partial<Popover>, _interactive = true): Promise<Popover> {
    const popover = document.createElement('orvo-interactive-popover');
    popover.classList.add('orvo-overlay-controller');
    Object.assign(popover, options);
    getOverlayAppRoot(document).append(popover);
    await popover.componentOnReady();
    return popover;
  },
};
