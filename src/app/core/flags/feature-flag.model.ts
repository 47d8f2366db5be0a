export enum FeatureFlagSource {
  /** Forced by the build environment. */
  LOCAL = 'LOCAL',
  SERVER = 'SERVER',
}

export interface FeatureFlag {
  readonly id: string;
  readonly value: boolean;
  readonly source?: FeatureFlagSource;
}

/** One flag for one target employee: may the signed-in user do this to that person? */
export interface QualifiedFeatureFlag {
  readonly id: string;
  readonly employeeId: string;
  readonly value: boolean;
  readonly loading: boolean;
  readonly loadedOn?: number;
  readonly error?: unknown;
}
