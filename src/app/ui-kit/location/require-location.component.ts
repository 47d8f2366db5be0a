import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { AppOpenNativeSettings } from '../../core/app-state';
import {
  EnableLocation,
  OpenLocationSettings,
  RetryGeolocationWatch,
  getGeolocationError,
  getGeolocationHighAccuracyNeeded,
  getGeolocationLoading,
  getGeolocationNativePermissionNeeded,
  getGeolocationServicesDisabled,
  getGeolocationShowRequirementSplash,
  getGeolocationSoftPermissionNeeded,
} from '../../core/location/geolocation.store';
import { runsInNativeShell } from '../../platform/provide-platform';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { OrvoProgressCircular } from '../../../ds/orvo-progress-circular';

/** What keeps the app from knowing where the device is. */
export enum GUARD_TYPES {
  ENABLE_LOCATION_SERVICES = 'ENABLE_LOCATION_SERVICES',
  SOFT_PERMISSION = 'SOFT_PERMISSION',
  NATIVE_PERMISSION = 'NATIVE_PERMISSION',
  HIGH_ACCURACY = 'HIGH_ACCURACY',
  POSITION_UNAVAILABLE = 'POSITION_UNAVAILABLE',
}

/** Stands where something needs the place of the device: names the one thing that is missing, and the way to it. */
@Component({
  selector: 'pxa-require-location',
  imports: [IonButton, OrvoIcon, OrvoProgressCircular, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isShown()) {
      @if (isLoading() && !error()) {
        <orvo-progress-circular size="small" />
        <p>{{ 'mobile.location.finding' | transloco }}</p>
      } @else if (state(); as guard) {
        <orvo-icon name="location-outline" aria-hidden="true" />
        @if (guard === types.POSITION_UNAVAILABLE) {
          <p>Unable to retrieve your location.</p>
        } @else if (guard === types.HIGH_ACCURACY) {
          <p>{{ 'mobile.location.permissions.unsupportedLocationMode' | transloco }}</p>
        } @else {
          <p>
            {{ 'mobile.location.permissions.requiredForFeature' | transloco: { feature: forFeature() } }}
            {{ details() | transloco }}
          </p>
        }
        @if (button(); as shown) {
          <ion-button expand="block" shape="round" data-automation="location-action" (click)="shown.act()">{{
            shown.label | transloco
          }}</ion-button>
        }
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--orvo_sys_space_s);
      padding: 0 var(--orvo_sys_space_l) var(--orvo_sys_space_l);
      text-align: center;
    }
    orvo-icon {
      font-size: 2rem;
    }
    p {
      margin: 0;
      max-width: 40ch;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
    ion-button {
      width: 100%;
      max-width: 24rem;
    }
  `,
})
export class RequireLocationComponent {
  private readonly store = inject(Store);
  private readonly isNative = runsInNativeShell();
  private readonly isAndroid = /android/i.test(navigator.userAgent);

  /** The feature's name. */
  readonly forFeature = input('');

  protected readonly types = GUARD_TYPES;
  protected readonly isShown = this.store.selectSignal(getGeolocationShowRequirementSplash);
  protected readonly isLoading = this.store.selectSignal(getGeolocationLoading);
  protected readonly error = this.store.selectSignal(getGeolocationError);
  private readonly isOff = this.store.selectSignal(getGeolocationServicesDisabled);
  private readonly needsConsent = this.store.selectSignal(getGeolocationSoftPermissionNeeded);
  private readonly needsPermission = this.store.selectSignal(getGeolocationNativePermissionNeeded);
  private readonly needsAccuracy = this.store.selectSignal(getGeolocationHighAccuracyNeeded);

  protected readonly state = computed((): GUARD_TYPES | null => {
    if (this.isOff()) return GUARD_TYPES.ENABLE_LOCATION_SERVICES;
    if (this.needsConsent()) return GUARD_TYPES.SOFT_PERMISSION;
    if (this.needsPermission()) return GUARD_TYPES.NATIVE_PERMISSION;
    if (this.needsAccuracy()) return GUARD_TYPES.HIGH_ACCURACY;
    return this.error() ? GUARD_TYPES.POSITION_UNAVAILABLE : null;
  });
  protected readonly details = computed(() => {
    switch (this.state()) {
      case GUARD_TYPES.ENABLE_LOCATION_SERVICES:
        return 'mobile.location.permissions.enableDeviceLocation';
      case GUARD_TYPES.SOFT_PERMISSION:
        return 'mobile.location.permissions.usageDetails';
      default:
        return this.isNative && this.isAndroid
          ? 'mobile.native.settings.enableInSettings.android'
          : 'mobile.native.settings.enableInSettings';
    }
  });
  /** In a browser most of it can only be set by hand. */
  protected readonly button = computed(() => {
    const state = this.state();
    if (state === GUARD_TYPES.POSITION_UNAVAILABLE) {
      return { label: 'mobile.common.retry', act: () => this.retryWatch() };
    }
    if (state === GUARD_TYPES.ENABLE_LOCATION_SERVICES) {
      return { label: 'mobile.punch.settings.button', act: () => this.goToLocationSettings() };
    }
    if (!this.isNative || !state) return undefined;
    if (state === GUARD_TYPES.SOFT_PERMISSION) {
      return { label: 'mobile.location.permissions.action.shareLocation', act: () => this.enableLocation() };
    }
    return state === GUARD_TYPES.HIGH_ACCURACY
      ? {
          label: 'mobile.location.permissions.action.goToLocationSettings',
          act: () => this.goToLocationSettings(),
        }
      : { label: 'mobile.punch.settings.button', act: () => this.goToAppSettings() };
  });

  protected enableLocation(): void {
    this.store.dispatch(EnableLocation());
  }
  protected goToAppSettings(): void {
    this.store.dispatch(AppOpenNativeSettings());
  }
  protected goToLocationSettings(): void {
    this.store.dispatch(this.isAndroid ? OpenLocationSettings() : AppOpenNativeSettings());
  }
  protected retryWatch(): void {
    this.store.dispatch(RetryGeolocationWatch());
  }
}
