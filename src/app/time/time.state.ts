import { createFeatureSelector, createSelector } from '@ngrx/store';

export const TIME_FEATURE = 'time';

/** One slice for each time product, which comes with the pages that show it. */
export const selectTimeState =
  createFeatureSelector<Readonly<Record<'tavro' | 'selmo' | 'wfm' | 'shared', unknown>>>(TIME_FEATURE);

/** A product's slice; its initial state stands in until it is there. */
export const selectTimeSlice = <S>(product: 'tavro' | 'selmo' | 'wfm' | 'shared', initial: S) =>
  createSelector(selectTimeState, (time) => (time?.[product] as S | undefined) ?? initial);
