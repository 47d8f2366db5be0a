/*
 * Shows a warning with a button for another try while the current workforce frame has an error.
 * The frame's error becomes a signal, the banner's data is computed from it, and the template
 * draws nothing while that data is null.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { of, switchMap } from 'rxjs';
import { ShownTexts } from '../../core/text/shown-texts';
import { BannerData } from '../../ui-kit/banner/banner.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { QarnIframeService } from './qarn-iframe.service';

/** On the home page when the workforce application didn't start: without it its rows are missing from the menu. */
@Component({
  selector: 'pxa-workforce-banner',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (banner(); as data) {
      <pxa-banner data-automation="workforce-retry" [bindToFormDirective]="false" [data]="data" />
    }
  `,
})
export class WorkforceBannerComponent {
  private readonly iframes = inject(QarnIframeService);
  private readonly texts = inject(ShownTexts);
  /**
   * When another frame takes over, switchMap lets go of the old one's error. Without a frame the
   * value is null, so the banner disappears.
   */
  private readonly error = toSignal(this.iframes.qarnIframe$.pipe(switchMap((frame) => frame?.error$ ?? of(null))));

  /**
   * The action calls retry on the service; the banner goes away only when the error itself is
   * cleared.
   */
  protected readonly banner = computed((): BannerData | null => {
    if (!this.error()) return null;
    const feature = this.texts.translate('pellix.TimeAndAttendance');
    return {
      mode: 'warning',
      messageTranslations: [{ id: 'mobile.qarn.loadingError', parameters: { feature } }],
      actions: [{ label: 'mobile.common.tryAgain', action: () => this.iframes.retry() }],
      scrollIntoView: false,
    };
  });
}
