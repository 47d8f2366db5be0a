import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideMockStore } from '@ngrx/store/testing';
import { of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { ProfileNavigationService } from '../../core/employee-data/people/profile-navigation.service';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { TeamDataFacade } from '../../core/employee-data/team/team-data.facade';
import { NavigationService } from '../../core/navigation/navigation.service';
import { TeamLink } from '../../core/pages/person-links';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { TeamLinkService } from './team-link.service';
import { TeamPage } from './team.page';

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

const timeOff: TeamLink = { id: 'TeamTimeOffPage', label: { value: 'Time off' }, featureFlags: [] };

test.each([
  { links: 0, count: 50, shows: 'list' },
  { links: 1, count: 3, shows: 'list links' },
  { links: 1, count: 4, shows: 'faces links' },
  { links: 1, count: 0, shows: 'links' },
  { links: 1, count: null, shows: 'links' },
  { links: 1, count: null, error: true, shows: 'list links' },
])('$links links and $count people: $shows', async ({ links, count, error = false, shows }) => {
  const members = Array.from({ length: count ?? 0 }, (_, at) => ({ id: `${at}|C1`, fullName: 'Priya', initials: 'P' }));
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideMockStore({ initialState: {} }),
      { provide: NavigationService, useValue: {} },
      { provide: ProfileNavigationService, useValue: {} },
      { provide: PXEmployeeService, useValue: { getEmployeePhoto: () => of(null) } },
      {
        provide: TeamDataFacade,
        useValue: {
          getTeamMembers: () => of(members),
          getTeamMemberCount: () => of(count),
          getTeamMembersAreLoading: () => of(false),
          getTeamMemberLoadError: () => of(error),
          hasMore: () => of(false),
        },
      },
      {
        provide: TeamLinkService,
        useValue: { getAvailableTeamLinks: () => of(links ? [timeOff] : []), getSmartLabel: () => of('2 requests') },
      },
    ],
  });
  const fixture = TestBed.createComponent(TeamPage);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const parts = { faces: 'pxa-avatar-group', list: 'pxa-team-member-list', links: '[data-automation=TeamTimeOffPage]' };
  const shown = Object.entries(parts).filter(([, selector]) => page.querySelector(selector));
  expect(shown.map(([name]) => name).join(' ')).toBe(shows);
  if (links) expect(page.querySelector(parts.links)?.textContent).toContain('2 requests');
});
