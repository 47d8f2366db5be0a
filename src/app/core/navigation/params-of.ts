import { NavigationEvent } from './navigation.model';

type Readers = Readonly<Record<string, (text: string) => unknown>>;

/**
 * The route parameters of a visit, each as what it is. An address holds only texts, and an id that is a number in the
 * store is never found by its text: `navigatedToPage(PAGE), map(paramsOf({ companyId: String, sequence: Number }))`.
 */
export const paramsOf =
  <R extends Readers>(readers: R) =>
  ({ params }: Pick<NavigationEvent, 'params'>): { readonly [K in keyof R]: ReturnType<R[K]> } =>
    Object.fromEntries(Object.entries(readers).map(([name, read]) => [name, read(String(params[name] ?? ''))])) as {
      [K in keyof R]: ReturnType<R[K]>;
    };
