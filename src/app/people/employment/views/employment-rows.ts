import { Employee, PxProfile } from '../../../core/employee-data/people/employee.model';
import { JobInfo, SalaryInfo } from '../../../core/employee-data/people/employment.model';
import { ProfileSectionIds, profileRowId } from '../../../core/employee-data/people/profile-sections';
import { PAY_TYPE_LABELS } from '../../../ui-kit/pipes/text.pipes';
import { PeopleConstants } from '../../people-constants';
import { isOfType } from '../../profile/contact-groups';
import { FactRow } from './fact-rows.component';

/** Where somebody works: the name of the place, or its city and state. */
export function workLocationText(profile: Pick<PxProfile, 'addresses'> | null | undefined): string | null {
  const work = profile?.addresses?.find(({ type }) => isOfType(type, PeopleConstants.Work));
  return work?.description || [work?.city, work?.stateCode].filter(Boolean).join(', ') || null;
}

export interface EmploymentFacts {
  readonly profile: PxProfile;
  readonly employee?: Employee;
  readonly jobInfo?: JobInfo;
  readonly workAddress: string | null;
  readonly canViewStatus: boolean;
  readonly isMyself: boolean;
}

/** Nothing is said of what has no value. */
const row = (value: string | null | undefined, translationKey: string, more: Partial<FactRow> = {}): FactRow[] =>
  value ? [{ value: { value }, caption: { translationKey }, ...more }] : [];

const orgRows = ({ orgLevels }: PxProfile, more: Partial<FactRow> = {}): FactRow[] =>
  (orgLevels ?? []).flatMap(({ label, value }) => row(value, '', { ...more, caption: { value: label ?? '' } }));

/** On the profile. The search opens it at one of the rows. */
export function profileRows({ profile, employee, workAddress, canViewStatus, isMyself }: EmploymentFacts): FactRow[] {
  const at = (section: keyof typeof ProfileSectionIds): Partial<FactRow> => ({
    icon: '',
    id: profileRowId(ProfileSectionIds[section]),
  });
  const number = isMyself ? profile.employeeNumber : null;
  return [
    ...row(employee?.jobTitle, 'pellix.Title', { ...at('PROFILE_TITLE'), icon: 'briefcase-outline' }),
    ...row(number, 'pellix.EmployeeNumber', at('PROFILE_EMPLOYEE_NUMBER')),
    ...row(isMyself && canViewStatus ? profile.employeeStatus?.description : null, 'pellix.EmployeeStatus', {
      icon: '',
    }),
    ...row(profile.companyName, 'pellix.Company', at('PROFILE_COMPANY')),
    ...row(workAddress, 'pellix.Location', { icon: '' }),
    ...orgRows(profile, { icon: '' }),
  ];
}

/** On the page of the employment. */
export function jobRows({ profile, jobInfo, workAddress, canViewStatus }: EmploymentFacts): FactRow[] {
  const payType = PAY_TYPE_LABELS[jobInfo?.payType ?? ''];
  return [
    ...row(jobInfo?.employeeNumber, 'pellix.EmployeeNumber'),
    ...row(canViewStatus ? profile.employeeStatus?.description : null, 'pellix.EmployeeStatus'),
    ...row(jobInfo?.altJobTitle, 'pellix.AlternateTitle'),
    ...row(payType, 'pellix.HourlySalaried', { value: { translationKey: payType } }),
    ...row(jobInfo?.fullOrPartTimeCode?.description, 'pellix.FullPartTime'),
    ...row(jobInfo?.employeeTypeCode?.description, 'pellix.EmployeeType'),
    ...row(workAddress, 'pellix.Location'),
    ...orgRows(profile),
  ];
}

export function payrollRows(job: JobInfo, salary?: SalaryInfo | null): FactRow[] {
  const { payGroupCode, payPeriodCode, scheduledHours, payScaleCode, payScalesStepDetails } = job;
  return [
    ...row(payGroupCode?.description, 'pellix.PayGroup'),
    ...row(payPeriodCode?.description, 'pellix.PayFrequency'),
    // below 0: nobody knows
    ...row((scheduledHours ?? -1) < 0 ? null : String(scheduledHours), 'pellix.ScheduledHours'),
    ...row(payScaleCode?.description, 'pellix.PayScale'),
    ...row(payScalesStepDetails?.stepNo.toString(), 'mobile.people.payScaleStepNumber'),
    ...row(salary?.currencyCode, 'pellix.Currency'),
  ];
}
