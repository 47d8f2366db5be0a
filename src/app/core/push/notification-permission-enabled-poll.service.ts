import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, Subject, exhaustMap, filter, interval, merge, take, takeUntil } from 'rxjs';
import { AppLifecycle, DeviceInformation } from '../../platform';
import { PushNotificationService } from './push-notification.service';
import { NotificationPermissionEnabledChanged } from './push.actions';

const INTERVAL = 1_000;

/** iOS doesn't tell when the user has given the permission: as long as a page waits for it, the app asks each second. */
@Injectable({ providedIn: 'root' })
export class NotificationPermissionEnabledPollService {
  private readonly store = inject(Store);
  private readonly push = inject(PushNotificationService);
  private readonly lifecycle = inject(AppLifecycle);
  private readonly device = inject(DeviceInformation);

  /** How many pages wait. */
  private pollObserverCount = 0;
  private isPolling = false;
  private appIsPaused = false;
  private readonly pollStopped$ = new Subject<void>();
  private readonly notificationPermissionEnabled$ = new Subject<void>();

  /** Emits when the permission is seen granted. */
  start(): Observable<void> {
    this.pollObserverCount++;
    void this.handleIOSNotificationPermission();
    return this.notificationPermissionEnabled$.asObservable();
  }

  stop(): void {
    if (this.pollObserverCount === 0) return;
    this.pollObserverCount--;
    if (this.pollObserverCount === 0) this.stopPollingForNotificationPermissionChanges();
  }

  stopPollingForNotificationPermissionChanges(): void {
    this.pollObserverCount = 0;
    this.isPolling = false;
    this.pollStopped$.next();
  }

  private async handleIOSNotificationPermission(): Promise<void> {
    const { platform } = await this.device.details();
    // whoever asked may be gone by now
    if (platform !== 'ios' || this.isPolling || this.pollObserverCount === 0) return;
    this.lifecycle.pause.pipe(takeUntil(this.pollStopped$)).subscribe(() => (this.appIsPaused = true));
    this.lifecycle.resume.pipe(takeUntil(this.pollStopped$)).subscribe(() => (this.appIsPaused = false));
    this.pollForNotificationPermissionChanges();
  }

  private pollForNotificationPermissionChanges(): void {
    this.isPolling = true;
    interval(INTERVAL)
      .pipe(
        filter(() => !this.appIsPaused),
        // exhaustMap: one question at a time
        exhaustMap(() => this.push.hasPermission()),
        filter(Boolean),
        take(1),
        takeUntil(merge(this.pollStopped$, this.notificationPermissionEnabled$)),
      )
      .subscribe(() => {
        const payload = { hasNotificationPermissionEnabled: true };
        this.store.dispatch(NotificationPermissionEnabledChanged({ payload }));
        this.notificationPermissionEnabled$.next();
        this.stopPollingForNotificationPermissionChanges();
      });
  }
}
