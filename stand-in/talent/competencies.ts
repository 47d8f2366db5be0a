/*
 * Offers a fixed list of competencies, shared by all employees, and a lookup by id that fails with
 * 404.
 */
import { problem } from '../frame/answer';

/**
 * Ids follow from the position, 71 for the first up to 74 for the last. Add new entries at the
 * end, or the later ids shift and notes that refer to them point elsewhere.
 */
const all = [
  {
    title: 'Looks ahead',
    description: `<p>Sees what the next days bring, and acts before it becomes urgent.</p>
<p>At the first level somebody plans their own day. At the second they plan for the people beside them: material, room and
time are there when the shift begins. At the third others ask them before they plan.</p>
<p>What to look at: how often a line waits, how often a truck is booked twice, and who is called on a Sunday.</p>`,
  },
  { title: 'Says what has to be said', description: '<p>Also when it is unpleasant, and to the person concerned.</p>' },
  { title: 'Works with numbers', description: null },
  { title: 'Teaches others', description: '<p>New people find their feet in half the time.</p>' },
];

/** Each is the same for everybody; only what is written on it belongs to a person. */
export const competencies = all.map((competency, at) => ({ id: 71 + at, ...competency }));

/**
 * Accepts the id as route text or number: '72' finds the second entry. A missing or non-numeric id
 * becomes NaN, which equals nothing and so ends in the 404.
 */
export function competencyWith(id: string | number | undefined) {
  const found = competencies.find((competency) => competency.id === Number(id));
  if (!found) throw problem(404, 'No such competency');
  return found;
}
