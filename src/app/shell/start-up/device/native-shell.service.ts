import { DOCUMENT, Injectable, Injector, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { Store } from '@ngrx/store';
import { fromEvent } from 'rxjs';
import { AppVisibilityChange } from '../../../core/app-state';
import { LoggerService } from '../../../core/logging/logger.service';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { PageStack } from '../../../core/navigation/page-stack';
import { runningInQuillon } from '../../../core/session/session';
import {
  AppLifecycle,
  DeviceDetails,
  DeviceInformation,
  Keyboard,
  ScreenOrientation,
  SplashScreen,
  StatusBar,
} from '../../../platform';
import { DeepLinkService } from './deep-link.service';
import { takeTextSize } from './text-size';
import { takesBackButton } from './uppermost-overlay';

const STATUS_BAR_BACKGROUND = '#F5F5F5';
/** Assumed where the device tells none. */
const OLDEST_OS_VERSION = 7;
/** The framework's own listeners have 100 at most. */
const BEFORE_ALL_OTHERS = 101;

/** Fits the device around the app: its bars, its keyboard, its links. No step waits for another, and none can fail the start. */
@Injectable({ providedIn: 'root' })
export class NativeShellService {
  private readonly logger = inject(LoggerService);
  private readonly device = inject(DeviceInformation);
  private readonly splashScreen = inject(SplashScreen);
  private readonly statusBar = inject(StatusBar);
  private readonly orientation = inject(ScreenOrientation);
  private readonly keyboard = inject(Keyboard);
  private readonly deepLinks = inject(DeepLinkService);
  private readonly store = inject(Store);
  private readonly document = inject(DOCUMENT);
  private readonly lifecycle = inject(AppLifecycle);
  private readonly platform = inject(Platform);
  private readonly pages = inject(PageStack);
  private readonly injector = inject(Injector);
  private readonly navigation = inject(NavigationService);
  private readonly isInHost = inject(runningInQuillon);

  osVersion = OLDEST_OS_VERSION;

  async configure(): Promise<void> {
    this.automaticallyDismissSplashScreen();
    this.deepLinks.follow();
    this.followBackButton();
    fromEvent(this.document, 'visibilitychange').subscribe(() => this.store.dispatch(AppVisibilityChange()));

    const details = await this.device.details();
    this.osVersion = this.osVersionOf(details);
    const isIos = details.platform === 'ios';
    if (isIos) {
      takeTextSize(this.document);
      this.lifecycle.active.subscribe(() => takeTextSize(this.document));
    }
    if (details.platform === 'android') void this.attempt('web view', () => this.checkWebView());
    this.followKeyboard(isIos);
    await Promise.all([
      this.attempt('status bar', () => this.placeStatusBar(details.platform === 'android')),
      this.attempt('orientation', async () => {
        if (!details.isTablet) await this.orientation.lockPortrait();
      }),
      this.attempt('keyboard', () => this.keyboard.showAccessoryBar()),
    ]);
  }

  /** The first page hides the splash screen; this is for the start on which none appears. */
  automaticallyDismissSplashScreen(delay = 10_000): void {
    setTimeout(() => void this.attempt('splash screen', () => this.splashScreen.hide()), delay);
  }

  /** WebKit keeps the old scroll area of a modal when the keyboard opens or closes; another overflow makes it look again. */
  fixModalScrolling(): void {
    for (const content of this.document.querySelectorAll<HTMLElement>('.keyboard-open ion-modal ion-content')) {
      const { overflow } = content.style;
      content.style.overflow = '-webkit-paged-y';
      setTimeout(() => (content.style.overflow = overflow));
    }
  }

  /**
   * Android's own. Whatever lies over the page, and a page beneath, comes first; then the button leaves the app. It comes
   * before the page stack's own listener, which would take a quick second press for one more page.
   */
  private followBackButton(): void {
    this.platform.backButton.subscribeWithPriority(BEFORE_ALL_OTHERS, (toNext) => {
      if (!takesBackButton(this.document)) toNext();
    });
    this.platform.backButton.subscribeWithPriority(1, () => {
      if (this.pages.canGoBack) this.navigation.back();
      else void this.attempt('screen', () => this.lifecycle.leave());
    });
  }

  private async checkWebView(): Promise<void> {
    const { WebViewChecks } = await import('./web-view-checks.service');
    const checks = this.injector.get(WebViewChecks);
    await Promise.all([checks.checkWebViewCompatibility(this.osVersion), checks.resolveWebViewKeyboardIssues()]);
  }

  private osVersionOf({ platform, version }: DeviceDetails): number {
    if (version) return parseInt(version, 10) || OLDEST_OS_VERSION;
    if (platform) this.logger.warn('AppComponent initializeApp(): "device.version" is not available!');
    else this.logger.error('AppComponent initializeApp(): "device" is not available!');
    return OLDEST_OS_VERSION;
  }

  private async placeStatusBar(isAndroid: boolean): Promise<void> {
    await this.statusBar.overlay(!isAndroid);
    if (!isAndroid) await this.statusBar.show();
    await this.statusBar.content('dark');
    // inside the host the bar is the host's
    if (isAndroid && !this.isInHost) await this.statusBar.background(STATUS_BAR_BACKGROUND);
  }

  private followKeyboard(isIos: boolean): void {
    const { classList } = this.document.documentElement;
    const redrawModals = () => isIos && this.fixModalScrolling();
    this.keyboard.willShow.subscribe(() => classList.add('keyboard-open'));
    this.keyboard.didShow.subscribe(redrawModals);
    this.keyboard.didHide.subscribe(() => {
      redrawModals();
      classList.remove('keyboard-open');
    });
  }

  private async attempt(what: string, step: () => Promise<void>): Promise<void> {
    try {
      await step();
    } catch (error) {
      this.logger.warn(`NativeShellService configure(): the ${what} stays as it is.`, { error });
    }
  }
}
