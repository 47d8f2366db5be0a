/** What a company lets its people do with the app, readable before anyone signs in. */
export interface PreLoginCompSettings {
  readonly mobileAppEnabled: boolean;
  readonly realmClientId: string;
  /** In seconds, as `oppHighRiskExpireTime` is. */
  readonly v2HighRiskExpireTime?: number;
  readonly oppHighRiskExpireTime?: number;
  readonly refreshTokenExpireTime?: number;
  readonly quillonMobileAppEnabled?: boolean;
}

/** The gateway's record on the company, kept whole. */
export type CompanyInfo = Readonly<Record<string, unknown>>;
