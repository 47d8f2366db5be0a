import { Injectable, inject } from '@angular/core';
import { take } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../flags/feature-flag-directory';
import { FeatureFlagsService } from '../../flags/feature-flags.service';
import { NavigationService } from '../../navigation/navigation.service';
import { MY_PROFILE_FLAGS } from '../people/employee.model';

/** Opens a person's hub from a list, a card or a search result, for those who may see that profile. */
@Injectable({ providedIn: 'root' })
export class ProfileNavigationService {
  private readonly flags = inject(FeatureFlagsService);
  private readonly navigation = inject(NavigationService);

  navigateToProfileIfPermitted(myId: string, id: string): void {
    const mayOpen$ =
      myId === id ? this.flags.hasAny(MY_PROFILE_FLAGS) : this.flags.isOn(flag.CORE_CROSSLINK_TO_PROFILE);
    mayOpen$.pipe(take(1)).subscribe((mayOpen) => {
      if (mayOpen) this.navigation.forward('PersonHubPage', { params: { id } });
    });
  }
}
