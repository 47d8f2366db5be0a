import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, Subscription, defer, filter } from 'rxjs';
import { PushEvent, PushFacility } from '../../platform';
import { gatewayPath } from '../http/gateway-address';
import { GatewayRequest } from '../http/gateway-request';
import { LoggerService } from '../logging/logger.service';
import { runningInQuillon } from '../session/session';
import { HostPush } from './host-push';
import {
  PushFacilityFailed,
  PushNotificationTapped,
  RegistrationTokenReceived,
  UpdateDeviceRegistrationToken,
} from './push.actions';
import { PushChannelConfiguration, RegisteredDevice } from './push.model';
import { selectGetPushNotificationError, selectGetPushRegistrationToken } from './push.state';

const DEVICES = gatewayPath`api/v1/push/devices`;
const CHANNELS = gatewayPath`api/v1/push/channels`;
/** A device that is registered twice is the same as one. */
const REPEATS = { repeatWhenRefused: true } as const;

/** Between the device's notifications, the store and the gateway. */
@Injectable({ providedIn: 'root' })
export class PushNotificationService {
  private readonly gateway = inject(GatewayRequest);
  private readonly facility: PushFacility = inject(runningInQuillon) ? inject(HostPush) : inject(PushFacility);
  private readonly store = inject(Store);
  private readonly logger = inject(LoggerService);
  private readonly token = this.store.selectSignal(selectGetPushRegistrationToken);
  private readonly error = this.store.selectSignal(selectGetPushNotificationError);
  private registration?: Subscription;

  /** On iOS the first call makes the system ask for the permission. Later ones change nothing while it works. */
  init(): void {
    this.registration ??= this.facility.register().subscribe({
      next: (event) => this.take(event),
      // the user has refused it, and may allow it later
      complete: () => (this.registration = undefined),
      error: (error: unknown) => {
        this.registration = undefined;
        this.logger.warn('PushNotificationService init(): the device could not be registered.', { error });
        this.store.dispatch(PushFacilityFailed({ payload: error }));
      },
    });
  }

  /** The device gets no notifications until `init()` is called again. */
  unregister(): void {
    this.registration?.unsubscribe();
    this.registration = undefined;
    this.facility
      .unregister()
      .catch((error: unknown) => this.logger.warn('PushNotificationService unregister() failed.', { error }));
  }

  /** Says nothing where nobody knows. */
  hasPermission(): Observable<boolean> {
    return defer(() => this.facility.hasPermission()).pipe(filter((isGranted) => isGranted !== null));
  }

  getRegisteredDevice(deviceUuid: string): Observable<RegisteredDevice> {
    return this.gateway.get(DEVICES, {
      params: { deviceUuid },
      caller: 'PushNotificationService.getRegisteredDevice',
    });
  }

  registerDevice(
    tenantId: string,
    eeid: string,
    registrationToken: string,
    deviceUuid: string,
    languageTag: string,
  ): Observable<unknown> {
    const device = { tenantId, eeid, registrationToken, deviceUuid, languageTag };
    return this.gateway.post(DEVICES, device, { ...REPEATS, caller: 'PushNotificationService.registerDevice' });
  }

  updateDeviceRegistrationToken(
    tenantId: string,
    eeid: string,
    oldRegistrationToken: string,
    registrationToken: string,
    deviceUuid: string,
    languageTag: string,
  ): Observable<unknown> {
    const device = { tenantId, eeid, oldRegistrationToken, registrationToken, deviceUuid, languageTag };
    const caller = 'PushNotificationService.updateDeviceRegistrationToken';
    return this.gateway.put(DEVICES, device, { ...REPEATS, caller });
  }

  getSubscribedChannels(registrationToken: string, eeid: string): Observable<PushChannelConfiguration[]> {
    return this.gateway.get(CHANNELS, {
      params: { registrationToken, eeid },
      caller: 'PushNotificationService.getSubscribedChannels',
    });
  }

  subscribeToNotifications(registrationToken: string, eeid: string): Observable<unknown> {
    return this.subscribe('subscribeToNotifications', { registrationToken, eeid });
  }
  unsubscribeFromNotifications(registrationToken: string, eeid: string): Observable<unknown> {
    return this.unsubscribe('unsubscribeFromNotifications', { registrationToken, eeid });
  }
  subscribeToChannel(registrationToken: string, eeid: string, channelCode: string): Observable<unknown> {
    return this.subscribe('subscribeToChannel', { registrationToken, eeid, channelCode });
  }
  unsubscribeFromChannel(registrationToken: string, eeid: string, channelCode: string): Observable<unknown> {
    return this.unsubscribe('unsubscribeFromChannel', { registrationToken, eeid, channelCode });
  }

  private subscribe(method: string, body: Readonly<Record<string, string>>): Observable<unknown> {
    return this.gateway.put(CHANNELS, body, { caller: `PushNotificationService.${method}` });
  }
  private unsubscribe(method: string, body: Readonly<Record<string, string>>): Observable<unknown> {
    return this.gateway.delete(CHANNELS, { caller: `PushNotificationService.${method}`, body });
  }

  private take(event: PushEvent): void {
    if ('tapped' in event) {
      this.store.dispatch(PushNotificationTapped({ payload: event.tapped }));
      return;
    }
    const oldRegistrationToken = this.token();
    // the same one again tells that the device's own service works again
    if (event.token === oldRegistrationToken && !this.error()) return;
    this.store.dispatch(RegistrationTokenReceived({ payload: { registrationToken: event.token } }));
    if (oldRegistrationToken && event.token !== oldRegistrationToken) {
      this.store.dispatch(UpdateDeviceRegistrationToken({ payload: { oldRegistrationToken } }));
    }
  }
}
