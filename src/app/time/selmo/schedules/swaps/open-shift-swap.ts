import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { SelmoShift } from '../selmo-schedule.model';

/** Asks a coworker for a swap of the user's own shift. */
export const openShiftSwap = (overlays: OverlayOpener, shift: SelmoShift): Promise<void> =>
  overlays.openModal(async () => {
    const { SelmoShiftSwapRequestComponent: component } = await import('./shift-swap-request.component');
    return { component, componentProps: { shift }, cssClass: 'fullscreen-modal' };
  });
