import { EmployeeListItemComponent } from '../ui-kit/people/employee-list-item.component';
import { PersonHubComponent } from './hub/person-hub.component';
import { ProfileComponent } from './hub/profile.component';
import { CanViewEmployeeComponent } from './profile/can-view-employee.component';
import { PersonalInfoViewContainerComponent } from './profile/personal-info-view-container';
import { TeamMemberListComponent } from './team/team-member-list.component';

/** What the pages of people are made of, in one import. The build keeps of it what a page's template uses. */
export const PeopleComponentsModule = [
  CanViewEmployeeComponent,
  EmployeeListItemComponent,
  PersonalInfoViewContainerComponent,
  PersonHubComponent,
  ProfileComponent,
  TeamMemberListComponent,
] as const;
