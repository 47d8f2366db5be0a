import { FeatureFlagDirectory as flag } from '../../flags/feature-flag-directory';
import { PhoneNumber } from '../../ids/phone-number';

export enum EmailAddressType {
  PRIMARY = 'Primary',
  ALTERNATE = 'Alternate',
}

export enum FullOrPartTime {
  FULL_TIME = 'F',
  PART_TIME = 'P',
}

export enum EmploymentStatus {
  ACTIVE = 'A',
  TERMINATED = 'T',
  LEAVE = 'L',
  RELEASED = 'R',
  SUSPENDED = 'S',
  ON_STRIKE = 'O',
}

export enum PersonHubViewMode {
  PROFILE = 'profile',
  MANAGER = 'manager',
}

export enum PayType {
  NONE = '',
  HOURLY = 'H',
  SALARY = 'S',
}

/** Each of them opens the user's own profile. */
export const MY_PROFILE_FLAGS = [
  flag.CORE_MYSELF_PROFILE_VIEW,
  flag.CORE_MYSELF_PROFILE_EDIT,
  flag.CORE_MYSELF_NAME_PRONUNCIATION_PHONETICS_EDIT,
  flag.CORE_MYSELF_PROFILE_CHILD_EDIT,
  flag.CORE_MYSELF_PROFILE_CHILD_VIEW,
];

/** By product that can show a team: the flag that makes it visible. */
export const TeamFeatureFlagMap = {
  CORE: flag.CORE_TEAM_VIEW,
  TIME: flag.WFM_TEAM_EMPLOYEE_TIMESHEET_VIEW,
  SCHEDULING: flag.WFM_TEAM_EMPLOYEE_SCHEDULE_VIEW,
  TOA: flag.WFM_TEAM_EMPLOYEE_TIME_OFF_VIEW,
  TAVRO: flag.TAVRO_TEAM_VIEW,
  SELMO: flag.SELMO_TEAM_VIEW,
  TALENT: flag.TALENT_TEAM_NEWS_VIEW,
} as const;

export interface TerminationInfo {
  readonly terminationDate: string | null;
}

export interface Employee {
  /** Employee number and company id, joined by "|". */
  readonly id: string;
  readonly fullName: string;
  readonly initials: string;
  readonly firstName: string;
  readonly lastName: string;
  readonly preferredName?: string;
  readonly preferredNameOrEmpty: string;
  /** A local object URL of the photo, or null. */
  readonly photoUrl: string | null;
  /** Null: the employee has no photo. */
  readonly photoId?: string | null;
  readonly jobTitle?: string;
  readonly directReports?: number;
  readonly companyId: string;
  readonly employmentStatus: string | null;
  readonly terminationInfo: TerminationInfo | null;
  readonly loadedOn: number;
}

export interface Company {
  readonly id: string;
  readonly name: string;
  readonly country: string;
}

export interface Address {
  readonly type?: string;
  /** What a place of work is called. */
  readonly description?: string | null;
  readonly addressLine1?: string | null;
  readonly addressLine2?: string | null;
  readonly city?: string | null;
  readonly county?: string | null;
  readonly stateCode?: string | null;
  readonly zip?: string | null;
  readonly country?: string | null;
  readonly countryCode?: string | null;
}

/** How a name is spoken, spelled so that others can read it out. */
export interface NamePronunciation {
  readonly phoneticFirstOrPreferredName?: string | null;
  readonly phoneticLastName?: string | null;
}

/** Where somebody stands in one way of sorting the company's people. */
export interface OrgPlace {
  readonly level: string;
  readonly label?: string | null;
  readonly value?: string | null;
}

/** The gateway's record of one employee. It holds more than the fields that are named here. */
export interface GatewayProfile {
  readonly eeid: string;
  readonly employeeId?: string;
  readonly companyId: string;
  readonly homeCompanyId?: string;
  readonly otherCompanies?: readonly { readonly companyId: string }[] | null;
  readonly companyCountryCode?: string | null;
  readonly companyName?: string | null;
  readonly employeeNumber?: string | null;
  readonly orgLevels?: readonly OrgPlace[] | null;
  readonly employeeStatus?: { readonly code?: string; readonly description?: string | null } | null;
  readonly terminationEligibilityInfo?: {
    readonly dateOfLastHire?: string | number | null;
    readonly hasDirectDeposit?: boolean;
  } | null;
  readonly phoneNumbers?: readonly PhoneNumber[] | null;
  readonly emails?: readonly ({ readonly type?: string; readonly address?: string } | null)[] | null;
  readonly addresses?: readonly Address[] | null;
  readonly namePronunciation?: NamePronunciation | null;
  readonly firstName?: string;
  readonly lastName?: string;
  readonly preferredName?: string | null;
  readonly jobTitle?: string;
  readonly directReports?: number;
  readonly photoId?: string | null;
  readonly employmentStatus?: string | null;
  readonly terminationInfo?: { readonly terminationDate?: string | number | null } | null;
  readonly [field: string]: unknown;
}

export interface PxProfile extends GatewayProfile {
  readonly id: string;
  readonly defaultCompanyId: string | undefined;
  readonly companies: readonly string[];
  readonly preferredNameOrEmpty: string;
  readonly loadedOn: number;
}

export interface EmployeeRecords {
  readonly employee: Employee;
  readonly profile: PxProfile;
}

/** One page of a longer list of people. Pages count from 1. */
export interface EmployeePage {
  readonly items: readonly Employee[];
  readonly page: number;
  readonly limit: number;
  readonly totalCount: number | null;
  readonly hasMore: boolean;
}

/** How the signed-in manager is related to an employee: the products in which the employee is on the team. */
export interface TeamAssociation {
  readonly sources?: readonly string[];
  readonly error?: unknown;
  readonly isPartialResult?: boolean;
}
