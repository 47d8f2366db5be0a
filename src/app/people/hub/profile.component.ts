import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { EmergencyContactsComponent } from '../contacts/emergency-contacts.component';
import { DocumentViewContainerComponent } from '../documents/document-view-container.component';
import { EmploymentTimelinePreviewComponent } from '../employment/history/employment-timeline-preview.component';
import { EmploymentInfoViewContainerComponent } from '../employment/views/employment-info-view-container.component';
import { SalaryViewContainerComponent } from '../employment/views/salary-view-container.component';
import { LicensesViewContainerComponent } from '../licenses/licenses-view-container.component';
import { AlternatePhoneNumberContainerComponent } from '../phones/alternate-phone-number-section';
import { CanViewEmployeeComponent } from '../profile/can-view-employee.component';
import { PersonalInfoViewContainerComponent } from '../profile/personal-info-view-container';

/** All that is known of a person, in one order everywhere. Each section decides by itself whether the user may see it. */
@Component({
  selector: 'pxa-profile',
  imports: [
    AlternatePhoneNumberContainerComponent,
    CanViewEmployeeComponent,
    DocumentViewContainerComponent,
    EmergencyContactsComponent,
    EmploymentInfoViewContainerComponent,
    EmploymentTimelinePreviewComponent,
    LicensesViewContainerComponent,
    PersonalInfoViewContainerComponent,
    SalaryViewContainerComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-can-view-employee [id]="id()">
      <pxa-personal-info-view-container [id]="id()" />
      <pxa-alternate-phone-number-container [id]="id()" />
      <pxa-emergency-contacts [eeid]="id()" />
      <pxa-employment-info-view-container isProfile [id]="id()" />
      <pxa-salary-view-container [id]="id()" />
      <pxa-employment-timeline-preview [id]="id()" />
      <pxa-licenses-view-container [id]="id()" />
      <pelx-document-view-container [id]="id()" />
    </pxa-can-view-employee>
  `,
})
export class ProfileComponent {
  /** The whole id. */
  readonly id = input.required<string>();
}
