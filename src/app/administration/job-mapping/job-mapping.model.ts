import { CalendarDay } from '../../core/dates/time-kinds';
import { PagedQuery } from '../shared/page-cache';

/** The two products that have jobs. */
export type JobTypeCode = 'HALVO' | 'QARN';
const ID_OF_TYPE: Readonly<Record<JobTypeCode, string>> = { HALVO: '1', QARN: '2' };

export const JobType = {
  HALVO: 'HALVO',
  QARN: 'QARN',
  idFromCode: (code: JobTypeCode): string => ID_OF_TYPE[code],
  codeFromId: (id: string): JobTypeCode => (id === ID_OF_TYPE.HALVO ? 'HALVO' : 'QARN'),
} as const;

export const SortOrder = {
  ASC: { value: 'ASC', apiValue: '' },
  DESC: { value: 'DESC', apiValue: '-' },
} as const;
export type SortOrderName = keyof typeof SortOrder;

/** The server's names. */
export enum JobSortField {
  DEFAULT = 'jobId',
  DISPLAY_VALUE = 'displayValue',
  STATUS_CODE = 'statusCode',
  QARN_JOB = 'mappedJob',
}

interface SortedQuery extends PagedQuery {
  readonly searchValue: string;
  /** One field, or several with a comma between; "-" before one for downwards. */
  readonly sortField: string;
  readonly sortOrder: SortOrderName;
}
export interface JobsQueryInfo extends SortedQuery {
  readonly jobTypeCode: JobTypeCode;
}
export interface CandidatesQueryInfo extends SortedQuery {
  readonly candidateJobTypeCode: JobTypeCode;
  readonly jobId: string;
}

export interface MappedJob {
  readonly jobId: string;
  /** Empty where nobody has named it. */
  readonly displayValue: string;
  /** Those of the other product; the first one counts. */
  readonly mappedJobs: readonly { readonly displayValue: string }[];
}
export interface JobMappingCandidate {
  readonly jobId: string;
  readonly displayValue: string;
}
export interface JobMapping extends JobMappingCandidate {
  readonly jobRelationshipId: string;
  readonly mappingEffectiveStartDate: CalendarDay;
  readonly mappingEffectiveEndDate: CalendarDay;
}
export interface JobDetail {
  readonly id: string;
  readonly displayValue: string;
  readonly jobMappings: readonly JobMapping[];
}

export enum JobRelationshipType {
  OneToOne = 'oneToOne',
  ManyToOne = 'manyToOne',
}
/** How the jobs of a company relate, once and for all. */
export interface ConfigurationDto {
  readonly jobRelationshipValue: JobRelationshipType;
  readonly autoMappingValue: boolean;
  readonly halvoJobValue: string;
  readonly meridaneJobValue: string;
}
export interface ConfigurationData {
  /** Null while the company has none. */
  readonly configuration: ConfigurationDto | null;
}

export interface SetupStatus {
  readonly jobConfigComplete: boolean;
  readonly apiConfigComplete: boolean;
}

/** What the two products need to know of each other. */
export interface IntegrationConfiguration {
  readonly tenantId: string;
  readonly gatewayUrl: string;
  readonly isLinked: boolean;
}

export interface SecurityRightFlag {
  readonly name: string;
  readonly active: boolean;
}
/** What an administrator may do here. */
export enum SecurityRight {
  isReadyForMVF = 'isReadyForMVF',
  canEditConfiguration = 'canEditConfiguration',
  canEditApi = 'canEditApi',
  canGetCredentialsFromKVCM = 'canGetCredentialsFromKVCM',
  canOnlyAccessFeatureInDev = 'canOnlyAccessFeatureInDev',
  canAccessExportMappings = 'canAccessExportMappings',
  canViewMapping = 'canViewMapping',
  canEditMapping = 'canEditMapping',
  canViewConfiguration = 'canViewConfiguration',
  canViewApi = 'canViewApi',
}

export type ImportStatus = 'inProgress' | 'completed' | 'error';
export interface JobMappingImportSummary {
  readonly id: string;
  readonly importStatus: ImportStatus;
  /** The administrator has put its result away. */
  readonly acknowledged: boolean;
  readonly mappings: { readonly failed: number };
  readonly uploadedByName: string;
  readonly createdDate: string;
}
