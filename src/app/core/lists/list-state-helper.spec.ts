import { Subject, of, throwError } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { CodeDescriptionListStateHelper, ListStateHelper, PageResult } from './list-state-helper';
import { PagedOptions } from './paged-options';

const page = (number: number): PageResult<string> => ({
  data: [`${number}a`, `${number}b`],
  nextPage: number + 1,
  hasMore: number < 3,
});
const shown = (list: ListStateHelper<string>) => {
  let values: unknown[] = [];
  list.items().subscribe((items) => (values = items.map(({ value }) => value)));
  return () => values;
};

test('pages follow one another, a failed one is asked for again, and a refresh forgets the one on its way', () => {
  const answers: Subject<PageResult<string>>[] = [];
  const load = vi.fn((_page: number) => {
    answers.push(new Subject());
    return answers.at(-1)!;
  });
  const list = new ListStateHelper<string>();
  const items = shown(list);
  list.setLoadMoreFn(load);
  list.loadMore();
  list.loadMore();
  expect(load).toHaveBeenCalledOnce();
  answers[0].next(page(1));
  list.loadMore();
  answers[1].error('lost');
  list.loadMore();
  answers[2].next(page(2));
  expect(load.mock.calls).toEqual([[1], [2], [2]]);
  expect(items()).toEqual(['1a', '1b', '2a', '2b']);

  list.loadMore();
  list.refreshData();
  answers[3].next(page(3));
  answers[4].next(page(1));
  expect(load).toHaveBeenLastCalledWith(1);
  expect(items()).toEqual(['1a', '1b']);
});

test('a list that is opened again while its first page comes holds each entry once', () => {
  const list = new ListStateHelper<string>();
  const answer = new Subject<PageResult<string>>();
  list.setLoadMoreFn(() => answer);
  const open = () => {
    let shown: unknown[] = [];
    list.refreshData();
    const reader = list.items().subscribe((items) => (shown = items.map(({ value }) => value)));
    answer.next({ data: ['a', 'b'], nextPage: 2, hasMore: true });
    reader.unsubscribe();
    return shown;
  };
  expect([open(), open()]).toEqual([
    ['a', 'b'],
    ['a', 'b'],
  ]);
});

test('a code table reads "code - description", whatever of the two is there', () => {
  const labels = (displayCodeInLabel: boolean) => {
    const list = new CodeDescriptionListStateHelper({ displayCodeInLabel });
    list.setItems(of([{ code: 'A', description: 'Apple' }, { code: 'B' }, { description: 'Cherry' }]));
    let texts: unknown[] = [];
    list.items().subscribe((items) => (texts = items.map(({ label }) => label.value)));
    return texts;
  };
  expect(labels(true)).toEqual(['A - Apple', 'B', 'Cherry']);
  expect(labels(false)).toEqual(['Apple', 'B', 'Cherry']);
});

test('an error is there for whoever looks later', () => {
  const list = new ListStateHelper<string>();
  list.setLoadMoreFn(() => throwError(() => 'down'));
  list.loadMore();
  const seen = vi.fn();
  list.error().subscribe(seen);
  list.loading().subscribe(seen);
  expect(seen.mock.calls).toEqual([['down'], [false]]);
});

const offer = (load: ConstructorParameters<typeof PagedOptions<string>>[1]) =>
  new PagedOptions<string>((value) => ({ value, label: { value } }), load);

test('whoever opens a list again is offered nothing of the former one while it loads', () => {
  const answer = new Subject<PageResult<string>>();
  const list = offer(() => answer);
  shown(list);
  answer.next(page(1));
  const items = shown(list);
  expect(items()).toEqual([]);
  answer.next(page(2));
  expect(items()).toEqual(['2a', '2b']);
});

test('whoever opens a list again finds all of it, not what was searched for before', () => {
  const load = vi.fn((_page: number, _search: string | null) => of(page(1)));
  const list = offer(load);
  list.items().subscribe();
  list.searchFor('a');
  list.items().subscribe();
  expect(load.mock.calls).toEqual([
    [1, null],
    [1, 'a'],
    [1, null],
  ]);
});
