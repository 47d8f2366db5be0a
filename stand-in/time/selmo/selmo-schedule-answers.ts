/*
 * Shared helpers for the schedule routes: the two forms of answer to a change, conversions between
 * days and milliseconds, and a wrapper for posted swaps. The wrapper checks the user and the body
 * before it calls take.
 */
import { problem } from '../../frame/answer';
import { onGateway } from '../../frame/area';
import { type Shape, wrongWith } from '../../frame/shape';
import { ownAtSelmo } from './selmo';
import { everybodyAtSelmo, type SelmoPerson } from './selmo-people';

export const DAY = 86_400_000;
export const refuse = (text: string) => ({ messages: [{ error: true, text }] });
export const accepted = { messages: [] };
export const WALL_TIME = (value: unknown) => /^\d{4}-\d\d-\d\dT\d\d:\d\d:00$/.test(String(value));
/**
 * Reads the wall time as if it were UTC, so toDate gives back the same calendar day.
 */
export const toMillis = (wallTime: string): number => Date.parse(`${wallTime}.000Z`);
export const toDate = (millis: number): string => new Date(millis).toISOString().slice(0, 10);

export const namesOf = ({ id: empId, name: empName, fullname: fullName }: SelmoPerson) => ({
  empId,
  empName,
  fullName,
});
export const findPerson = (name: string | null): SelmoPerson => {
  const person = everybodyAtSelmo.find((one) => one.name === name);
  if (!person) throw problem(404, 'Nobody has this name');
  return person;
};
export const postShiftSwap = (path: string, shape: Shape, take: (body: never) => object) =>
  onGateway(`POST /api/v1/selmo/shift-swap/${path}`, (request) => {
    ownAtSelmo(request);
    const wrong = wrongWith(request.body, shape);
    if (wrong) throw problem(400, 'Not a change of a schedule', { detail: wrong });
    // The shape is all that backs this cast, so it has to cover each field that take relies on.
    return take(request.body as never);
  });
