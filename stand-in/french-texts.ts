/*
 * Lays French over the answers of an area whose own code knows just English. `inLanguageOfUser`
 * wraps the area's routes; when the request prefers French, the finished answer is copied with its
 * texts replaced. Two tables decide together: `SHOWN` says by the field's path whether a text is
 * for reading, and `FRENCH` gives its translation. A text that is missing from either stays as it
 * is, so a new English text needs an entry in `FRENCH` and, if its field is new, a pattern in
 * `SHOWN`.
 */
import type { Area, Route } from './frame/area';

/**
 * Looked up by the whole text, with case, punctuation and curly apostrophes exactly as the areas
 * write them; that is why `Worked hours` and `worked hours` have an entry each. Changing an
 * English text in an area without changing its key here silently brings the English back.
 */
const FRENCH: Readonly<Record<string, string>> = {
  // time off
  Vacation: 'Vacances',
  'Sick leave': 'Congé de maladie',
  'Wellness credit': 'Crédit de mieux-être',
  'Volunteer days': 'Journées de bénévolat',
  'Jury duty': 'Fonctions de juré',
  'Time off': 'Congé',
  'Home leave': 'Congé pour retour au foyer',
  Adjustment: 'Rajustement',

  Illness: 'Maladie',
  'Doctor’s appointment': 'Rendez-vous chez le médecin',

  Pending: 'En attente',
  Approved: 'Approuvée',
  Declined: 'Refusée',
  'Cancellation pending': 'Annulation en attente',
  Canceled: 'Annulée',
  'Change pending': 'Modification en attente',

  HOURS: 'HEURES',
  '2 hours': '2 heures',
  '4 hours': '4 heures',
  '6 hours': '6 heures',

  'Balance too low': 'Solde insuffisant',
  'The employee would be 8 hours short.': 'Il manquerait 8 heures à l’employé.',
  'Others are away': 'D’autres sont absents',
  'Two people of the same shift are off on these days.':
    'Deux personnes du même quart de travail sont en congé ces jours-là.',
  'Relief status:': 'Remplacement :',
  'Somebody stands in': 'Quelqu’un prend la relève',
  'Nobody is needed': 'Personne n’est nécessaire',

  'Nobody can be away for that long.': 'Personne ne peut s’absenter aussi longtemps.',
  'You don’t work that day.': 'Vous ne travaillez pas ce jour-là.',
  'You have asked for that day before.': 'Vous avez déjà demandé ce jour.',
  'You don’t have that many hours left.': 'Il ne vous reste pas autant d’heures.',
  'This day has passed.': 'Ce jour est passé.',
  'This day was decided before.': 'Une décision a déjà été prise pour ce jour.',
  'Say who stands in.': 'Indiquez qui prend la relève.',

  // timesheets
  Open: 'Ouverte',
  Submitted: 'Soumise',
  'In payroll': 'Transmise à la paie',
  'Only submitted timesheets can be approved.': 'Seules les feuilles de temps soumises peuvent être approuvées.',
  'Production, weekly': 'Production, chaque semaine',
  'Office, every two weeks': 'Bureau, toutes les deux semaines',
  'Worked hours': 'Heures travaillées',
  'worked hours': 'heures travaillées',
  'Regular hours': 'Heures normales',
  'Regular work': 'Travail normal',
  Standard: 'Normales',
  Overtime: 'Heures supplémentaires',
  'Night premium': 'Prime de nuit',
  'Safety bonus': 'Prime de sécurité',
  Training: 'Formation',
  Maintenance: 'Entretien',
  'Care of a relative': 'Soins à un proche',
  'Meal allowance': 'Indemnité de repas',
  'Distance driven': 'Distance parcourue',
  'Public holiday': 'Jour férié',
  'Pallets packed': 'Palettes emballées',
  'Forgot to punch': 'Pointage oublié',
  'The clock didn’t work': 'L’horodateur ne fonctionnait pas',
  meal: 'repas',
  break: 'pause',
  'A clock is missing: on and off come in pairs.': 'Il manque un pointage : à chaque arrivée son départ.',
  'This day is locked.': 'Ce jour est verrouillé.',

  // clocks
  'Clock on': 'Pointer l’arrivée',
  'Clock off': 'Pointer le départ',
  Job: 'Poste',
  Department: 'Service',
  Project: 'Projet',
  'Your location is needed to clock.': 'Votre position est requise pour pointer.',
  'You are too far from the plant to clock.': 'Vous êtes trop loin de l’usine pour pointer.',

  // schedules
  Early: 'Matin',
  Late: 'Soir',
  'Early shift': 'Quart du matin',
  'Day shift': 'Quart de jour',
  'Late shift': 'Quart du soir',
  'At least 10 hours of rest between two shifts': 'Au moins 10 heures de repos entre deux quarts de travail',
  'No shift longer than 9 hours': 'Aucun quart de travail de plus de 9 heures',
  'Both have the skills for the other’s job.': 'Chacun a les compétences pour le poste de l’autre.',
  'Less than eleven hours between two shifts.': 'Moins de onze heures entre deux quarts de travail.',
  'You work at that time already.': 'Vous travaillez déjà à ce moment-là.',

  // the inbox
  Approve: 'Approuver',
  Deny: 'Refuser',
  Comment: 'Commenter',
  Cancel: 'Annuler',
  Confirm: 'Confirmer la lecture',
  Archive: 'Archiver',
  'Open in the browser': 'Ouvrir dans le navigateur',
  'Name, address and phone': 'Nom, adresse et téléphone',
  Street: 'Rue',
  Apartment: 'Appartement',
  City: 'Ville',
  'ZIP code': 'Code postal',
  State: 'État',
  'Purchase: safety shoes': 'Achat : chaussures de sécurité',
  'Safety shoes, size 38': 'Chaussures de sécurité, pointure 38',
  Purchase: 'Achat',
  For: 'Pour',
  Price: 'Prix',
  'Cost centre': 'Centre de coûts',
  Reason: 'Motif',
  Supplier: 'Fournisseur',
};
/** Neither codes nor what people have typed. */
const SHOWN = [
  /\.(name|locName|title|label|message|planName|requestStatus|balName|baltypName|balTypeName|quantityCaption)$/,
  /\.(payCode|payCodeDescription|breakType|shiftLabel|violationMessage|branches|cols|rows)$/,
  /(^|\.(requestType|timeCode|alerts|paycodes|allPaycodes|reasonCodes|responses|items))\.description$/,
  /\.((summaries|statuses)\.status|laborMetrics\.type|(messages|exceptions)\.text)$/,
];
/** Some refusals name their day first, in a form that the app reads. */
const DATED = /^(Date: \S+ Message: )?(.*)$/s;

