import { Observable } from 'rxjs';

/** The strip with clock and battery above the app. */
export abstract class StatusBar {
  abstract show(): Promise<void>;
  /** Whether the page reaches under the bar. */
  abstract overlay(overlays: boolean): Promise<void>;
  /** The colour of its texts and icons. */
  abstract content(shade: 'dark' | 'light'): Promise<void>;
  /** Android only. */
  abstract background(color: string): Promise<void>;
}

export abstract class SplashScreen {
  abstract hide(): Promise<void>;
}

export abstract class ScreenOrientation {
  abstract lockPortrait(): Promise<void>;
}

export abstract class Keyboard {
  abstract readonly willShow: Observable<void>;
  abstract readonly didShow: Observable<void>;
  abstract readonly didHide: Observable<void>;
  abstract hide(): Promise<void>;
  /** The bar above the iOS keyboard that steps through the fields of a form. */
  abstract showAccessoryBar(): Promise<void>;
}
