import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { PersonRight } from '../../core/flags/person-right';
import { CodeDescription } from '../../core/lists/list-state-helper';

export interface License {
  readonly id: string;
  readonly licenseCode: CodeDescription | null;
  readonly licenseNumber?: string | null;
  readonly provider: CodeDescription | null;
  /** Calendar days. */
  readonly received?: string | null;
  readonly renewal?: string | null;
  readonly notes?: string | null;
  readonly isExpired: boolean;
  readonly isExpiring: boolean;
}

/** What the form sends. Without an id it is a new one. */
export interface LicenseChange {
  readonly id?: string;
  readonly licenseCode: string;
  readonly licenseNumber: string;
  readonly provider: string | null;
  readonly received: string | null;
  readonly renewal: string | null;
  readonly notes: string;
}
export interface LicenseSummary {
  readonly expiringCount: number;
}

export const LICENSE_LIMITS = { number: 30, notes: 500 };
export const LICENSE_MODAL = 'license-modal';

/** Oneself is a person like all others here. */
const may = (...ofTeam: string[]): PersonRight => ({ ofTeam });
export const VIEW_LICENSES = may(flag.CORE_TEAM_LICENSE_VIEW);
export const CREATE_LICENSE = may(flag.CORE_TEAM_LICENSE_CREATE);
export const UPDATE_LICENSE = may(flag.CORE_TEAM_LICENSE_UPDATE);
export const DELETE_LICENSE = may(flag.CORE_TEAM_LICENSE_DELETE);
