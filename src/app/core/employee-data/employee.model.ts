export enum EmploymentStatus {
  ACTIVE = 'A',
  TERMINATED = 'T',
  LEAVE = 'L',
  RELEASED = 'R',
  SUSPENDED = 'S',
  ON_STRIKE = 'O',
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
  readonly photoId?: string | null;
  readonly jobTitle?: string;
  readonly directReports?: number;
  readonly companyId: string;
  readonly employmentStatus: string | null;
  readonly terminationInfo: { readonly terminationDate: string | null } | null;
  readonly loadedOn: number;
}

export interface Company {
  readonly id: string;
  readonly name: string;
  readonly country: string;
}
