import { App, URLOpenListenerEvent } from '@capacitor/app';
import { Browser } from '@capacitor/browser';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { map, share } from 'rxjs';
import { DeviceFiles, ShareSheet, SharedContent } from '../documents';
import { DeepLinks, SystemBrowser } from '../system-browser';
import { pluginEvent } from './plugin-event';

export class NativeSystemBrowser extends SystemBrowser {
  readonly closed = pluginEvent((emit) => Browser.addListener('browserFinished', emit));

  open(url: string): Promise<void> {
    return Browser.open({ url });
  }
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

/** The plug-ins tell a closed sheet from a failure only by this text. */
const sharedUnlessCanceled = async (sharing: Promise<unknown>): Promise<boolean> => {
  try {
    await sharing;
    return true;
  } catch (error) {
    if (error instanceof Error && /cancell?ed/i.test(error.message)) return false;
    throw error;
  }
};

export class NativeShareSheet extends ShareSheet {
  async canShare(): Promise<boolean> {
    return (await Share.canShare()).value;
  }
  share(content: SharedContent): Promise<boolean> {
    return sharedUnlessCanceled(Share.share(content));
  }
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
    await sharedUnlessCanceled(Share.share({ files: [uri] }));
  }
}
