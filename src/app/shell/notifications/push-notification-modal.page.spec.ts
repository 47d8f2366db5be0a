import { CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TranslocoPipe, TranslocoTestingModule } from '@jsverse/transloco';
import { Store, provideState, provideStore } from '@ngrx/store';
import { Subject } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { ModalController } from '../../core/overlays/modal-controller';
import { NotificationPermissionEnabledPollService } from '../../core/push/notification-permission-enabled-poll.service';
import { HardNotificationPermissionAskSeen } from '../../core/push/push.actions';
import { pushFeature, selectGetHasSeenInboxNotificationSoftPermissionAsk } from '../../core/push/push.state';
import { EnablePushNotificationsComponent } from './enable-push-notifications.component';
import { PushNotificationModal } from './push-notification-modal.component';

test('the question is asked once, follows the system’s, and goes when notifications are allowed', async () => {
  const allowed = new Subject<void>();
  const [dismiss, stop] = [vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    imports: [TranslocoTestingModule.forRoot({ langs: { en: {} }, preloadLangs: true })],
    providers: [
      provideStore(),
      provideState(pushFeature),
      { provide: ModalController, useValue: { dismiss } },
      { provide: NotificationPermissionEnabledPollService, useValue: { start: () => allowed, stop } },
    ],
  });
  // without the frame, which asks for half the app
  const imports = [EnablePushNotificationsComponent, TranslocoPipe];
  TestBed.overrideComponent(PushNotificationModal, { set: { imports, schemas: [CUSTOM_ELEMENTS_SCHEMA] } });
  const store = TestBed.inject(Store);
  const fixture = TestBed.createComponent(PushNotificationModal);
  await fixture.whenStable();
  expect(store.selectSignal(selectGetHasSeenInboxNotificationSoftPermissionAsk)()).toBe(true);

  const has = (name: string) => !!(fixture.nativeElement as HTMLElement).querySelector(`[data-automation=${name}]`);
  expect([has('enable-notifications'), has('go-to-settings')]).toEqual([true, false]);
  store.dispatch(HardNotificationPermissionAskSeen());
  await fixture.whenStable();
  expect([has('enable-notifications'), has('go-to-settings')]).toEqual([false, true]);

  allowed.next();
  expect(dismiss).toHaveBeenCalledOnce();
  fixture.destroy();
  expect(stop).toHaveBeenCalledOnce();
});
