import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { FeatureFlagDirectory as flag } from '../../flags/feature-flag-directory';
import { FeatureFlagsService } from '../../flags/feature-flags.service';
import { NavigationService } from '../../navigation/navigation.service';
import { ProfileNavigationService } from './profile-navigation.service';

test.each([
  ['one’s own profile', '1|C', flag.CORE_MYSELF_PROFILE_CHILD_VIEW, true],
  ['one’s own profile', '1|C', flag.CORE_CROSSLINK_TO_PROFILE, false],
  ['a colleague’s profile', '2|C', flag.CORE_CROSSLINK_TO_PROFILE, true],
  ['a colleague’s profile', '2|C', flag.CORE_MYSELF_PROFILE_VIEW, false],
])('%s (%s) with %s alone opens: %s', (_name, id, granted, opens) => {
  const forward = vi.fn();
  const flags = {
    isOn: (wanted: string) => of(wanted === granted),
    hasAny: (wanted: readonly string[]) => of(wanted.includes(granted)),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: FeatureFlagsService, useValue: flags },
      { provide: NavigationService, useValue: { forward } },
    ],
  });
  TestBed.inject(ProfileNavigationService).navigateToProfileIfPermitted('1|C', id);
  expect(forward.mock.calls).toEqual(opens ? [['PersonHubPage', { params: { id } }]] : []);
});
