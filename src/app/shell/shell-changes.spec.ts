import { inject } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { NEVER, of } from 'rxjs';
import { rootReducers } from '../core/app-state';
import { TenantDataService } from '../auth/tenant/tenant-data.service';
import { Changes } from '../core/changes/changes.service';
import { testChanges } from '../core/changes/changes.fixtures';
import { PXEmployeeService } from '../core/employee-data/people/px-employee.service';
import { MyselfDataService } from '../core/employee-data/myself/myself-data.service';
import { PushNotificationEffects } from '../core/push/push-notification.effects';
import {
  RegistrationTokenReceived,
  SubscribeToChannel,
  SubscribeToNotifications,
  UnsubscribeFromChannel,
  UnsubscribeFromNotifications,
} from '../core/push/push.actions';
import { pushFeature } from '../core/push/push.state';
import { TenantIdToken } from '../core/session/session';
import { provideKeysAsTexts } from '../core/text/text.fixtures';
import { AppLifecycle, DeviceInformation, PushFacility } from '../platform';
import { ResponsiveService } from '../ui-kit/responsive/responsive.service';
import { PasswordService } from './account/password.service';
import { SubmitFeedback } from './app-rating/feedback.actions';
import { FeedbackEffects } from './app-rating/feedback.effects';
import { UserPreferenceEffects } from './settings/user-preference.effects';
import { userPreferenceActions, userPreferenceFeature } from './settings/user-preference.state';

/**
 * Only the notes are filled in; the user leaves no contact details and asks for no reply.
 */
const feedback = { name: '', notes: 'Larger buttons', contactEmail: '', contactMe: false };
const password = { currentPassword: 'old', newPassword: 'new' };
const french = { code: 'FR', isoCultureCode: 'fr-CA', description: 'Français (Canada)' };
/**
 * Shared by switching on and switching off, so those two entries differ in nothing but the action.
 */
const channel = { payload: { channelCode: 'inbox.todo.tasks' } };
/**
 * Common to the four notification entries, which add only their `begin`. The values in the
 * addresses can be traced: token-9 comes from the action in `before`, 100245 from getMyEeid() and
 * device-1 from the device details. They are marked `isSilent`, where language and feedback name
 * an `unanswered` text.
 */
const channels = {
  before: [RegistrationTokenReceived({ payload: { registrationToken: 'token-9' } })],
  sends: '/push/channels',
  loadsAnew: ['/push/channels?registrationToken=token-9&eeid=100245', '/push/devices?deviceUuid=device-1'],
  isSilent: true,
} as const;

testChanges(
  [
    provideKeysAsTexts(),
    provideState('app', rootReducers.app),
    provideState(userPreferenceFeature),
    provideState(pushFeature),
    provideEffects(UserPreferenceEffects, PushNotificationEffects, FeedbackEffects),
    { provide: PXEmployeeService, useValue: { getCompanyForMyself: () => of({ name: 'Northlake' }) } },
    { provide: ResponsiveService, useValue: { current: () => 'sm' } },
    { provide: TenantDataService, useValue: { getCurrentCompanyAccessCode: () => of('NORTHLAKE') } },
    { provide: TenantIdToken, useValue: of('tenant-1') },
    { provide: MyselfDataService, useValue: { getMyEeid: () => of('100245') } },
    { provide: AppLifecycle, useValue: { pause: NEVER, resume: NEVER } },
    { provide: DeviceInformation, useValue: { details: () => Promise.resolve({ uuid: 'device-1' }) } },
    { provide: PushFacility, useValue: { register: () => NEVER, hasPermission: () => Promise.resolve(true) } },
  ],
  {
    'Another language': {
      begin: userPreferenceActions.updateLanguage({ payload: french }),
      sends: '/languages/preference',
      unanswered: 'mobile.settings.languageUnanswered',
      loadsAnew: ['/languages'],
    },
    'Another password': {
      // A function, where the other entries give an action: inject() needs an injection context,
      // which doesn't exist yet when this table is built. The change goes straight to Changes,
      // with no effect in between, and nothing is loaded again after it.
      begin: () => inject(Changes).run('Password', password, inject(PasswordService).changeTo(password)),
      sends: '/password',
      failsOnPage: true,
      loadsAnew: [],
    },
    'Feedback on the app': {
      begin: SubmitFeedback({ payload: { feedback } }),
      sends: '/feedback/submit',
      unanswered: 'mobile.feedback.noAnswer',
      loadsAnew: [],
    },
    'All notifications on': { ...channels, begin: SubscribeToNotifications() },
    'All notifications off': { ...channels, begin: UnsubscribeFromNotifications() },
    'One channel on': { ...channels, begin: SubscribeToChannel(channel) },
    'One channel off': { ...channels, begin: UnsubscribeFromChannel(channel) },
  },
);
