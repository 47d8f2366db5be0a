import { NEVER } from 'rxjs';
import { DeviceBiometrics } from '../biometrics';
import { InstalledApps } from '../installed-apps';
import { ManagedConfiguration } from '../managed-configuration';
import { PushFacility } from '../push-facility';
import { StoreRating } from '../store-rating';

export class NoBiometrics extends DeviceBiometrics {
  kind = () => Promise.resolve(null);
  verify = () => Promise.resolve(false);
  keep = () => Promise.resolve();
  open = () => Promise.resolve(null);
  forget = () => Promise.resolve();
}

export class NoInstalledApps extends InstalledApps {
  has = () => Promise.resolve(false);
}

export class NoManagedConfiguration extends ManagedConfiguration {
  readonly settings = NEVER;
}

export class NoPush extends PushFacility {
  register = () => NEVER;
  hasPermission = () => Promise.resolve(null);
}

export class NoStoreRating extends StoreRating {
  promptForRating = () => Promise.resolve(false);
}
