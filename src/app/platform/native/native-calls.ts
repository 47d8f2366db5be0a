import { Browser } from '@capacitor/browser';
import { Capacitor } from '@capacitor/core';
import { Share } from '@capacitor/share';
import { Subject, firstValueFrom, merge } from 'rxjs';
import { InAppBrowserView, ShareOptions, ShareSheet, Telephone } from '../calls';
import { Launcher } from './device-packages';
import { pluginEvent } from './plugin-event';

export class NativeTelephone extends Telephone {
  isSupported(): Promise<boolean> {
    return Launcher.canOpenUrl({ url: 'tel:' })
      .then(({ value }) => value)
      .catch(() => false);
  }
  /** Fails where no call was started: a plain link takes over then. */
  async call(number: string): Promise<unknown> {
    const { completed } = await Launcher.openUrl({ url: `tel:${number}` });
    if (!completed) throw new Error('The call was not started.');
    return completed;
  }
}

export const openOutside = (): ((url: string) => Promise<boolean>) | null =>
  Capacitor.getPlatform() === 'ios'
    ? (url) =>
        Launcher.openUrl({ url }).then(
          ({ completed }) => completed,
          () => false,
        )
    : null;

export class NativeShareSheet extends ShareSheet {
  async share({ message, subject, files, url }: ShareOptions): Promise<void> {
    await Share.share({ text: message, title: subject, files: files && [...files], url });
  }
}

export class NativeInAppBrowserView extends InAppBrowserView {
  private readonly finished = pluginEvent((emit) => Browser.addListener('browserFinished', emit));
  /** The system doesn't tell when the app itself has closed it. */
  private readonly hidden = new Subject<void>();

  isAvailable(): Promise<boolean> {
    return Promise.resolve(Capacitor.getPlatform() === 'ios');
  }

  async show(url: string, { bar }: { readonly bar: string }): Promise<void> {
    const closed = firstValueFrom(merge(this.finished, this.hidden));
    await Browser.open({ url, toolbarColor: bar, presentationStyle: 'popover' });
    await closed;
  }

  async hide(): Promise<void> {
    await Browser.close().catch(() => undefined);
    this.hidden.next();
  }
}
