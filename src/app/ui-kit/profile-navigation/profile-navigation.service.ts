import { Injectable, inject } from '@angular/core';
import { filter, take } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { NavigationService } from '../../core/navigation/navigation.service';

const OWN_PROFILE = [
  flag.CORE_MYSELF_PROFILE_VIEW,
  flag.CORE_MYSELF_PROFILE_EDIT,
  flag.CORE_MYSELF_NAME_PRONUNCIATION_PHONETICS_EDIT,
  flag.CORE_MYSELF_PROFILE_CHILD_EDIT,
  flag.CORE_MYSELF_PROFILE_CHILD_VIEW,
];

/** Opens a person's page from a list, a card or a search result, for those who may see it. */
@Injectable({ providedIn: 'root' })
export class ProfileNavigationService {
  private readonly flags = inject(FeatureFlagsService);
  private readonly navigation = inject(NavigationService);

  navigateToProfileIfPermitted(myId: string, id: string): void {
    const isPermitted$ = myId === id ? this.flags.hasAny(OWN_PROFILE) : this.flags.isOn(flag.CORE_CROSSLINK_TO_PROFILE);
    isPermitted$
      .pipe(take(1), filter(Boolean))
      .subscribe(() => this.navigation.forward('PersonHubPage', { params: { id } }));
  }
}
