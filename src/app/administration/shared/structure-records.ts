import { DateText } from '../../core/dates/time-kinds';

/** One enumeration serves structures and positions. Texts are compared as they stand. */
export enum StructureStatus {
  DRAFT = 'DRAFT',
  PUBLISHED = 'PUBLISHED',
  DEACTIVATED = 'DEACTIVATED',
  INACTIVE = 'INACTIVE',
  GEN_IN_PROGRESS = 'GENERATION_IN_PROGRESS',
  GENERATIONCOMPLETED = 'GENERATION_COMPLETED',
  GENERATIONFAILED = 'GENERATION_FAILED',
  SYNC_IN_PROGRESS = 'SYNC_IN_PROGRESS',
  SYNC_IN_WAIT = 'SYNC_IN_WAIT',
}

/** A level of a tree. */
export interface OrgTypeRule {
  /** From 0 at the root on. */
  readonly order: number;
  readonly orgTypeId: string;
  readonly orgTypeCode: string;
  readonly orgTypeTitle: string;
  readonly translation: { readonly title: string };
}

export interface StructureTranslation {
  readonly localeCode: string;
  readonly title: string;
  readonly description: string;
}

/** A tree of the company's units, on which positions hang. */
export interface StructureRecord {
  readonly id: string;
  readonly tenantId: string;
  readonly title: string;
  readonly description: string;
  readonly status: StructureStatus;
  readonly effectiveStartDate: DateText;
  readonly updatedOn: DateText;
  readonly language: string;
  readonly isPrimary: boolean;
  readonly orgTypeRules: readonly OrgTypeRule[];
  /** Only where the company has localised names. */
  readonly translations?: readonly StructureTranslation[];
}

export const ACTIVE_TENANT = 'ACTIVE';
export interface TenantStatusRecord {
  readonly statusCode: string;
  readonly features: readonly string[];
}
/** What a company may have beyond the plain administration. */
export enum TenantFeature {
  EffectiveDating = 'EFFECTIVE_DATING',
  Localisation = 'LOCALISATION_ENABLED',
}

export interface SupportedLocale {
  readonly contextLanguage: string;
  readonly localeCode: string;
}

export interface ImportStatusRecord {
  readonly structureId: string;
  readonly status: string;
}
export const IMPORT_IN_PROGRESS = 'IMPORT_IN_PROGRESS';
export const IMPORT_FINISHED = 'IMPORT_FINISHED';

export interface StructureCounts {
  readonly structureId: string;
  readonly incumbents: number;
  readonly openPositions: number;
}

export interface OrgUnit {
  readonly orgUnitId: string;
  readonly orgUnitCode: string;
  readonly orgUnitTitle: string;
}

export interface EmployeeStatus {
  readonly hasActivePositions: boolean;
  readonly hasActiveEmployeesOnActivePosition: boolean;
}

const UNSETTLED: readonly string[] = [
  StructureStatus.GEN_IN_PROGRESS,
  StructureStatus.GENERATIONCOMPLETED,
  StructureStatus.GENERATIONFAILED,
  StructureStatus.SYNC_IN_PROGRESS,
  StructureStatus.SYNC_IN_WAIT,
];
/** Of one that isn't known yet, nothing is true. */
export type HasStatus = Pick<StructureRecord, 'status'> | null | undefined;
/** Nothing goes on with it on the server. Nobody waits for the end of a status that this version doesn't know. */
export const isSettled = (structure: HasStatus): boolean => !!structure && !UNSETTLED.includes(structure.status);
export const isStructureDraft = (structure: HasStatus): boolean => structure?.status === StructureStatus.DRAFT;
export const isStructureDeactivated = (structure: HasStatus): boolean =>
  structure?.status === StructureStatus.DEACTIVATED;
