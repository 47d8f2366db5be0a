import { expect, test } from 'vitest';
import { duplicateKeywordMatch, getMatchingKeyWord } from './keyword-match';

const texts: Readonly<Record<string, string>> = {
  'pellix.HomePhoneShort': 'Home phone',
  'pellix.HomePhone': 'Home',
  'pellix.Primaryemailnodash': 'Primary email address',
  'pellix.PrimaryEmail': 'Primary email',
  'pellix.LicenseAndCert': 'Licenses and certifications',
  'pellix.HomeAddress': 'Home address',
};

test.each([
  ['Home phone', 'profile-home'],
  ['Primary email address', 'profile-primary-email'],
  ['Licenses and certifications', 'profile-licenses'],
  ['Home address', 'profile-residence'],
])('the search for "%s" leads to the row %s', (keyword, row) => {
  expect(duplicateKeywordMatch(keyword, (key) => texts[key] ?? key)).toBe(row);
});

test.each([
  ['urgence', 'Personnes à joindre en cas d’urgence'],
  ["numero d'emp", 'Numéro d’employé'],
  ['gence', null],
])('"%s" is found in %s', (query, keyword) => {
  const keywords = ['Personnes à joindre en cas d’urgence', 'Numéro d’employé'].map((value) => ({ value }));
  expect(getMatchingKeyWord(query, keywords, (key) => key)).toBe(keyword);
});
