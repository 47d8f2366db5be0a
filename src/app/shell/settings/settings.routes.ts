import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { pageRoutes } from '../../core/pages/app-area';
import { FeedbackEffects } from '../feedback/feedback.effects';
import { SETTINGS_PAGES } from './settings.pages';

export const SETTINGS_ROUTES: Routes = [
  {
    path: '',
    providers: [provideEffects(FeedbackEffects)],
    children: pageRoutes(SETTINGS_PAGES, {
      SettingsPage: () => import('./settings.page').then((module) => module.SettingsPage),
      TermsAndPrivacyPage: () => import('./terms-and-privacy.page').then((module) => module.TermsAndPrivacyPage),
      ManageShortcutsPage: () => import('./manage-shortcuts.page').then((module) => module.ManageShortcutsPage),
      SupportPage: () => import('./support.page').then((module) => module.SupportPage),
    }),
  },
];
