import { createFeatureSelector, createSelector } from '@ngrx/store';

export const TIME_FEATURE = 'time';
type TimeProductSlice = 'core' | 'tavro' | 'selmo' | 'wfm' | 'shared';

/** One slice for each time product, which comes with the pages that show it. */
export const selectTimeState = createFeatureSelector<Readonly<Record<TimeProductSlice, unknown>>>(TIME_FEATURE);

/** A product's slice; its initial state stands in until it is there. */
export const selectTimeSlice = <S>(product: TimeProductSlice, initial: S) =>
  createSelector(selectTimeState, (time) => (time?.[product] as S | undefined) ?? initial);

/** One topic's part of a product's state: it comes with the pages that show it. */
export const selectTopicSlice = <S>(product: TimeProductSlice, topic: string, initial: S) =>
  createSelector(
    selectTimeSlice<Readonly<Record<string, unknown>>>(product, {}),
    (topics) => (topics[topic] as S | undefined) ?? initial,
  );
