import { Injectable, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { Actions, ofType } from '@ngrx/effects';
import { Observable, combineLatest, map, of, shareReplay, startWith, switchMap } from 'rxjs';
import { AppPlatformResume } from '../../core/app-state';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { AlertsService } from '../../core/overlays/alerts.service';
import { AuthDataService } from '../../core/session/session';
import { BiometricKind, DeviceBiometrics } from '../../platform';

export enum BiometricType {
  TOUCH_ID = 'touch-id',
  FACE_ID = 'face-id',
  ANDROID_FINGERPRINT = 'android-fingerprint',
  /** Simulated by the build; looks like TOUCH_ID. */
  MOCK = 'mock',
}

const TYPES: Readonly<Record<BiometricKind, BiometricType>> = {
  touch: BiometricType.TOUCH_ID,
  face: BiometricType.FACE_ID,
  fingerprint: BiometricType.ANDROID_FINGERPRINT,
};

/** What the device recognises its owner by; null where it has nothing of the kind. */
@Injectable({ providedIn: 'root' })
export class BiometricsService {
  private readonly device = inject(DeviceBiometrics);
  private readonly alerts = inject(AlertsService);
  private readonly texts = inject(TranslocoService);
  private readonly isMock = inject(ENVIRONMENT).mockBiometrics;

  /** The owner may have set it up while the app was in the background. */
  private readonly type$: Observable<BiometricType | null> = this.isMock
    ? of(BiometricType.MOCK)
    : inject(Actions).pipe(
        ofType(AppPlatformResume),
        startWith(null),
        switchMap(() => this.device.kind()),
        map((kind) => kind && TYPES[kind]),
        shareReplay(1),
      );

  getBiometricType(): Observable<BiometricType | null> {
    return this.type$;
  }

  isAvailable(): Observable<boolean> {
    return this.type$.pipe(map((type) => type !== null));
  }

  /** `prompt` is a text as it is shown. */
  async verify(prompt: string): Promise<{ readonly success: boolean }> {
    const success = this.isMock
      ? await this.alerts.askAbout(prompt, { cancel: 'pellix.Cancel', confirm: 'pellix.OK' })
      : await this.device.verify(prompt, this.texts.translate('pellix.Cancel'));
    return { success };
  }
}

@Injectable({ providedIn: 'root' })
export class LocalAuthenticationService {
  private readonly session = inject(AuthDataService);
  private readonly biometrics = inject(BiometricsService);

  /** The user has enrolled, and the device can recognise them. */
  canLoginWithBiometrics(): Observable<boolean> {
    return combineLatest([this.session.getIsEnrolledInLocalAuth(), this.biometrics.isAvailable()]).pipe(
      map(([isEnrolled, isAvailable]) => isEnrolled && isAvailable),
    );
  }
}
