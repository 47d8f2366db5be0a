/*
 * Wraps routes so that their answers come out in French for those who ask for it. The answer is
 * made in English first, then copied recursively while the path of keys to each value is tracked.
 * Only strings whose path is listed as shown text are looked up in the table, so codes and typed
 * text keep their form.
 */
import type { GuardedRoute } from '../frame/area';

/**
 * Keys have to match the English texts to the letter, curly apostrophes included. A text without
 * an entry stays English.
 */
const FRENCH: Readonly<Record<string, string>> = {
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
  Approved: 'Approuvé',
  Declined: 'Refusé',
  'Cancellation pending': 'Annulation en attente',
  Canceled: 'Annulé',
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
};
/** Neither codes nor what people have typed. */
const SHOWN =
  /\.(name|locName|planName|payCodeDescription|requestStatus|balName|baltypName|balTypeName|title|message)$|\.(requestType|timeCode|alerts)\.description$|\.messages\.text$/;
/** Some refusals name their day first, in a form that the app reads. */
const DATED = /^(Date: \S+ Message: )?(.*)$/s;

/**
 * List positions add nothing to the path: the text in `{ messages: [{ text }] }` has the path
 * ".messages.text", whatever its place in the list.
 */
function inFrench(value: unknown, path = ''): unknown {
  if (Array.isArray(value)) return value.map((one) => inFrench(one, path));
  if (typeof value === 'string' && SHOWN.test(path)) {
    // Only the part after the day is looked up: "Date: X Message: This day has passed." keeps
    // "Date: X Message: " and ends in "Ce jour est passé."
    return value.replace(DATED, (_, day: string | undefined, text: string) => (day ?? '') + (FRENCH[text] ?? text));
  }
  if (typeof value !== 'object' || value === null) return value;
  // Builds new objects, so the data that a route still holds keeps its English texts.
  return Object.fromEntries(Object.entries(value).map(([key, one]) => [key, inFrench(one, `${path}.${key}`)]));
}

/** The products keep their texts in English and answer in the language of who asks. Their answers are plain data. */
export const inLanguageOfUser = (routes: readonly GuardedRoute[]): readonly GuardedRoute[] =>
  routes.map((route) => ({
    ...route,
    // The answer is translated as it is returned, without waiting: a promise would be taken for an
    // object without entries. The header has to begin with "fr", as "fr-CA" does; French as a
    // second choice doesn't count.
    answer: (request) => {
      const answer = route.answer(request);
      return request.headers['accept-language']?.startsWith('fr') ? inFrench(answer) : answer;
    },
  }));
