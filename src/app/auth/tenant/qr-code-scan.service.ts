import { Injectable, inject } from '@angular/core';
import { LoggerService } from '../../core/logging/logger.service';
import { CODE_SCANNER, ScannedCode } from '../../platform/code-scanner';

const NO_SCANNER = 'Barcode scanner plugin not available';

/** Reads a QR code with the camera, where the device has a scanner. */
@Injectable({ providedIn: 'root' })
export class QrCodeScanService {
  private readonly scanner = inject(CODE_SCANNER);
  private readonly logger = inject(LoggerService);

  scan(): Promise<ScannedCode> {
    if (this.scanner) return this.scanner.scan('qr', '');
    this.logger.error(NO_SCANNER);
    // eslint-disable-next-line @typescript-eslint/prefer-promise-reject-errors -- callers compare the text
    return Promise.reject(NO_SCANNER);
  }
}
