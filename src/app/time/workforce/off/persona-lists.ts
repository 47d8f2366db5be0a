import {
  RemoteCollection,
  RemoteCollectionSteps,
  RemoteCollectionOptions,
} from '../../../core/lists/remote-collection';

/** One list for each persona, so that the pages of one never show rows of another. */
export type ByPersona<T> = Readonly<Record<string, RemoteCollection<T>>>;

interface PageOfPersona<T> {
  readonly personaId: string;
  readonly items: readonly T[];
  readonly page: number;
  readonly pageSize: number;
  readonly owner?: string | null;
}

/** The steps of a paged list that is kept by persona. `owner` names the filter with which it was asked for. */
export class PersonaLists<T> {
  private readonly steps: RemoteCollectionSteps<T>;

  constructor(options: RemoteCollectionOptions<T>) {
    this.steps = new RemoteCollectionSteps(options);
  }

  start(state: ByPersona<T>, personaId: string, owner: string | null = null): ByPersona<T> {
    return { ...state, [personaId]: this.steps.start(this.of(state, personaId), { owner }) };
  }
  success(state: ByPersona<T>, { personaId, items, page, pageSize, owner = null }: PageOfPersona<T>): ByPersona<T> {
    const answer = { items, page, owner, hasMore: items.length === pageSize };
    return { ...state, [personaId]: this.steps.success(this.of(state, personaId), answer) };
  }
  fail(state: ByPersona<T>, personaId: string, error: unknown, owner: string | null = null): ByPersona<T> {
    return { ...state, [personaId]: this.steps.fail(this.of(state, personaId), { error, owner }) };
  }

  /** Nobody's list is empty and still to be loaded. */
  of(state: ByPersona<T>, personaId: string | null): RemoteCollection<T> {
    return (personaId === null ? undefined : state[personaId]) ?? this.steps.initial;
  }
  items(list: RemoteCollection<T>): readonly T[] {
    return this.steps.adapter.getSelectors().selectAll(list);
  }
}
