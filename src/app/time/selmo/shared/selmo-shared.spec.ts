/*
 * Tests the reducer for transaction types through a made-up loaded action, and the lookup of
 * localized names by path.
 */
import { createAction, props } from '@ngrx/store';
import { expect, test } from 'vitest';
import { SelmoActions } from '../context/selmo-context.state';
import { SelmoNamed } from '../foundation/selmo-records';
import { SelmoTransactionTypesReducer } from './selmo-named-reducers';
import { localizationName } from './selmo-texts';

test('types of clocks are kept by name until the user leaves', () => {
  const loaded = createAction('loaded', props<{ payload: { readonly transactionTypes: readonly SelmoNamed[] } }>());
  const reduce = SelmoTransactionTypesReducer(loaded);
  const bring = (...transactionTypes: SelmoNamed[]) => loaded({ payload: { transactionTypes } });
  const first = reduce(undefined, bring({ name: 'ON', locName: 'On' }, { name: 'OFF', locName: 'Off' }));
  // The second load brings only "ON", under another label. "OFF" has to stay, the order of ids
  // too, which shows that loads are merged and don't replace each other.
  const renamed = reduce(first, bring({ name: 'ON', locName: 'Clock on' }));
  expect(renamed).toMatchObject({ ids: ['ON', 'OFF'], transactionTypesLoaded: true });
  expect(renamed.entities['ON']?.locName).toBe('Clock on');
  expect(reduce(renamed, SelmoActions.clearAllData())).toMatchObject({ ids: [], transactionTypesLoaded: false });
});

// The rows cover a path of one step, a nested path, a null at the end of the path and a null
// record; the last two have to give empty text instead of throwing.
test.each([
  [{ type: { locName: 'Vacation' } }, 'type', 'Vacation'],
  [{ day: { type: { locName: 'Sick' } } }, 'day.type', 'Sick'],
  [{ type: null }, 'type', ''],
  [null, 'type.reason', ''],
])('%o is called at %s: %s', (record, path, expected) => {
  expect(localizationName(record, path)).toBe(expected);
});
