import { describe, expect, it } from 'vitest';
import { CursorCollection, CursorCollectionSteps } from './cursor-collection';

interface Item {
  readonly id: string;
}
const steps = new CursorCollectionSteps<Item>({ selectId: ({ id }) => id });
const page = (ids: string, after: string | null, nextCursor: string | null, owner: string | null = null) => ({
  items: [...ids].map((id) => ({ id })),
  ...{ after, nextCursor, owner },
});
const shown = ({ ids, cursor, hasMore, loading }: CursorCollection<Item>) => [ids.join(''), cursor, hasMore, loading];

describe('a list that is paged by cursor', () => {
  const first = steps.success(steps.start(steps.initial), page('ab', null, 'c1'));

  it('grows by the page that its cursor asked for, until an answer names none', () => {
    expect(shown(first)).toEqual(['ab', 'c1', true, false]);
    expect(shown(steps.success(steps.start(first), page('cd', 'c1', null)))).toEqual(['abcd', null, false, false]);
  });

  it('takes no page that was asked for before the list was loaded anew', () => {
    const anew = steps.success(steps.start(first), page('xy', null, 'c9'));
    expect(shown(steps.success(anew, page('cd', 'c1', 'c2')))).toEqual(['xy', 'c9', true, false]);
  });

  it('starts empty for another owner, and drops what was meant for the one before', () => {
    const others = steps.start(first, 'B');
    expect(shown(others)).toEqual(['', null, false, true]);
    expect(steps.success(others, page('cd', 'c1', null))).toBe(others);
    expect(steps.fail(others, 'late')).toMatchObject({ loading: true, error: null });
  });
});
