import { App, URLOpenListenerEvent } from '@capacitor/app';
import { Browser } from '@capacitor/browser';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { map, share } from 'rxjs';
import { DeviceFiles } from '../documents';
import { DeepLinks, SystemBrowser } from '../system-browser';
import { pluginEvent } from './plugin-event';

export class NativeSystemBrowser extends SystemBrowser {
  readonly closed = pluginEvent((emit) => Browser.addListener('browserFinished', emit));

  openForReturn(url: string): Promise<void> {
    return Browser.open({ url });
  }
  /** Android can't close it; there it goes when the app comes to the front. */
  close(): Promise<void> {
    return Browser.close().catch(() => undefined);
  }
}

export class NativeDeepLinks extends DeepLinks {
  readonly opened = pluginEvent<URLOpenListenerEvent>((emit) => App.addListener('appUrlOpen', emit)).pipe(
    map(({ url }) => url),
    share(),
  );
}

const toBase64 = (content: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve((reader.result as string).replace(/^.*?,/, ''));
    reader.onerror = () => reject(reader.error ?? new Error('The document could not be read.'));
    reader.readAsDataURL(content);
  });

export class NativeFiles extends DeviceFiles {
  async save(name: string, content: Blob): Promise<void> {
    const path = name.replace(/[\\/]/g, '-');
    const { uri } = await Filesystem.writeFile({ path, data: await toBase64(content), directory: Directory.Cache });
    try {
      await Share.share({ files: [uri] });
    } catch (error) {
      // the plug-in tells a sheet that the user has closed from a failure only by this text
      if (!(error instanceof Error && /cancell?ed/i.test(error.message))) throw error;
    }
  }
}
