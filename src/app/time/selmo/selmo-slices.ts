import { selectTopicSlice } from '../shared/time.state';

/** One topic's part of the product's state; its initial state stands in until it is there. */
export const selectSelmoSlice = <S>(topic: string, initial: S) => selectTopicSlice('selmo', topic, initial);
