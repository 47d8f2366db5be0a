import type { Addresses } from '../frame/addresses';

export interface Article {
  readonly id: string;
  readonly categories_ids: readonly string[];
  readonly versions: readonly { readonly language_code: string; readonly title: string; readonly body: string }[];
}
type Version = readonly [title: string, body: string];

export const FILES = '/api/v2/employee/knowledge-base-files';

const article = (id: string, categories_ids: readonly string[], english?: Version, french?: Version): Article => ({
  id,
  categories_ids,
  versions: (
    [
      ['en-us', english],
      ['fr-ca', french],
    ] as const
  ).flatMap(([language_code, version]) => (version ? [{ language_code, title: version[0], body: version[1] }] : [])),
});

/** Everything that a text may hold, also what no page should let through. */
const payDays = ({ services }: Addresses, [title, intro, months, plan, shop, video]: readonly string[]): Version => {
  const files = services['hr-help'] + FILES;
  return [
    title!,
    `<p>${intro}</p><p><a href="#dates">${months}</a></p>
<p><img src="${files}/pay-calendar.svg" alt="${months}" width="320"></p>
<p><a href="${files}/pay-calendar.pdf">${plan}</a> · <a href="HTTPS://northlake.example/shop">${shop}</a> · <a href="other/page.html">…</a></p>
<table id="dates"><tbody><tr><th>${months}</th><th>1</th><th>2</th></tr><tr><td>03</td><td>15</td><td>29</td></tr><tr><td>04</td><td>15</td><td>30</td></tr></tbody></table>
<p><img src="${services['public-site']}/pictures/plant.svg?from=${files}/pay-calendar.svg" alt="" width="120"></p>
<h3>${video}</h3><iframe src="${services['public-site']}/vimeo/pay-days" height="360" title="${video}"></iframe>
<script>document.title = 'taken over'</script><p onclick="alert('no')">Payroll, ext. 4410</p>`,
  ];
};

const short = (title: string, text: string): Version => [title, `<p>${text}</p>`];

export const articlesFor = (addresses: Addresses): readonly Article[] => [
  article(
    'art-pay-days',
    ['cat-pay'],
    payDays(addresses, [
      'When do I get my pay?',
      'Twice a month: on the <b>15th</b> and on the <b>last working day</b>.',
      'All pay dates',
      'The calendar to print',
      'Company shop',
      'Your pay slip explained',
    ]),
    payDays(addresses, [
      'Quand ma paie est-elle versée ?',
      'Deux fois par mois : le <b>15</b> et le <b>dernier jour ouvrable</b>.',
      'Toutes les dates de paie',
      'Le calendrier à imprimer',
      'Boutique de l’entreprise',
      'Votre bulletin de paie expliqué',
    ]),
  ),
  article(
    'art-wrong-hours',
    ['cat-pay', 'cat-leave'],
    short('My hours are wrong', 'Ask your manager to correct the timesheet. The difference comes with the next pay.'),
    short('Mes heures sont erronées', 'Demandez à votre gestionnaire de corriger la feuille de temps.'),
  ),
  article(
    'art-tax-forms',
    ['cat-pay', 'cat-benefits', 'cat-moving'],
    short('Tax forms after a move', 'Tell us the new address first: state tax follows where you live.'),
  ),
  article(
    'art-adapted-desk',
    ['cat-health'],
    short(
      'A desk or a tool that suits you',
      'We adapt your work place at no cost to you. A note of your doctor helps.',
    ),
    short('Un poste adapté', 'Nous adaptons votre poste sans frais. Une note de votre médecin est utile.'),
  ),
  // its author hasn't written a word yet
  article('art-empty', ['cat-health']),
  article(
    'art-parents',
    ['cat-leave'],
    short('Parental leave', 'Up to 18 weeks. Tell us 30 days ahead.'),
    short('Congé parental', 'Jusqu’à 18 semaines. Prévenez-nous 30 jours à l’avance.'),
  ),
  ...Array.from({ length: 34 }, (_, at) => {
    const year = 2023 - at;
    return article(
      `art-letter-${year}`,
      ['cat-pay'],
      short(`What changed in payroll in ${year}`, `Rates, limits and forms of the year ${year}.`),
      short(`Ce qui a changé dans la paie en ${year}`, `Taux, plafonds et formulaires de l’année ${year}.`),
    );
  }),
];
