import { computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { GetRegisteredDevice, GetSubscribedChannels, InitializePushNotifications } from '../../core/push/push.actions';
import { pushFeature } from '../../core/push/push.state';

/** For a field of what shows the channels: whether they are there, what has failed before, and another try. */
export function channelsLoad() {
  const store = inject(Store);
  const isLoaded = store.selectSignal(pushFeature.selectChannelsLoaded);
  const isRegistered = store.selectSignal(pushFeature.selectIsRegistered);
  const facilityError = store.selectSignal(pushFeature.selectError);
  const channelsError = store.selectSignal(pushFeature.selectChannelsError);
  return {
    isLoaded,
    error: computed(() => (isLoaded() ? null : facilityError() || channelsError())),
    tryAgain: (): void => {
      if (facilityError()) store.dispatch(InitializePushNotifications());
      else store.dispatch(isRegistered() ? GetSubscribedChannels() : GetRegisteredDevice());
    },
  };
}
