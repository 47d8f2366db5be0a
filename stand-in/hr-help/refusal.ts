import { json, Refusal } from '../frame/answer';

/** How the help desk says no: the reason is JSON once more, within the title. */
export const refusal = (status: number, message: string): Refusal =>
  new Refusal(json({ title: JSON.stringify({ message }) }, status));

/** Its proxy speaks otherwise: a plain title. */
export const plainRefusal = (status: number, title: string): Refusal => new Refusal(json({ title }, status));
