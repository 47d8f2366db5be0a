export interface PersonName {
  readonly firstName?: string | null;
  readonly lastName?: string | null;
  readonly preferredName?: string | null;
}

export const preferredNameOrEmpty = ({ preferredName }: PersonName): string => preferredName?.trim() ?? '';

/** What the person is called: the preferred name, else the first name. */
export const preferredName = (person: PersonName): string =>
  preferredNameOrEmpty(person) || (person.firstName?.trim() ?? '');

export const fullName = (person: PersonName): string =>
  [preferredName(person), person.lastName?.trim()].filter(Boolean).join(' ');

/** The first characters of the first and the last word; a single word gives its first character twice. */
export function initials(name: string): string {
  const words = name.split(/\s+/).filter(Boolean);
  return [words.at(0), words.at(-1)].map((word) => [...(word ?? '')][0] ?? '').join('');
}
