import { EnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../core/app-state';
import { JobChangeEffects } from '../job-change/job-change.effects';
import { PEOPLE_FEATURE } from '../people.state';
import { JobHistoryEffects } from './history/job-history.effects';
import { jobHistoryReducer } from './history/job-history.state';
import { JobFormServicesEffects } from './job-data/job-data.effects';
import { employmentReducers } from './job-data/employment.state';

/** Jobs, pay, their history and their changes: for the routes of all pages that show them. */
export const provideEmployment = (): EnvironmentProviders[] => [
  provideSlices(PEOPLE_FEATURE, { ...employmentReducers, jobHistory: jobHistoryReducer }),
  provideEffects(...JobFormServicesEffects, JobHistoryEffects, JobChangeEffects),
];