/**
 * Walks through an answer and builds a translated copy, so the data that an area keeps stays
 * English. The path grows by a dot and the key at each object: `Balance too low` in `{ alerts: [{
 * title }] }` is met at `.alerts.title`, fits the first pattern and becomes `Solde insuffisant`.
 */
function inFrench(value: unknown, path = ''): unknown {
  // Items get the path of their list, without an index, so one pattern serves all of them.
  if (Array.isArray(value)) return value.map((one) => inFrench(one, path));
  // The field decides before the dictionary does; otherwise a code or a typed comment that happens
  // to equal a key would be translated.
  if (typeof value === 'string' && SHOWN.some((field) => field.test(path))) {
    // `Date: 2024-07-08 Message: This day has passed.` keeps its start up to `Message: ` and ends
    // in `Ce jour est passé.`; without such a start, `day` is undefined and the whole text is
    // looked up.
    return value.replace(DATED, (_, day: string | undefined, text: string) => (day ?? '') + (FRENCH[text] ?? text));
  }
  // neither a file nor a moment
  if (typeof value !== 'object' || value === null || Object.getPrototypeOf(value) !== Object.prototype) return value;
  // Keys are never translated, since the app reads the fields by them.
  return Object.fromEntries(Object.entries(value).map(([key, one]) => [key, inFrench(one, `${path}.${key}`)]));
}

/**
 * Open routes are handed on as they are, so their answers don't depend on the language.
 */
const translated = (route: Route): Route =>
  route.open
    ? route
    : {
        ...route,
        answer: (request) => {
          // The route gets the request unchanged and works in English; the language matters just
          // for what goes out.
          const answer = route.answer(request);
          // Looks at the start of the header, so `fr` and `fr-CA` count, but `en, fr` doesn't, and
          // a missing header means English.
          return request.headers['accept-language']?.startsWith('fr') ? inFrench(answer) : answer;
        },
      };

/** The products keep their texts in English and answer in the language of who asks. */
export const inLanguageOfUser = (area: Area): Area => ({
  ...area,
  // Wrapped inside the function, so the routes that a reset asks for anew are translated too; an
  // area without routes gives an empty list.
  routes: (world) => (area.routes?.(world) ?? []).map(translated),
});
