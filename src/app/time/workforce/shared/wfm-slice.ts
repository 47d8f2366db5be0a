import { createSelector } from '@ngrx/store';
import { selectTopicSlice } from '../../shared/time.state';

/**
 * Which of the workforce product's three parts a company or a persona is chosen for, by the names that the server gives
 * them: "ta" is time and attendance (clock and timesheets), "toa" is time off, "sched" are the schedules.
 */
export type SourceProduct = 'ta' | 'toa' | 'sched';
export const SOURCE_PRODUCTS: readonly SourceProduct[] = ['ta', 'toa', 'sched'];

/** A part of the workforce product's slice; its initial state stands in until it is there. */
export const selectWfmSlice = <S>(topic: string, initial: S) => selectTopicSlice('wfm', topic, initial);

/** A part of the product's time off. */
export const selectToaSlice = <S>(name: string, initial: S) => {
  const selectToa = selectWfmSlice<Readonly<Record<string, unknown>>>('toa', {});
  return createSelector(selectToa, (toa) => (toa[name] as S | undefined) ?? initial);
};
