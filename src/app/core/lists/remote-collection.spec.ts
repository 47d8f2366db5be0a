import { describe, expect, it } from 'vitest';
import { isOfToday } from './kept-day';
import { RemoteCollection, RemoteCollectionSteps } from './remote-collection';

interface Statement {
  readonly id: string;
  readonly net?: number;
  readonly details?: string;
}

describe('a remote collection', () => {
  const steps = new RemoteCollectionSteps<Statement>({ selectId: ({ id }) => id });
  const select = steps.selectors((state: RemoteCollection<Statement>) => state);
  const items = (...ids: string[]): Statement[] => ids.map((id) => ({ id }));
  const firstPage = steps.success(steps.start(steps.initial), { items: items('a', 'b'), hasMore: true });

  it('tells not loaded, loading, failed and empty apart', () => {
    const loading = steps.start(steps.initial);
    const failed = steps.fail(loading, { error: undefined });
    const empty = steps.success(steps.start(failed), { items: [] });
    const flags = [steps.initial, loading, failed, empty].map(({ loading, loaded, error }) => [loading, loaded, error]);
    expect(flags).toEqual([
      [false, false, null],
      [true, false, null],
      [false, false, true],
      [false, true, null],
    ]);
  });

  it('adds later pages without doubling, and begins anew with the first', () => {
    const second = steps.success(steps.start(firstPage), { items: items('b', 'c'), page: 2 });
    expect([second.ids, second.hasMore, select.nextPage(second)]).toEqual([['a', 'b', 'c'], false, 3]);
    expect(steps.success(second, { items: items('c') }).ids).toEqual(['c']);
  });

  it('drops a page that would leave a gap after a refresh, and still ends the loading', () => {
    const late = steps.success(steps.start(firstPage), { items: items('x'), page: 3 });
    expect([late.ids, late.loading]).toEqual([['a', 'b'], false]);
  });

  it('keeps what it has when a load fails', () => {
    const failed = steps.fail(steps.start(firstPage), { error: 'down' });
    expect([failed.ids, failed.error, failed.loaded]).toEqual([['a', 'b'], 'down', true]);
    expect([isOfToday(firstPage), isOfToday(failed)]).toEqual([true, false]);
  });

  it('makes a failure of an answer that it can’t take in', () => {
    const nobody = null as unknown as Statement;
    const failed = steps.success(steps.start(firstPage), { items: [nobody] });
    expect([failed.ids, failed.loading, !!failed.error]).toEqual([['a', 'b'], false, true]);
  });

  it('shows nothing of another owner, whichever answer comes last', () => {
    const other = steps.start(firstPage, { owner: 'C2' });
    expect([other.ids, other.loaded]).toEqual([[], false]);
    expect(steps.success(other, { items: items('a') })).toBe(other);
    expect(steps.fail(other, { error: 'down', owner: 'C1' })).toBe(other);
    expect(steps.success(other, { items: items('z'), owner: 'C2' }).ids).toEqual(['z']);
  });

  it('ends the load of a single entry, found, missing or failed', () => {
    const loading = ['a', 'b', 'c'].reduce((state, id) => steps.startEntry(state, id), firstPage);
    const ended = steps.entryFail(
      steps.entrySuccess(steps.entrySuccess(loading, 'a', { id: 'a', details: 'x' }), 'b', null),
      'c',
      'down',
    );
    expect(loading.settled).toEqual({});
    expect(ended.settled).toEqual({ a: null, b: null, c: 'down' });
    expect(select.items(ended)).toEqual([{ id: 'a', details: 'x' }]);
    expect(steps.startEntry(ended, 'c').settled).toEqual({ a: null, b: null });
  });

  it('keeps details over a reload as long as the summaries fit them', () => {
    const summaries = new RemoteCollectionSteps<Statement>({
      selectId: ({ id }) => id,
      keepsDetails: (known, item) => known.net === item.net,
    });
    const detailed = summaries.entrySuccess(summaries.initial, 'a', { id: 'a', net: 1, details: 'x' });
    const reload = (net: number) => ({ items: [{ id: 'a', net }] });
    expect(summaries.success(detailed, reload(1)).entities['a']).toEqual({ id: 'a', net: 1, details: 'x' });
    expect(summaries.success(detailed, reload(2)).entities['a']).toEqual({ id: 'a', net: 2 });
    expect(steps.success(detailed, reload(1)).entities['a']).toEqual({ id: 'a', net: 1 });
  });
});
