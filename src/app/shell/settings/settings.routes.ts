/*
 * Turns the settings pages into routes, under a parent that provides the language state and its
 * effects to them all. The parent's path is empty, so it adds no segment to the address.
 */
import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { pageRoutes } from '../../core/pages/app-area';
import { SETTINGS_PAGES } from './settings.pages';
import { UserPreferenceEffects } from './user-preference.effects';
import { userPreferenceFeature } from './user-preference.state';

export const SETTINGS_ROUTES: Routes = [
  {
    path: '',
    providers: [provideState(userPreferenceFeature), provideEffects(UserPreferenceEffects)],
    children: pageRoutes(SETTINGS_PAGES, {
      // Keys are id values, and each page has an import() of its own, which keeps its code in a
      // separate chunk.
      SettingsPage: () => import('./settings.page').then((module) => module.SettingsPage),
      TermsAndPrivacyPage: () => import('./terms-and-privacy.page').then((module) => module.TermsAndPrivacyPage),
      ManageShortcutsPage: () => import('./manage-shortcuts.page').then((module) => module.ManageShortcutsPage),
      SupportPage: () => import('./support.page').then((module) => module.SupportPage),
    }),
  },
];
