import { inject } from '@angular/core';
import { CanActivateChildFn } from '@angular/router';
import { Observable, switchMap } from 'rxjs';
import { RuntimeAppConfigService } from '../../core/configuration/runtime-app-config.service';
import { leadsToRootPage } from './root-page.guards';

/** For pages that ask for no sign-in. Where the installation doesn't offer them, nothing has their address. */
export const whereConfigured =
  (setting: 'playground'): CanActivateChildFn =>
  (route, state) => {
    const refused = leadsToRootPage(route, state) as Observable<boolean>;
    return inject(RuntimeAppConfigService)
      .get(setting)
      .pipe(switchMap((isOffered) => (isOffered === true ? [true] : refused)));
  };
