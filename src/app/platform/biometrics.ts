export type BiometricKind = 'touch' | 'face' | 'fingerprint';

/** Recognises the owner of the device, and keeps one secret that only they can take out again. */
export abstract class DeviceBiometrics {
  /** Null where the device has nothing of the kind, or its owner hasn't set it up. */
  abstract kind(): Promise<BiometricKind | null>;
  /** `cancel` stands on the button by which the user gives up. */
  abstract verify(prompt: string, cancel: string): Promise<boolean>;
  abstract keep(secret: string): Promise<void>;
  /** Null when nothing is kept any more, after a change of the fingerprints for example. Fails when the user gives up. */
  abstract open(prompt: string, cancel: string): Promise<string | null>;
  abstract forget(): Promise<void>;
}
