/*
 * Leads the user to the workforce product's address, after clearing old tokens if a sign-out was
 * marked and, where the user's setting allows it, asking the host's plug-in for a sign-in. `start`
 * goes first and hands over to `performExtendedAuth`; whether steps succeed or fail, both end in
 * `leave`. The outcome is left for the host in its global data.
 */
import { DOCUMENT, Injectable, inject } from '@angular/core';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { urlJoin } from '../../core/http/url-join';
import { LoggerService } from '../../core/logging/logger.service';
import { QuillonDataService } from '../../core/quillon/quillon-data.service';
import { ExtendedAuth, HostWindow, QuillonCommon } from '../../platform/quillon';
import { PluginAnswer } from '../../platform/plugins/native-call';

const { PLUGIN, UTIL } = QuillonCommon;

/** The plug-in answers with a plain word, or with JSON that holds one. */
function isSignedIn({ status, value }: PluginAnswer): boolean {
  if (!status) return false;
  // The bare word is tested first because `true` parsed as JSON has no `value`. `{"value":"true"}`
  // passes, `false` doesn't, and a missing value makes the parsing throw, which the caller
  // catches.
  return value === 'true' || (JSON.parse(value ?? '') as { readonly value?: unknown }).value === 'true';
}

/** Signs people in to the workforce product where their company has no other. In the end the host takes over. */
@Injectable({ providedIn: 'root' })
export class ExtendedAuthentication {
  private readonly window = inject(DOCUMENT).defaultView as HostWindow;
  private readonly data = inject(QuillonDataService);
  private readonly browser = inject(OpenUrlWindowService);
  private readonly logger = inject(LoggerService);

  /** Whoever has signed out there must not be signed in again by what the device still holds. */
  async start(vanityUrl: string): Promise<void> {
    try {
      this.say('Extended Auth android so checking for sign out tokens');
      // The same constant is both the key and the expected content, stored in Base64. Without a
      // mark the decoded text doesn't match.
      const mark = UTIL.b64DecodeStr(await this.data.getGlobalText(ExtendedAuth.clearTokens));
      this.say(`Extended Auth clear tokens value ${mark}`);
      if (mark === ExtendedAuth.clearTokens) {
        this.say('Extended Auth clear tokens because user signed out');
        // The mark is deleted only after the tokens are gone, so a failed clearing is tried again
        // next time.
        await PLUGIN.clearAllTokens(this.window, vanityUrl);
        await this.data.deleteGlobalData(ExtendedAuth.clearTokens);
      } else this.say('Extended Auth Not clearing tokens no signout');
    } catch (error) {
      this.say(`Extended Auth Mrdn tokens did not succeed with error: ${describe(error)}`);
      // No check for a sign-in here: tokens that couldn't be cleared might sign the user in again.
      this.leave(vanityUrl);
      return;
    }
    await this.performExtendedAuth(vanityUrl);
  }

  async performExtendedAuth(vanityUrl: string): Promise<void> {
    this.say(' Extended Auth  check');
    try {
      const setting = await this.data.getUserData<{ readonly enabled?: unknown }>(ExtendedAuth.enabledKey);
      const isEnabled = setting?.enabled === true;
      this.say(`Extended Auth is enabled for  user ${isEnabled}`);
      if (isEnabled) {
        const answer = await PLUGIN.checkForEA(this.window, vanityUrl);
        const hasSucceeded = isSignedIn(answer);
        const outcome = hasSucceeded ? 'Extended Auth User logged in' : 'Extended Auth  login failed';
        this.logger.info(`[tenant-association-effects] ${outcome}`);
        const status = hasSucceeded ? ExtendedAuth.success : ExtendedAuth.forceLogon;
        // Written before leaving, so that the outcome is stored when the address opens.
        await this.data.setGlobalText(ExtendedAuth.statusKey, UTIL.b64EncodeStr(status));
      }
    } catch (error) {
      const text = '[tenant-association-effects] getUserData failed for is.mobile.extended.auth.enabled';
      this.logger.error(text, { error });
    }
    // Outside the `try`, so that a failed check doesn't strand the user.
    this.leave(vanityUrl);
  }

  private leave(vanityUrl: string): void {
    this.browser.open(urlJoin(vanityUrl, ExtendedAuth.donePath));
  }

  private say(what: string): void {
    this.logger.debug(`[tenant-association-effects] ${what}`);
  }
}

/**
 * Plug-ins may reject with an object that has a `msg`; anything else, null included, is turned
 * into a string.
 */
const describe = (error: unknown): string =>
  error instanceof Error ? error.message : ((error as { readonly msg?: string } | null)?.msg ?? String(error));
