import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { pageRoutes } from '../core/pages/app-area';
import { ActionItemEffects } from './action-items/action-item.effects';
import { CHECK_IN_MEETING_PAGES } from './talent.pages';

export const CHECK_IN_MEETING_ROUTES: Routes = [
  {
    path: '',
    providers: [provideEffects(ActionItemEffects)],
    children: pageRoutes(CHECK_IN_MEETING_PAGES, {
      CheckinsHubPage: () => import('./check-ins/checkins-hub.page').then((module) => module.CheckinsHubPage),
      CheckinsNoAccessPage: () =>
        import('./check-ins/checkins-no-access.page').then((module) => module.CheckinsNoAccessPage),
      MyMeetingsWithPersonPage: () =>
        import('./check-ins/my-meetings-with-person.page').then((module) => module.MyMeetingsWithPersonPage),
      MeetingPersonSearchPage: () =>
        import('./check-ins/meeting-person-search.page').then((module) => module.MeetingPersonSearchPage),
      MyActionItemsPage: () => import('./action-items/my-action-items.page').then((module) => module.MyActionItemsPage),
      CompletedActionItemsPage: () =>
        import('./action-items/completed-action-items.page').then((module) => module.CompletedActionItemsPage),
      MyActionItemsWithPersonPage: () =>
        import('./action-items/my-action-items-with-person.page').then((module) => module.MyActionItemsWithPersonPage),
    }),
  },
];
