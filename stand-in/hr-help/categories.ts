interface LocalizedValue {
  readonly language_code: string;
  readonly value: string;
}
export interface Category {
  readonly id: string;
  readonly slug: string;
  readonly localized_name: readonly LocalizedValue[];
  readonly localized_description: readonly LocalizedValue[];
  readonly disable_default_form: boolean;
}

const inBoth = (english: string, french: string): readonly LocalizedValue[] => [
  { language_code: 'en-us', value: english },
  { language_code: 'fr-ca', value: french },
];

type Texts = readonly [string, string];
const category = (
  id: string,
  slug: string,
  name: Texts,
  description: Texts | null,
  disable_default_form = false,
): Category => ({
  id,
  slug,
  localized_name: inBoth(...name),
  localized_description: description ? inBoth(...description) : [{ language_code: 'en-us', value: '' }],
  disable_default_form,
});

const SITES = [
  ...['Chicago', 'Dayton', 'Duluth', 'Erie', 'Fresno', 'Gary', 'Halifax', 'Kitchener', 'Laval', 'Lincoln', 'Longueuil'],
  ...['Madison', 'Moncton', 'Omaha', 'Peoria', 'Québec', 'Racine', 'Regina', 'Salem', 'Sudbury', 'Toledo', 'Topeka'],
  ...['Trois-Rivières', 'Tulsa', 'Waco', 'Windsor'],
];

/** More than one page of them. */
export const categories: readonly Category[] = [
  category(
    'cat-pay',
    'pay',
    ['Pay and taxes', 'Paie et impôts'],
    ['Pay dates, pay slips, deductions and year-end forms', 'Dates de paie, bulletins, retenues et feuillets fiscaux'],
  ),
  category(
    'cat-leave',
    'leave',
    ['Leave and absence', 'Congés et absences'],
    ['Family leave, illness and unpaid leave', 'Congé familial, maladie et congé sans solde'],
  ),
  category(
    'cat-health',
    'health',
    ['Health and safety', 'Santé et sécurité'],
    ['Accidents, protective equipment and adapted work places', 'Accidents, équipement et postes adaptés'],
  ),
  category(
    'cat-benefits',
    'benefits',
    ['Benefits', 'Avantages sociaux'],
    ['Medical, dental and savings plans', 'Régimes médical, dentaire et d’épargne'],
  ),
  category('cat-moving', 'moving', ['Moving house', 'Déménagement'], null),
  category(
    'cat-law',
    'law',
    ['Complaints and ethics', 'Plaintes et éthique'],
    ['Confidential, also towards your manager', 'Confidentiel, y compris envers votre gestionnaire'],
    true,
  ),
  {
    ...category('cat-visas', 'visas', ['Visas', 'Visas'], null),
    // nobody has translated it yet
    localized_name: [{ language_code: 'de-de', value: 'Visa und Arbeitserlaubnis' }],
  },
  ...SITES.map((site, at) =>
    category(
      `cat-site-${at + 1}`,
      `site-${at + 1}`,
      [`Working in ${site}`, `Travailler à ${site}`],
      ['Gates, shuttles, canteen and parking', 'Entrées, navettes, cantine et stationnement'],
    ),
  ),
];
