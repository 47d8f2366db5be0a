import { createActionGroup, props } from '@ngrx/store';
import { Company } from '../people/employee.model';

export const companyActions = createActionGroup({
  source: 'Company API',
  events: {
    /** Employee ids, one for each company of the signed-in employee. */
    'Load Companies': props<{ payload: { ids: readonly string[] } }>(),
    'Load Companies Success': props<{ payload: { companies: readonly Company[] } }>(),
    /** The companies that did arrive are of use all the same. */
    'Load Companies Fail': props<{ payload: { error: unknown; companies: readonly Company[] } }>(),
  },
});
