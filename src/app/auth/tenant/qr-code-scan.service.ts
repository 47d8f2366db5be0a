import { DOCUMENT, Injectable, inject } from '@angular/core';
import { LoggerService } from '../../core/logging/logger.service';

export interface ScannedCode {
  /** Empty when the user has closed the camera. */
  readonly text?: string;
}
interface ScannerWindow {
  readonly cordova?: {
    readonly plugins?: {
      readonly barcodeScanner?: {
        scan?(ok: (code: ScannedCode) => void, failed: (error: unknown) => void, options: object): void;
      };
    };
  };
}

const NO_SCANNER = 'Barcode scanner plugin not available';

/** Reads a QR code with the camera, where the device has a scanner. */
@Injectable({ providedIn: 'root' })
export class QrCodeScanService {
  private readonly window = inject(DOCUMENT).defaultView as ScannerWindow;
  private readonly logger = inject(LoggerService);

  scan(): Promise<ScannedCode> {
    const scanner = this.window.cordova?.plugins?.barcodeScanner;
    return new Promise((resolve, reject) => {
      if (scanner?.scan) return scanner.scan(resolve, reject, { prompt: '', formats: 'QR_CODE' });
      this.logger.error(NO_SCANNER);
      // eslint-disable-next-line @typescript-eslint/prefer-promise-reject-errors -- callers compare the text
      reject(NO_SCANNER);
    });
  }
}
