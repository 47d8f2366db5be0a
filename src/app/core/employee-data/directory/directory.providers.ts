import { EnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { DirectoryPageEffects } from './directory-page.effects';
import { peopleSearchFeature } from './directory.state';

/** For the routes of all pages that search people; several may name it. */
export const provideDirectorySearch = (): EnvironmentProviders[] => [
  provideState(peopleSearchFeature),
  provideEffects(DirectoryPageEffects),
];
