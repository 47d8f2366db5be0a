/*
 * Shows the support code, the diagnostic switch, the app's version and, after the sign-in, a
 * feedback button, either as a routed page or inside a modal. Store signals feed the template, and
 * clicks go back as actions or to the clipboard. The feedback effects run in an injector that the
 * component creates for itself, so they are there wherever it opens. The `modalId` input tells the
 * two uses apart and is read only after the first render, once inputs are set.
 */
import { HttpClient } from '@angular/common/http';
import {
  ChangeDetectionStrategy,
  Component,
  EnvironmentInjector,
  afterNextRender,
  computed,
  createEnvironmentInjector,
  inject,
  input,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, catchError, map, of } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { AppToggleDiagnosticMode, getAppIsDiagnosticMode, getSupportCode, getVersion } from '../../core/app-state';
import { AuthDataService } from '../../core/session/session';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { DisplayFeedbackModal } from '../app-rating/feedback.actions';
import { FeedbackEffects } from '../app-rating/feedback.effects';
import { ClipboardService } from '../../ui-kit/clipboard/clipboard.service';

/**
 * Serves as the overlay's id and as the page's `modalId`, by which the page knows that it is in a
 * modal.
 */
export const SUPPORT_MODAL = 'support_modal';

/** What a help desk asks for. */
@Component({
  selector: 'pxa-support-page',
  imports: [IonButton, IonContent, IonToggle, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page no-auth-page' },
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.support.support' | transloco" />
    <ion-content class="ion-padding">
      <section>
        <orvo-icon name="help-circle" aria-hidden="true" />
        <h2>{{ 'mobile.support.supportMessage' | transloco }}</h2>
        <p class="code" data-automation="support-code">{{ supportCode() }}</p>
        @if (isClipboardSupported) {
          <ion-button shape="round" data-automation="copy-support-code-button" (click)="copyToClipboard()">{{
            'mobile.support.copyToClipboard' | transloco
          }}</ion-button>
        }
        <p>{{ 'mobile.support.contactMessage' | transloco }}</p>
      </section>
      @if (showPluginRunner()) {
        <a href="pluginRunner.html">Plugin Runner</a>
      }
      <ion-toggle
        justify="space-between"
        data-automation="diagnostic-mode"
        [checked]="isDiagnostic()"
        (ionChange)="toggleDiagnosticMode($event.detail.checked)"
        >{{ 'mobile.support.diagnosticMode' | transloco }}</ion-toggle
      >
      @if (isLoggedIn()) {
        <ion-button
          expand="block"
          fill="outline"
          shape="round"
          data-automation="give-feedback"
          (click)="giveFeedback()"
          >{{ 'mobile.common.shareFeedback' | transloco }}</ion-button
        >
      }
      <p class="version">{{ appDetails() }}</p>
    </ion-content>
  `,
  styles: `
    section {
      display: flex;
      flex-direction: column;
      align-items: center;
      margin-block: var(--orvo_sys_space_l);
      text-align: center;
    }
    orvo-icon {
      font-size: 4rem;
    }
    .code {
      font: var(--orvo_sys_type_title);
      letter-spacing: 0.1em;
      user-select: text;
    }
    ion-button + p {
      margin-top: var(--orvo_sys_space_s);
    }
    ion-toggle {
      width: 100%;
      min-height: var(--orvo_sys_touch_target);
    }
    .version {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      text-align: center;
    }
  `,
})
export class SupportPage {
  /** It opens over any page, and none of them knows of feedback. */
  protected readonly feedback = createEnvironmentInjector(
    [provideEffects(FeedbackEffects)],
    inject(EnvironmentInjector),
  );
  /**
   * Fields are initialized from top to bottom, and those below use the store, the HTTP client and
   * the clipboard at once, so these injections must stay above them.
   */
  private readonly store = inject(Store);
  private readonly http = inject(HttpClient);
  private readonly clipboard = inject(ClipboardService);
  private readonly texts = inject(ShownTexts);
  private readonly version = this.store.selectSignal(getVersion);

  /**
   * Undefined until the session gives its first answer, which keeps the feedback button hidden
   * until then.
   */
  protected readonly isLoggedIn = toSignal(inject(AuthDataService).getIsLoggedIn());

  /** In a modal: its id. */
  readonly modalId = input<string>();

  /** Builds for test automation let the device's plug-ins be tried out before the sign-in. */
  protected readonly showPluginRunner = toSignal(
    inject(Router).url.includes('login')
      ? this.getBuildInfo().pipe(
          map(({ automation }) => !!automation),
          catchError(() => EMPTY),
        )
      : of(false),
  );
  /**
   * The template and copyToClipboard() read this same signal, so what is copied is the code on
   * display.
   */
  protected readonly supportCode = this.store.selectSignal(getSupportCode);
  protected readonly isDiagnostic = this.store.selectSignal(getAppIsDiagnosticMode);
  /**
   * Asked once, at creation; without support the copy button is not rendered, though the code can
   * still be selected by hand.
   */
  protected readonly isClipboardSupported = this.clipboard.isSupported();
  /**
   * With version '5.2' and build '310' the text ends in "5.2", the translated word for build and
   * "310"; without a build it stops after "5.2".
   */
  protected readonly appDetails = computed(() => {
    // Both fallbacks are needed: the first for a store that has no version object yet, the second
    // for an object without a version, which would otherwise print "undefined".
    const { version = '', build } = this.version() ?? {};
    const text = `Orvo Halvo ${this.texts.translate('mobile.app.version')}: ${version}`;
    // a browser has none
    return build ? `${text} ${this.texts.translate('mobile.app.build')} ${build}` : text;
  });

  constructor() {
    // Injected here because the callback below runs outside the injection context.
    const title = inject(PageTitleService);
    // over the sign-in it is no page of its own
    afterNextRender(() => {
      // In the constructor `modalId` would still be undefined even in a modal, and the title of
      // the page underneath would be overwritten.
      if (!this.modalId()) title.setTitleByKey('mobile.support.support');
    });
  }

  /**
   * Nothing is requested until toSignal subscribes, which happens only when the address contains
   * 'login' at creation. A missing `automation` counts as false. A failed request ends without a
   * value, so the signal stays undefined and the link hidden; an error passed on would be thrown
   * when the template reads the signal.
   */
  private getBuildInfo(): Observable<{ readonly automation?: unknown }> {
    return this.http.get<{ readonly automation?: unknown }>('build-info.json');
  }

  protected copyToClipboard(): void {
    // Reads the code at the time of the click, and nothing here waits for the copying to end.
    void this.clipboard.copyText(this.supportCode());
  }

  /**
   * Only dispatches; the effects registered through `feedback` have to be running by then, which
   * the field initializer sees to.
   */
  protected giveFeedback(): void {
    this.store.dispatch(DisplayFeedbackModal());
  }

  /** The switch also reports what it was set to. */
  protected toggleDiagnosticMode(isOn: boolean): void {
    // The action carries no value and just flips the mode, so a report that equals the store must
    // be dropped. With the mode on, a reported true does nothing and a reported false dispatches
    // once; without the comparison the first would switch the mode off.
    if (isOn !== this.isDiagnostic()) this.store.dispatch(AppToggleDiagnosticMode());
  }
}
