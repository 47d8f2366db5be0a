import { OverlayOpener } from '../../../core/overlays/overlay-opener.service';
import { SelmoShift } from './selmo-schedule.model';

/** What a shift is booked to. */
export const openShiftDetails = (overlays: OverlayOpener, schedule: SelmoShift): Promise<void> =>
  overlays.openModal(async () => {
    const { SelmoScheduleDetailsDialogComponent: component } = await import('./selmo-shift-sheets');
    return { component, componentProps: { schedule }, cssClass: 'lum-form' };
  });
