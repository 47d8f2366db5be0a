import { ProfileSectionIds as id, profileRowId } from '../../core/employee-data/people/profile-sections';
import { LocalizedString, localizedText } from '../../core/text/localized-string';
import { searchText } from '../../core/text/search-text';

type Translate = (key: string) => string;

/** French words begin after an apostrophe, too. */
const withWordsApart = (text: string): string => searchText(text).replaceAll("'", ' ');

/** The first keyword that begins with the query, has a word that does, or an abbreviation in parentheses. */
export function getMatchingKeyWord(
  query: string,
  keywords: readonly LocalizedString[] | null | undefined,
  translate: Translate,
): string | null {
  const wanted = withWordsApart(query);
  const texts = (keywords ?? []).map((keyword) => localizedText(keyword, translate));
  return (
    texts.find((text) => {
      const lower = withWordsApart(text);
      return lower.startsWith(wanted) || lower.includes(` ${wanted}`) || lower.includes(` (${wanted}`);
    }) ?? null
  );
}

/** One section of a profile goes by several names. */
const SECTIONS: readonly (readonly [names: readonly string[], section: string])[] = [
  [['pellix.Salary', 'pellix.PayRate', 'pellix.HourlyRate'], id.PROFILE_PAY_RATE],
  [['pellix.EmployeeNumber', 'pellix.EmployeeID'], id.PROFILE_EMPLOYEE_NUMBER],
  [['mobile.person.employmentTitle', 'vemp.job.jobTitle'], id.PROFILE_TITLE],
  [['mobile.profile.residence', 'pellix.HomeAddress', 'mobile.profile.mailingAddress'], id.PROFILE_RESIDENCE],
  [['pellix.WorkAddress'], id.PROFILE_WORKADDRESS],
  [['pellix.Company'], id.PROFILE_COMPANY],
  [['pellix.Manager'], id.PROFILE_MANAGER],
  [['mobile.person.personalInfo'], id.PROFILE_PERSONALINFO],
  [['mobile.person.employmentInfo'], id.PROFILE_EMPLOYMENTINFO],
  [['mobile.menu.emergencyContacts'], id.PROFILE_EMERGENCY_CONTACTS],
  [['pellix.LicenseAndCert'], id.PROFILE_LICENSES],
];
/** Rows that are known by their own labels. */
const ROWS: readonly (readonly [name: string, label: string])[] = [
  ['pellix.Primaryemailnodash', 'pellix.PrimaryEmail'],
  ['pellix.Alternateemailnodashlowercase', 'pellix.AlternateEMail'],
  ['pellix.HomePhoneShort', 'pellix.HomePhone'],
  ['pellix.WorkPhoneShort', 'pellix.WorkPhone'],
];

/** The place on a profile that a keyword means: "Salary" → "profile-pay-rate". */
export function duplicateKeywordMatch(keyword: string, translate: Translate): string {
  const section = SECTIONS.find(([names]) => names.some((name) => translate(name) === keyword))?.[1];
  const label = ROWS.find(([name]) => translate(name) === keyword)?.[1];
  return profileRowId(section ?? (label ? translate(label) : keyword));
}
