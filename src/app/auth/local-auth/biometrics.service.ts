import { Injectable, inject } from '@angular/core';
import { Observable, combineLatest, map, of } from 'rxjs';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { AuthDataService } from '../../core/session/session';

export enum BiometricType {
  TOUCH_ID = 'touch-id',
  FACE_ID = 'face-id',
  ANDROID_FINGERPRINT = 'android-fingerprint',
  /** Simulated by the build; looks like TOUCH_ID. */
  MOCK = 'mock',
}

/** What the device recognises its owner by; null where it has nothing of the kind. */
@Injectable({ providedIn: 'root' })
export class BiometricsService {
  readonly type: Observable<BiometricType | null> = of(inject(ENVIRONMENT).mockBiometrics ? BiometricType.MOCK : null);
}

@Injectable({ providedIn: 'root' })
export class LocalAuthenticationService {
  private readonly session = inject(AuthDataService);
  private readonly biometrics = inject(BiometricsService);

  /** The user has enrolled, and the device can recognise them. */
  canLoginWithBiometrics(): Observable<boolean> {
    return combineLatest([this.session.getIsEnrolledInLocalAuth(), this.biometrics.type]).pipe(
      map(([isEnrolled, type]) => isEnrolled && type !== null),
    );
  }
}
