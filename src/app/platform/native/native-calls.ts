import { Browser } from '@capacitor/browser';
import { Capacitor } from '@capacitor/core';
import { Share } from '@capacitor/share';
import { Subject, firstValueFrom, merge } from 'rxjs';
import { InAppBrowserView, ShareOptions, ShareSheet, Telephone } from '../calls';
import { askPlugin } from '../plugins/native-call';
import { pluginEvent } from './plugin-event';

export class NativeTelephone extends Telephone {
  async isSupported(): Promise<boolean> {
    try {
      return (await askPlugin('CallNumber', 'isCallSupported')) === true;
    } catch {
      return false;
    }
  }
  call(number: string): Promise<unknown> {
    return askPlugin('CallNumber', 'callNumber', number, false);
  }
}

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
