/** What a person may use of the performance service. */
export enum PerformancePermission {
  NU_PERFORMANCE_ACTION_ITEM = 'NU_PERFORMANCE_ACTION_ITEM',
  NU_PERFORMANCE_CHECK_IN = 'NU_PERFORMANCE_CHECK_IN',
  NU_PERFORMANCE_CONTINUOUS_FEEDBACK = 'NU_PERFORMANCE_CONTINUOUS_FEEDBACK',
  NU_PERFORMANCE_FLAG_FEEDBACK = 'NU_PERFORMANCE_FLAG_FEEDBACK',
  NU_PERFORMANCE_GOAL = 'NU_PERFORMANCE_GOAL',
  NU_PERFORMANCE_NUDGE = 'NU_PERFORMANCE_NUDGE',
  NU_PERFORMANCE_SHARE_FEEDBACK = 'NU_PERFORMANCE_SHARE_FEEDBACK',
}

export enum PerformanceAccessMode {
  R = 'R',
  WR = 'WR',
}

/** Which page of a list an answer holds. */
export interface PageInfo {
  /** From 0. */
  readonly number: number;
  readonly size: number;
  readonly totalElements: number;
  readonly totalPages: number;
}

type Text = string | null | undefined;

export interface PersonNames {
  readonly firstName?: Text;
  readonly lastName?: Text;
  readonly preferredName?: Text;
}

/** Somebody as the performance service knows them, by an id of its own. */
export interface PerformancePerson {
  readonly id: string;
  readonly name?: PersonNames | null;
}

/** Its lists name people in another way. */
export interface ListedPerson {
  readonly uuid: string;
  readonly name?: Text;
  readonly first_name?: Text;
  readonly last_name?: Text;
  readonly preferred_name?: Text;
}

/** Whoever has a name, in one of the ways in which the service writes it. */
export type NamedPerson = PerformancePerson | ListedPerson | PersonNames | null | undefined;

/** The fields of the name, which may stand in a record of their own. */
const namesOf = (person: NonNullable<NamedPerson>): PersonNames & Partial<ListedPerson> => {
  const { name } = person as Partial<PerformancePerson>;
  return name && typeof name === 'object' ? name : (person as PersonNames);
};

/** How people call each other: the preferred name, where there is one. */
export function firstNameOf(person: NamedPerson): string {
  if (!person) return '';
  const { preferredName, preferred_name, firstName, first_name } = namesOf(person);
  return preferredName || preferred_name || firstName || first_name || '';
}

export function lastNameOf(person: NamedPerson): string {
  if (!person) return '';
  const { lastName, last_name } = namesOf(person);
  return lastName || last_name || '';
}

export const fullNameOf = (person: NamedPerson): string => `${firstNameOf(person)} ${lastNameOf(person)}`.trim();

/** A text of the service, in each language that it has. */
export interface I18nContentDetail {
  readonly resources?: readonly { readonly languageTag?: Text; readonly text?: Text }[] | null;
}

const FALLBACK_LANGUAGE = 'en-US';

/** In the given language, else in English. */
export function i18nText(content: I18nContentDetail | null | undefined, languageTag?: unknown): string {
  const textIn = (language: string) =>
    content?.resources?.find((one) => one.languageTag?.toLowerCase() === language.toLowerCase())?.text;
  return textIn(typeof languageTag === 'string' ? languageTag : FALLBACK_LANGUAGE) || textIn(FALLBACK_LANGUAGE) || '';
}

/** Who and what the texts of questions name. */
export interface InterpolationValues {
  readonly initiatorName?: NamedPerson;
  readonly subjectName?: NamedPerson;
  readonly projectName?: Text;
  readonly skillName?: Text;
}

/** Fills "${subjectFirstName}" and its like. What isn't known stays as it is. */
export function interpolated(text: Text, values: InterpolationValues | null | undefined): string {
  if (!text || !values) return text ?? '';
  const known = new Map<string, Text>([
    ['initiatorProjectName', values.projectName],
    ['initiatorSkillName', values.skillName],
  ]);
  for (const role of ['initiator', 'subject'] as const) {
    const person = values[`${role}Name`];
    if (!person) continue;
    known.set(`${role}FirstName`, firstNameOf(person));
    known.set(`${role}LastName`, lastNameOf(person));
    known.set(`${role}Name`, fullNameOf(person));
  }
  return text.replace(/\$\{(\w+)\}/g, (placeholder, name: string) => known.get(name) ?? placeholder);
}

/** Whom a feedback is about. A person is about themselves. */
export function feedbackSubjectPerson(
  about: NamedPerson | { readonly title: string; readonly subjectPeople?: readonly PerformancePerson[] | null },
): NamedPerson {
  if (!about) return null;
  if ('name' in about) return about;
  return 'title' in about ? (about.subjectPeople?.[0] ?? null) : null;
}
