/*
 * Shows the avatars of the design system beside the app's own person avatar. The first two cards
 * mix sizes, photos and initials, alone and in a compact group, where one avatar has both a photo
 * and initials. The third takes a whole employee record instead of single values. Everything is
 * fixed sample data, so the page needs no server call for a person.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Employee, EmploymentStatus } from '../../../core/employee-data/people/employee.model';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { portrait } from '../../portraits';
import { DocLayoutComponent, ExampleCardComponent } from '../doc-layout.component';

@Component({
  selector: 'pxa-avatar-page',
  imports: [DocLayoutComponent, ExampleCardComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-doc-layout>
      <pxa-example-card heading="Zelt Avatar">
        <orvo-avatar size="xl" [src]="photos[0]" />
        <orvo-avatar size="l" [src]="photos[1]" />
        <orvo-avatar size="m" initials="AL" />
        <orvo-avatar size="s" initials="BK" />
        <orvo-avatar size="xs" [src]="photos[2]" />
      </pxa-example-card>
      <pxa-example-card heading="Zelt Avatar Group">
        <orvo-avatar-group compact>
          <orvo-avatar size="xl" initials="AL" [src]="photos[0]" />
          <orvo-avatar size="l" [src]="photos[0]" />
          <orvo-avatar size="m" [src]="photos[0]" />
          <orvo-avatar size="s" [src]="photos[0]" />
          <orvo-avatar size="xl" initials="BK" />
          <orvo-avatar size="m" [src]="photos[1]" />
          <orvo-avatar size="s" initials="CM" />
        </orvo-avatar-group>
      </pxa-example-card>
      <pxa-example-card heading="Ionic Avatar">
        <pxa-person-avatar aria-hidden="true" [employee]="employee" />
      </pxa-example-card>
    </pxa-doc-layout>
  `,
})
export class AvatarPage {
  /**
   * `map` also passes the index and the array, so a second parameter added to `portrait` would
   * receive the index. The template reads positions 0 to 2; a shorter list would leave avatars
   * without a source.
   */
  protected readonly photos = [0, 1, 2].map(portrait);
  /**
   * Typed as the real model, so a new required field there fails to compile until it is added
   * here.
   */
  protected readonly employee: Employee = {
    id: '004711000815',
    fullName: 'Ada Lind',
    firstName: 'Ada',
    lastName: 'Lind',
    preferredName: 'Ada',
    preferredNameOrEmpty: 'Ada',
    initials: 'AL',
    photoUrl: portrait(3),
    photoId: 'demo',
    jobTitle: 'Software Engineer',
    directReports: 2,
    companyId: 'DEMO01',
    employmentStatus: EmploymentStatus.ACTIVE,
    terminationInfo: null,
    loadedOn: 1_577_836_800_000,
  };
}
