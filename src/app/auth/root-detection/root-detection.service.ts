import { Injectable, inject } from '@angular/core';
import { LoggerService } from '../../core/logging/logger.service';
import { AppLifecycle, DeviceInformation } from '../../platform';
import { ROOT_CHECK } from '../../platform/root-check';

interface Check {
  readonly plugin: string;
  readonly kind: string;
  readonly missing: string;
  readonly isRooted: (answer: unknown) => boolean;
  readonly found: string;
  readonly notFound: string;
}

const CHECKS: Readonly<Record<string, Check | undefined>> = {
  android: {
    plugin: 'root detection plugin on android',
    kind: 'android root',
    missing: 'Root detection missing on android.',
    isRooted: (answer) => answer === 1,
    found: 'rooted android device',
    notFound: 'unrooted android device',
  },
  ios: {
    plugin: 'jailbreak detection plugin on ios',
    kind: 'iOS jailbreak',
    missing: 'Jailbreak detection missing on ios.',
    isRooted: (answer) => answer === true,
    found: 'jailbroken iOS device',
    notFound: 'unjailbroken iOS device',
  },
};

/** Whether the device lets every app read what belongs to this one. */
@Injectable({ providedIn: 'root' })
export class RootDetectionService {
  private readonly lifecycle = inject(AppLifecycle);
  private readonly device = inject(DeviceInformation);
  private readonly ask = inject(ROOT_CHECK);
  private readonly logger = inject(LoggerService);

  /** Fails where nobody can tell: that is no "no". */
  async isDeviceRooted(): Promise<boolean> {
    const source = await this.lifecycle.ready();
    if (source === 'browser') {
      this.logger.debug('RootDetectionService isDeviceRooted() resolving with false on browser.');
      return false;
    }
    const check = CHECKS[(await this.device.details()).platform ?? ''];
    if (!check) {
      this.logger.error('RootDetectionService isDeviceRooted() unsupported platform.');
      throw new Error('Unsupported platform in isDeviceRooted() check.');
    }
    if (!this.ask) {
      this.logger.error(`RootDetectionService isDeviceRooted() could not find ${check.plugin}.`);
      throw new Error(check.missing);
    }
    const isRooted = check.isRooted(await this.answerOf(this.ask, check));
    if (isRooted) this.logger.warn(`RootDetectionService isDeviceRooted() detected ${check.found}.`);
    else this.logger.debug(`RootDetectionService isDeviceRooted() detected ${check.notFound}.`);
    return isRooted;
  }

  private async answerOf(ask: () => Promise<unknown>, { kind }: Check): Promise<unknown> {
    try {
      return await ask();
    } catch (error) {
      this.logger.error(`RootDetectionService isDeviceRooted() plugin failed to determine ${kind}.`, { error });
      throw error;
    }
  }
}
