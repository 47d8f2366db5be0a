import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { AppSetWebViewVersion } from '../../../core/app-state';
import { LoggerService } from '../../../core/logging/logger.service';
import { ModalController } from '../../../core/overlays/modal-controller';
import { Keyboard, WebViewChecker, WebViewPackageInfo } from '../../../platform';
import { FirstPage } from '../first-page.service';
import { ANDROID_WEB_VIEW, CHROME, isChrome } from './web-view-packages';

/** Below it there are no custom properties in styles, on which every page rests. */
const MINIMUM_VERSION = 49;
const NEEDS_REFLOW_FROM = 76;
/** From this Android on, Chrome can be the web view. */
const LENDS_CHROME_FROM = 7;
const UPDATE_MODAL = 'update_webview';

const majorOf = ({ versionName }: WebViewPackageInfo): number =>
  versionName.includes('.') ? parseInt(versionName.split('.')[0], 10) : NaN;

/** The web view is updated apart from the app: here the user hears that it is too old. */
@Injectable({ providedIn: 'root' })
export class WebViewChecks {
  private readonly checker = inject(WebViewChecker);
  private readonly keyboard = inject(Keyboard);
  private readonly modals = inject(ModalController);
  private readonly firstPage = inject(FirstPage);
  private readonly logger = inject(LoggerService);
  private readonly store = inject(Store);
  private readonly document = inject(DOCUMENT);

  async checkWebViewCompatibility(osVersion: number): Promise<void> {
    if (!this.checker.isAvailable()) return;
    const mayBeChrome = osVersion >= LENDS_CHROME_FROM;
    try {
      const current = mayBeChrome ? await this.checker.getCurrentWebViewPackageInfo() : undefined;
      if (current && isChrome(current.packageName)) await this.evaluateWebViewVersion(current, 'Chrome WebView');
      else await this.evaluateWebViewVersion(await this.checker.getAndroidWebViewPackageInfo(), ANDROID_WEB_VIEW.name);
    } catch (error) {
      this.logErrorDeterminingWebViewVersion(error);
    }
  }

  async evaluateWebViewVersion(packageInfo: WebViewPackageInfo, label: string): Promise<void> {
    this.store.dispatch(AppSetWebViewVersion({ payload: packageInfo }));
    if (!(majorOf(packageInfo) < MINIMUM_VERSION)) return;
    this.logger.warn(
      `AppComponent checkWebViewCompatibility(): ${label} is lower than the minimum version 49 needed to support features such as CSS variables which our app needs to work properly. Asking the user to update to the latest version of their enabled WebView.`,
    );
    await this.showUpdateWebViewModal(packageInfo);
  }

  /** Chrome leaves the page at the height that it had above the keyboard until something changes. */
  async resolveWebViewKeyboardIssues(): Promise<void> {
    if (!this.checker.isAvailable()) return;
    try {
      const info = await this.checker.getCurrentWebViewPackageInfo();
      if (info.packageName !== CHROME.id || !(majorOf(info) >= NEEDS_REFLOW_FROM)) return;
      this.logger.warn(
        `AppComponent resolveWebViewKeyboardIssues(): Device is using Chrome version ${info.versionName} Applying force reflow logic on keyboardWillHide() to prevent graphical issues when the keyboard is dismissed.`,
      );
      this.keyboard.didHide.subscribe(() => this.forceReflow());
    } catch (error) {
      this.logger.error(
        'AppComponent resolveWebViewKeyboardIssues(): Failed to determine webview version and apply reflow logic.',
        { error },
      );
    }
  }

  /** Not before the first page stands: choosing that one takes away whatever lies over the page before. */
  private async showUpdateWebViewModal(packageInfo: WebViewPackageInfo): Promise<void> {
    const [{ UpdateWebviewPage }] = await Promise.all([import('./update-webview.page'), this.firstPage.stands]);
    const modal = await this.modals.create({
      id: UPDATE_MODAL,
      component: UpdateWebviewPage,
      componentProps: { packageInfo },
      cssClass: 'fullscreen-modal',
      backdropDismiss: false,
    });
    await modal.present();
  }

  private forceReflow(): void {
    const page = this.document.querySelector('ion-app')?.parentElement?.parentElement;
    if (!page) return;
    requestAnimationFrame(() => {
      page.style.height = '99.9%';
      requestAnimationFrame(() => (page.style.height = '100%'));
    });
  }

  private logErrorDeterminingWebViewVersion(error: unknown): void {
    this.logWebViewVersionCheckError(error, 'Error determining WebView version');
  }
  private logWebViewVersionCheckError(error: unknown, reason: string): void {
    this.logger.error(`AppComponent checkWebViewCompatibility(): ${reason}. Will not show update webview experience.`, {
      error,
    });
  }
}
