import { ListAnswer } from './development.model';

// what a proxy answers in place of the server must pass neither for "there is nothing" nor for a record

export function listIn<T>(answer: unknown): ListAnswer<T> {
  const list = answer as ListAnswer<T> | null;
  if (!Array.isArray(list?.items)) throw new Error('The answer holds no list.');
  return list;
}

export function recordIn<T extends { readonly id: number }>(answer: unknown): T {
  const record = answer as T | null;
  if (record?.id === undefined) throw new Error('The answer holds no record.');
  return record;
}
