import { DOCUMENT, Injectable, inject } from '@angular/core';
import { LoggerService } from '../../core/logging/logger.service';
import { HALVO_SENDER, HostWindow, QuillonCommon } from '../../platform/quillon';

/** Screens of the maker's other workforce product. The host knows them by name, and opens them itself. */
@Injectable({ providedIn: 'root' })
export class OstrelNavigationService {
  private readonly window = inject(DOCUMENT).defaultView as HostWindow;
  private readonly logger = inject(LoggerService);

  createDynamicOstrelNavigationFunction(action: string): () => void {
    const target = { id: `ostrel.${action}`, type: 'NATIVE', label: action, url: action };
    return () =>
      void QuillonCommon.NAV.forward(this.window, HALVO_SENDER, target).catch((error: unknown) =>
        this.logger.warn('OstrelNavigationService: the host opened no screen.', { context: { action, error } }),
      );
  }
}
