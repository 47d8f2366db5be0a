import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { pageRoutes } from '../../core/pages/app-area';
import { ActionItemEffects } from '../action-items/action-item.effects';
import { CHECK_IN_MEETING_PAGES } from './check-ins.pages';

export const CHECK_IN_MEETING_ROUTES: Routes = [
  {
    path: '',
    providers: [provideEffects(ActionItemEffects)],
    children: pageRoutes(CHECK_IN_MEETING_PAGES, {
      CheckinsHubPage: () => import('./checkins-hub.page').then((module) => module.CheckinsHubPage),
      CheckinsNoAccessPage: () => import('./checkins-no-access.page').then((module) => module.CheckinsNoAccessPage),
      MyMeetingsWithPersonPage: () =>
        import('./my-meetings-with-person.page').then((module) => module.MyMeetingsWithPersonPage),
      MeetingPersonSearchPage: () =>
        import('./meeting-person-search.page').then((module) => module.MeetingPersonSearchPage),
      MyActionItemsPage: () =>
        import('../action-items/my-action-items.page').then((module) => module.MyActionItemsPage),
      CompletedActionItemsPage: () =>
        import('../action-items/completed-action-items.page').then((module) => module.CompletedActionItemsPage),
      MyActionItemsWithPersonPage: () =>
        import('../action-items/my-action-items-with-person.page').then((module) => module.MyActionItemsWithPersonPage),
    }),
  },
];
