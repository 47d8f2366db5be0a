import { Injectable, Injector, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { from, switchMap } from 'rxjs';
import { BiometricType, BiometricsService } from '../../auth/local-auth/biometrics.service';
import { localAuthActions } from '../../auth/local-auth/local-auth.actions';
import { PageTitleService } from '../../core/browser/page-title.service';
import { showFailure } from '../../core/errors/toast.actions';
import { ModalController } from '../../core/overlays/modal-controller';
import { AuthDataService, runningInQuillon } from '../../core/session/session';
import { TextFiles } from '../../core/text/text-files';

/** The switch has turned by then. */
const TURN_TIME = 280;

const LABELS: Partial<Record<BiometricType, string>> = {
  [BiometricType.FACE_ID]: 'mobile.authentication.faceId',
  [BiometricType.ANDROID_FINGERPRINT]: 'mobile.authentication.fingerprint',
};

/** Whether the user signs in with finger or face. A settings page brings its own. */
@Injectable()
export class BiometricChoice {
  private readonly store = inject(Store);
  private readonly injector = inject(Injector);
  private readonly title = inject(PageTitleService);
  private readonly texts = inject(TextFiles);
  private readonly type = toSignal(inject(BiometricsService).getBiometricType(), { initialValue: null });
  private readonly isInHost = inject(runningInQuillon);
  /** Inside the host application, one choice holds for all its parts. */
  private readonly isEnrolled = toSignal(
    this.isInHost
      ? from(this.hostChoice()).pipe(switchMap((choice) => choice.isEnabled$))
      : inject(AuthDataService).getIsEnrolledInLocalAuth(),
    { initialValue: false },
  );
  /** The switch is on while the user decides. */
  private readonly isEnrolling = signal(false);

  readonly isAvailable = computed(() => this.type() !== null);
  readonly isEnabled = computed(() => this.isEnrolled() || this.isEnrolling());
  readonly label = computed(() => LABELS[this.type() ?? BiometricType.TOUCH_ID] ?? 'mobile.authentication.touchId');

  toggle(isOn: boolean): void {
    // the switch also reports what it was set to
    if (isOn === this.isEnabled()) return;
    if (this.isInHost) void this.biometricsAuthToggleOnChangeQuillon(isOn);
    else if (isOn) void this.presentLocalAuthEnrollmentPage();
    else this.store.dispatch(localAuthActions.disableBiometricSignIn());
  }

  private async hostChoice() {
    const { HostLocalAuth } = await import('../../auth/local-auth/host-local-auth.service');
    return this.injector.get(HostLocalAuth);
  }

  private async biometricsAuthToggleOnChangeQuillon(isOn: boolean): Promise<void> {
    const choice = await this.hostChoice();
    if (!isOn) return choice.disable();
    choice.reconsider();
    await new Promise((resolve) => setTimeout(resolve, TURN_TIME));
    await this.presentLocalAuthEnrollmentPage();
  }

  private async presentLocalAuthEnrollmentPage(): Promise<void> {
    this.isEnrolling.set(true);
    try {
      const [{ LocalAuthEnrollmentPage }] = await Promise.all([
        import('../account/local-auth-enrollment.page'),
        this.texts.open('account'),
      ]);
      const modals = this.injector.get(ModalController);
      const modal = await modals.create({
        component: LocalAuthEnrollmentPage,
        backdropDismiss: false,
        animated: false,
      });
      await modal.present();
      this.title.setTitleByKey('mobile.authentication.touchId');
      await modal.onDidDismiss();
      this.title.setTitleByKey('pellix.Settings');
    } catch {
      this.store.dispatch(showFailure('mobile.error.landingErrorMessage'));
    } finally {
      this.isEnrolling.set(false);
    }
  }
}
