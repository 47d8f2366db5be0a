/*
 * Makes up employees at random for the sample list. Each field is drawn by itself from a fixed
 * list, so names, job titles and faces can repeat, and nothing in an employee identifies it.
 */
import { PORTRAIT_COUNT, portrait } from '../../portraits';

export interface FakeEmployee {
  readonly firstName: string;
  readonly lastName: string;
  readonly jobTitle: string;
  readonly avatarUrl: string;
  /**
   * Null for about half of the employees.
   */
  readonly randomFact: string | null;
}

/**
 * Splits at a comma followed by a space, so an entry may contain spaces: 'Lopez Vega' stays whole.
 */
const words = (text: string): readonly string[] => text.split(', ');

const FIRST_NAMES = words(
  'Ada, Bruno, Chiara, Daoud, Elif, Finn, Grace, Hugo, Ines, Jonas, Kaya, Liam, Mira, Noor, Oskar, Pia, Quinn',
);
const LAST_NAMES = words(
  'Abbott, Bergstrom, Castillo, de Vries, Engel, Farah, Grant, Hoang, Ito, Jansen, Kaur, Lopez Vega, Moreau, Novak, Okoye, Park, van Dijk',
);
const JOB_TITLES = words(
  'Software Engineer, Senior Software Engineer, Product Owner, Scrum Master, Quality Engineer, UX Designer, Architect, Engineering Manager, Technical Writer',
);
const FACTS = [
  'Has run three marathons',
  'Keeps bees on the roof',
  'Speaks four languages',
  'Once met a bear on the way to work',
  'Bakes bread every Sunday',
  'Plays the cello',
  'Collects maps of cities that no longer exist',
  'Has never drunk coffee',
  'Grew up on a lighthouse island',
  'Repairs old radios',
];

/**
 * Math.random stays below 1, so the index never reaches the length: with the ten facts, 0.97 gives
 * 9, the last one. An empty list would give undefined, despite the return type.
 */
const pick = <T>(list: readonly T[]): T => list[Math.floor(Math.random() * list.length)];

const generateEmployee = (): FakeEmployee => ({
  firstName: pick(FIRST_NAMES),
  lastName: pick(LAST_NAMES),
  jobTitle: pick(JOB_TITLES),
  avatarUrl: portrait(Math.floor(Math.random() * PORTRAIT_COUNT)),
  randomFact: Math.random() < 0.5 ? pick(FACTS) : null,
});

export const generateEmployees = (count: number): readonly FakeEmployee[] =>
  Array.from({ length: count }, generateEmployee);
