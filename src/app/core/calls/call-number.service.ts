/*
 * Starts phone calls through the device's telephone or, where that isn't possible, through a
 * `tel:` link, and opens the share sheet. `callPXPhoneNumber` makes one dial string of number and
 * extension, and `callNumber` chooses the way and has Android users confirm first. Declining
 * rejects the promise, whereas a failed native call falls back to the link and still fulfils.
 */
import { Injectable, inject } from '@angular/core';
import { DeviceInformation, ShareOptions, ShareSheet, Telephone } from '../../platform';
import { runsInNativeShell } from '../../platform/provide-platform';
import { OpenUrlWindowService } from '../browser/open-url-window.service';
import { PhoneNumber, dialledNumber, displayPhoneNumber } from '../ids/phone-number';
import { LoggerService } from '../logging/logger.service';
import { AlertsService } from '../overlays/alerts.service';

/** Starts calls to numbers that the app shows. */
@Injectable({ providedIn: 'root' })
export class CallNumberService {
  private readonly device = inject(DeviceInformation);
  private readonly telephone = inject(Telephone);
  private readonly browser = inject(OpenUrlWindowService);
  private readonly alerts = inject(AlertsService);
  private readonly logger = inject(LoggerService);

  callPXPhoneNumber(
    phone: PhoneNumber | null | undefined,
    confirmOnAndroid = true,
    label: string | null = null,
  ): Promise<unknown> {
    if (!phone?.number) {
      this.logger.warn('CallNumberService: could not parse number to call.', { context: { phoneNumber: phone } });
      // A rejected promise instead of a throw, since this method isn't async: callers handle it
      // like a declined call.
      return Promise.reject(new Error('Could not parse number to call.'));
    }
    // '(206) 555-0100' with extension 'ext 12' becomes '2065550100; 12'. `confirmCall` finds the
    // main number by this semicolon.
    const extension = phone.extension ? `; ${this.numbersOnly(phone.extension)}` : '';
    return this.callNumber(this.numbersOnly(phone.number) + extension, confirmOnAndroid, label);
  }

  async callNumber(number: string, confirmOnAndroid = true, label: string | null = null): Promise<unknown> {
    // In a browser the telephone isn't even asked. This way out comes before the confirmation, so
    // a link opens without one.
    if (!runsInNativeShell() || !(await this.telephone.isSupported())) return this.browserCall(number);
    const { platform } = await this.device.details();
    if (platform === 'android' && confirmOnAndroid) await this.confirmCall(number, label);
    return this.nativeCall(number);
  }

  numbersOnly(text: string | null | undefined): string {
    return dialledNumber(text);
  }

  /**
   * Only what stands before the first semicolon is formatted: '2065550100; 12' is shown as '(206)
   * 555-0100; 12'. The unformatted string is what gets dialled.
   */
  async confirmCall(number: string, label: string | null): Promise<true> {
    // an extension stands behind it
    const shown = number.replace(/^[^;]+/, (main) => displayPhoneNumber(main));
    const message = [shown, label].filter(Boolean).join(' ');
    const agrees = await this.alerts.askAbout(message, { cancel: 'pellix.Cancel', confirm: 'mobile.common.call' });
    // Throwing keeps `callNumber` from going on to `nativeCall`; the result is therefore never
    // false.
    if (!agrees) throw new Error('User canceled.');
    return true;
  }

  async nativeCall(number: string): Promise<unknown> {
    try {
      const answer = await this.telephone.call(number);
      this.logger.debug('CallNumberService: the call was started through the native plug-in.', { context: { answer } });
      return answer;
    } catch (error) {
      this.logger.warn('CallNumberService: the native call failed, trying the browser.', { error });
      return this.browserCall(number);
    }
  }

  browserCall(number: string): true {
    this.browser.openInSystemBrowser(`tel:${number}`);
    return true;
  }
}

/** The device's share sheet; a browser has none. */
@Injectable({ providedIn: 'root' })
export class SocialSharingService {
  private readonly sheet = inject(ShareSheet);

  isEnabled(): boolean {
    return runsInNativeShell();
  }

  /**
   * Nobody learns how it ended: the method returns at once, and a rejection is swallowed.
   */
  shareWithOptions(options: ShareOptions): void {
    if (this.isEnabled()) this.sheet.share(options).catch(() => undefined); // closed by hand
  }
}
