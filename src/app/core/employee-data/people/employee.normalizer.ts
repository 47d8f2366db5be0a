import { toDayOfServer } from '../../dates/date-format';
import { listIn } from '../../http/expected-answer';
import { PhoneNumber } from '../../ids/phone-number';
import { joinEmployeeId } from '../../ids/employee-id';
import { EmployeePhotosService } from '../photos/employee-photos.service';
import { Employee, EmployeePage, GatewayProfile, PxProfile } from './employee.model';
import { PersonName, fullName, initials, preferredName, preferredNameOrEmpty } from './person-name';

/** A person as the lists of the gateway hold them. */
export interface EmployeeSummary extends PersonName {
  readonly eeid: string;
  readonly coid: string;
  readonly fullName?: string;
  readonly jobTitle?: string;
  readonly directReports?: number;
  readonly photoId?: string | null;
  readonly employmentStatus?: string | null;
  readonly terminationInfo?: { readonly terminationDate?: string | number | null } | null;
}

export interface SummaryPage {
  readonly items?: readonly EmployeeSummary[] | null;
  readonly page?: number;
  readonly limit?: number;
  readonly totalCount?: number;
  readonly hasMore?: boolean;
}

export function toEmployee(
  person: Omit<EmployeeSummary, 'coid'>,
  companyId: string,
  photoUrl: string | null,
): Employee {
  const name = person.fullName || fullName(person);
  const { terminationInfo } = person;
  return {
    id: joinEmployeeId(person.eeid, companyId),
    fullName: name,
    initials: initials(name),
    firstName: person.firstName ?? '',
    lastName: person.lastName ?? '',
    preferredName: preferredName(person),
    preferredNameOrEmpty: preferredNameOrEmpty(person),
    photoUrl,
    photoId: person.photoId,
    jobTitle: person.jobTitle,
    directReports: person.directReports,
    companyId,
    employmentStatus: person.employmentStatus?.toUpperCase() ?? null,
    terminationInfo: terminationInfo ? { terminationDate: toDayOfServer(terminationInfo.terminationDate) } : null,
    loadedOn: Date.now(),
  };
}

function normalizeEmployeeSummary(summary: EmployeeSummary, photos: EmployeePhotosService): Employee {
  const photoUrl = photos.getCachedPhoto(joinEmployeeId(summary.eeid, summary.coid), summary.photoId);
  return toEmployee(summary, summary.coid, photoUrl);
}

export function toEmployeePage(
  answer: SummaryPage | null,
  asked: { page: number; limit: number },
  photos: EmployeePhotosService,
): EmployeePage {
  const { items, page = asked.page, limit = asked.limit, totalCount = null, hasMore } = answer ?? {};
  const isMoreCounted = totalCount !== null && page * limit < totalCount;
  const people = listIn(items).map((summary) => normalizeEmployeeSummary(summary, photos));
  return { items: people, page, limit, totalCount, hasMore: hasMore ?? isMoreCounted };
}

export function toProfile(profile: GatewayProfile): PxProfile {
  return {
    defaultCompanyId: profile.homeCompanyId,
    companies: [profile.companyId, ...(profile.otherCompanies ?? []).map(({ companyId }) => companyId)],
    preferredNameOrEmpty: preferredNameOrEmpty(profile),
    loadedOn: Date.now(),
    ...profile,
    // a field of this name in the gateway's record must not move the profile to another key
    id: joinEmployeeId(profile.eeid, profile.companyId),
  };
}

/** Drops emptied numbers, and gives each of the others a country. */
export function normalizePXProfile(
  profile: GatewayProfile,
  onMissingCountry: (phone: PhoneNumber) => void,
): GatewayProfile {
  if (!profile.phoneNumbers?.length) return profile;
  const phoneNumbers = profile.phoneNumbers
    .filter(({ number }) => !!number)
    .map((phone) => {
      if (phone.countryCode) return phone;
      onMissingCountry(phone);
      return { ...phone, countryCode: profile.companyCountryCode || 'USA' };
    });
  return { ...profile, phoneNumbers };
}
