import { Observable, distinctUntilChanged, filter, map, takeWhile } from 'rxjs';
import { ListPage, RemoteCollection, RemoteCollectionSteps } from '../../core/lists/remote-collection';
import { RemoteValue, notLoaded } from '../../core/lists/remote-value';
import { RemoteValues, failValueOf, startBeside, takeValueOf } from '../../core/lists/remote-values';

/** Records that a server lists for many people, and single ones with all that is known of them. */
export interface ListedRecords<T> {
  /** By whose they are. */
  readonly lists: Readonly<Record<string, RemoteCollection<T>>>;
  /** By whose they are and which: the same goal is another one for each who has it. */
  readonly details: RemoteValues<T>;
}

/** The pages that a list still lacks: each that arrives asks for the next one. A whole list that has failed begins anew. */
export const pagesToCome = (list$: Observable<RemoteCollection<unknown>>): Observable<number> =>
  list$.pipe(
    distinctUntilChanged((before, after) => before.page === after.page),
    // back to no page at all: the user has signed out
    takeWhile(({ page }, changes) => page > 0 || changes === 0),
    filter(({ page, hasMore, error }) => hasMore || page === 0 || !!error),
    map(({ page, hasMore }) => (hasMore ? page + 1 : 1)),
  );

const detailKey = (key: string, id: string): string => `${key} ${id}`;

export class ListedRecordSteps<T> {
  readonly initial: ListedRecords<T> = { lists: {}, details: {} };
  private readonly steps: RemoteCollectionSteps<T>;
  private readonly selectAll: (list: RemoteCollection<T>) => T[];

  constructor(private readonly selectId: (record: T) => string) {
    this.steps = new RemoteCollectionSteps({ selectId, keepsDetails: () => true });
    this.selectAll = this.steps.adapter.getSelectors().selectAll;
  }

  startList({ lists, details }: ListedRecords<T>, key: string): ListedRecords<T> {
    return { details, lists: { ...lists, [key]: this.steps.start(this.list(lists, key)) } };
  }
  /** Where only the newest request runs: the one that it cuts off, for another person, ends as well. */
  startOnlyList({ lists, details }: ListedRecords<T>, key: string): ListedRecords<T> {
    const ended = Object.entries(lists).map(([other, list]) => [
      other,
      list.loading ? { ...list, loading: false } : list,
    ]);
    return this.startList({ details, lists: Object.fromEntries(ended) as ListedRecords<T>['lists'] }, key);
  }
  takeList({ lists, details }: ListedRecords<T>, key: string, page: ListPage<T>): ListedRecords<T> {
    return { details, lists: { ...lists, [key]: this.steps.success(this.list(lists, key), page) } };
  }
  failList({ lists, details }: ListedRecords<T>, key: string, error: unknown): ListedRecords<T> {
    return { details, lists: { ...lists, [key]: this.steps.fail(this.list(lists, key), { error }) } };
  }

  startDetail(state: ListedRecords<T>, key: string, id: string): ListedRecords<T> {
    return { ...state, details: startBeside(state.details, detailKey(key, id)) };
  }
  /** The lists show it as it is now. What was asked for has come, whatever id the answer has. */
  takeDetail({ lists, details }: ListedRecords<T>, key: string, record: T, asked?: string): ListedRecords<T> {
    const id = this.selectId(record);
    const list = lists[key];
    return {
      details: takeValueOf(details, detailKey(key, asked ?? id), record),
      lists: list?.entities[id] ? { ...lists, [key]: this.steps.adapter.setOne(record, list) } : lists,
    };
  }
  failDetail(state: ListedRecords<T>, key: string, id: string, error: unknown): ListedRecords<T> {
    return { ...state, details: failValueOf(state.details, detailKey(key, id), error) };
  }

  listOf = ({ lists }: ListedRecords<T>, key: string | null): RemoteCollection<T> => this.list(lists, key ?? '');
  itemsOf = (state: ListedRecords<T>, key: string | null): readonly T[] => this.selectAll(this.listOf(state, key));
  /** What a list tells of it stands in until it has come by itself. */
  detailOf = ({ lists, details }: ListedRecords<T>, key: string | null, id: string): RemoteValue<T> => {
    if (key === null) return notLoaded;
    const detail = details[detailKey(key, id)] ?? notLoaded;
    return detail.value ? detail : { ...detail, value: lists[key]?.entities[id] ?? null };
  };

  private list(lists: ListedRecords<T>['lists'], key: string): RemoteCollection<T> {
    return lists[key] ?? this.steps.initial;
  }
}
