import { Injectable, inject } from '@angular/core';
import { CLEAR_COOKIES, CODE_SCANNER } from '../code-scanner';

/** What single features ask of the device. Each call fails where its plug-in is missing. */
@Injectable({ providedIn: 'root' })
export class DevicePlugins {
  private readonly scanner = inject(CODE_SCANNER);
  private readonly clear = inject(CLEAR_COOKIES);

  get canScan(): boolean {
    return !!this.scanner;
  }
  async scan(prompt: string): Promise<unknown> {
    return this.scanner?.scan('any', prompt);
  }

  get canClearCookies(): boolean {
    return !!this.clear;
  }
  async clearCookies(): Promise<void> {
    await this.clear?.();
  }
}
