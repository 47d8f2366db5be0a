/*
 * Three events carry one load from request to outcome, tied together by `eeid`. Success with null
 * means that the answer came and holds no pronunciation.
 */
import { createActionGroup, props } from '@ngrx/store';
import { NamePronunciation } from '../../core/employee-data/people/employee.model';

export const NamePronunciationActions = createActionGroup({
  source: 'Name Pronunciation API',
  events: {
    Load: props<{ payload: { readonly eeid: string } }>(),
    'Load Success': props<{ payload: { readonly eeid: string; readonly pronunciation: NamePronunciation | null } }>(),
    'Load Fail': props<{ payload: { readonly eeid: string; readonly error: unknown } }>(),
  },
});
