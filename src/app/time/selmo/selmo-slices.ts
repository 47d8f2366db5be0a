import { createSelector } from '@ngrx/store';
import { selectTimeSlice } from '../shared/time.state';

type Slices = Readonly<Record<string, unknown>>;

export const selectSelmoState = selectTimeSlice<Slices>('selmo', {});

/** One topic's part of the product's state; its initial state stands in until it is there. */
export const selectSelmoSlice = <S>(name: string, initial: S) =>
  createSelector(selectSelmoState, (selmo) => (selmo[name] as S | undefined) ?? initial);
