/*
 * Offers biometrics with the password as second choice, or the password alone, depending on what
 * the device reports. It does no sign-in itself: each button dispatches an action, and progress
 * comes back through the store's flags. Help is offered beside the password button when there are
 * no biometrics, some time after a first attempt.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { delay, filter, map, take } from 'rxjs';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { OrvoButton } from '../../../ds/orvo-button';
import { OrvoProgressCircular } from '../../../ds/orvo-progress-circular';
import { BiometricsIconComponent } from '../local-auth/biometrics-icon.component';
import { BiometricType, BiometricsService, LocalAuthenticationService } from '../local-auth/biometrics.service';
import { authActions } from '../session/auth.actions';
import { selectHasTriedToSignIn, selectIsAuthenticating } from '../session/auth.selectors';
import { ONE_SECOND } from '../session/session-times';

/**
 * Partial on purpose: a type without an entry gives undefined, and the template then shows the
 * general sign-in text.
 */
const BIOMETRIC_LABELS: Partial<Record<BiometricType, string>> = {
  [BiometricType.MOCK]: 'mobile.login.signInWithTouchID',
  [BiometricType.TOUCH_ID]: 'mobile.login.signInWithTouchID',
  [BiometricType.FACE_ID]: 'mobile.login.signInWithFaceID',
  [BiometricType.ANDROID_FINGERPRINT]: 'mobile.login.signInWithFingerprint',
};

/** The ways to sign in that this device offers. */
@Component({
  selector: 'pxa-pellix-oidc-login',
  imports: [BiometricsIconComponent, OrvoButton, OrvoProgressCircular, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (canLoginWithBiometrics()) {
      <orvo-button size="large" expand [disabled]="isAuthenticating()" (click)="signInWithBiometrics()">
        @if (isAuthenticating()) {
          <orvo-progress-circular size="small" indeterminate [description]="'mobile.common.loading' | transloco" />
        } @else {
          <pxa-biometrics-icon color="white" size="xs" />
        }
        {{ biometricLabel() ?? 'pellix.SignIn' | transloco }}
      </orvo-button>
      <orvo-button emphasis="low" expand (click)="signIn()">{{
        'mobile.login.signInWithPassword' | transloco
      }}</orvo-button>
    } @else {
      <orvo-button size="large" expand [disabled]="isAuthenticating()" (click)="signIn()">
        @if (isAuthenticating()) {
          <orvo-progress-circular size="small" indeterminate [description]="'mobile.common.loading' | transloco" />
        }
        {{ 'pellix.SignIn' | transloco }}
      </orvo-button>
      @if (mayNeedHelp()) {
        <orvo-button emphasis="low" expand (click)="showHelp()">{{
          'mobile.login.troubleSigningIn' | transloco
        }}</orvo-button>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--orvo_sys_space_m);
    }
  `,
})
export class PellixOidcLoginComponent {
  private readonly store = inject(Store);
  private readonly overlays = inject(OverlayOpener);

  /**
   * Undefined until the service has answered, which the template treats like false: the password
   * button is there first and gives way to the biometric one.
   */
  protected readonly canLoginWithBiometrics = toSignal(inject(LocalAuthenticationService).canLoginWithBiometrics());
  protected readonly biometricLabel = toSignal(
    inject(BiometricsService)
      .getBiometricType()
      .pipe(map((type) => (type ? BIOMETRIC_LABELS[type] : undefined))),
  );
  /**
   * Disables the main button and shows the spinner in it, so that a second tap can't start another
   * attempt. The low-emphasis password button beside biometrics stays usable meanwhile.
   */
  protected readonly isAuthenticating = this.store.selectSignal(selectIsAuthenticating);
  /** From a second after the identity service's page was opened for the first time. */
  protected readonly mayNeedHelp = toSignal(
    this.store.select(selectHasTriedToSignIn).pipe(filter(Boolean), take(1), delay(ONE_SECOND)),
  );

  /**
   * Dispatched each time the component is created, before anything is tapped, and not once per
   * session.
   */
  constructor() {
    this.store.dispatch(authActions.signInShown());
  }

  /**
   * Serves both branches of the template: as the main button without biometrics and as the way
   * round them otherwise.
   */
  protected signIn(): void {
    this.store.dispatch(authActions.signInRequested());
  }

  protected signInWithBiometrics(): void {
    this.store.dispatch(authActions.biometricSignInRequested());
  }

  /**
   * The help is imported at the tap, so its code isn't loaded with the sign-in page. The import
   * runs inside the callback, which leaves it to the opener when to start it.
   */
  protected showHelp(): Promise<void> {
    return this.overlays.openModal(async () => {
      const { SignInHelpComponent } = await import('./sign-in-help.component');
      return { component: SignInHelpComponent };
    });
  }
}
