import { NEVER, Observable, filter, fromEvent, map } from 'rxjs';
import { AppLifecycle, InstalledVersion, ReadySource } from '../app-lifecycle';
import { DeviceDetails, DeviceInformation } from '../device-details';
import { NetworkInformation } from '../network-information';
import { Keyboard, ScreenOrientation, SplashScreen, StatusBar } from '../screen';
import { describeBrowser } from './describe-browser';

const visibility = (state: DocumentVisibilityState): Observable<void> =>
  fromEvent(document, 'visibilitychange').pipe(
    filter(() => document.visibilityState === state),
    map(() => undefined),
  );

/** A page has no shell to wait for; a tab in the background counts as paused. */
export class BrowserLifecycle extends AppLifecycle {
  readonly pause = visibility('hidden');
  readonly resume = visibility('visible');
  readonly active = NEVER;

  ready(): Promise<ReadySource> {
    return Promise.resolve('browser');
  }
  installedVersion(): Promise<InstalledVersion | null> {
    return Promise.resolve(null);
  }
  openSettings(): boolean {
    return false;
  }
  leave(): Promise<void> {
    return Promise.resolve();
  }
}

export class BrowserInformation extends DeviceInformation {
  details(): Promise<DeviceDetails> {
    const touchInput = navigator.maxTouchPoints > 0;
    return Promise.resolve({
      ...describeBrowser(navigator.userAgent),
      uuid: null,
      isTablet: touchInput && Math.min(screen.width, screen.height) >= 600,
      touchInput,
    });
  }
}

/** The online flag and its events are read where they are needed; a browser knows no more. */
export class BrowserNetwork extends NetworkInformation {
  readonly changes = null;
  connectionType(): Promise<null> {
    return Promise.resolve(null);
  }
}

const nothingToDo = (): Promise<void> => Promise.resolve();

/** The browser's own bars belong to the browser. */
export class BrowserStatusBar extends StatusBar {
  show = nothingToDo;
  overlay = nothingToDo;
  content = nothingToDo;
  background = nothingToDo;
}

export class BrowserSplashScreen extends SplashScreen {
  hide = nothingToDo;
}

/** Only a full-screen page may hold its orientation. */
export class BrowserOrientation extends ScreenOrientation {
  lockPortrait = nothingToDo;
}

/** A page isn't told of the screen keyboard. Taking the focus away is the one way to close it. */
export class BrowserKeyboard extends Keyboard {
  readonly willShow = NEVER;
  readonly didShow = NEVER;
  readonly didHide = NEVER;
  showAccessoryBar = nothingToDo;

  hide(): Promise<void> {
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    return nothingToDo();
  }
}
