import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import { Employee, PxProfile } from '../../../core/employee-data/people/employee.model';
import { JobInfo } from '../../../core/employee-data/people/employment.model';
import { ProfileSectionIds, profileRowId } from '../../../core/employee-data/people/profile-sections';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { SmartPendingItemsBannerComponent } from '../../../ui-kit/changes/smart-pending-items-banner.component';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { PersonCardComponent } from '../../org-chart/manager-card.component';
import { PeopleConstants } from '../../people-constants';
import { PendingRequestsCount } from '../job-data/pending-requests-counter.service';
import { jobRows, profileRows } from './employment-rows';
import { FactRowsComponent } from './fact-rows.component';

/** Where somebody stands in the company: in short on the profile, with the job itself on a page of its own. */
@Component({
  selector: 'pxa-employment-info-view',
  imports: [FactRowsComponent, PersonCardComponent, SmartPendingItemsBannerComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section>
      <pxa-section-heading
        [attr.id]="isProfile() ? sectionId : null"
        [label]="title() | transloco"
        [actions]="actions()"
      />
      <pxa-smart-pending-items-banner
        *pxaRequiredFlags="viewPendingWorkflowRequestsFlag"
        [employeeId]="id()"
        [jobCode]="jobWorkflowJobCode"
      />
      @if (canViewTermination() && pendingTerminations(); as count) {
        <p class="pending" data-automation="pending-terminations">
          <orvo-icon name="time-outline" aria-hidden="true" />
          {{ 'mobile.people.employment.terminationPending' | transloco: { count } }}
        </p>
      }
      <pxa-fact-rows [rows]="rows()" />
      @if (isProfile()) {
        <pxa-manager-section [id]="id()" />
      }
    </pxa-section>
  `,
  styles: `
    pxa-smart-pending-items-banner,
    .pending {
      margin: var(--orvo_sys_space_s) var(--orvo_sys_page_side);
    }
    .pending {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_s);
      padding: var(--orvo_sys_space_m);
      border-radius: var(--orvo_sys_radius_m);
      background: var(--orvo_sys_color_warning_soft);
      color: var(--orvo_sys_color_warning_text);
      font-weight: 500;
    }
    pxa-manager-section {
      display: block;
      margin-top: var(--orvo_sys_space_l);
    }
  `,
})
export class EmploymentInfoViewComponent {
  readonly id = input.required<string>();
  readonly isProfile = input(false, { transform: booleanAttribute });
  readonly isMyself = input(false);
  readonly profile = input.required<PxProfile>();
  readonly jobInfo = input<JobInfo>();
  readonly employee = input<Employee>();
  readonly title = input.required<string>();
  readonly canEditJob = input(false);
  readonly workAddress = input<string | null>(null);
  readonly canViewTermination = input(false);
  readonly terminationPendingChanges = input<Partial<PendingRequestsCount>>();
  readonly canViewStatus = input(false);
  readonly editJob = output();

  protected readonly jobWorkflowJobCode = PeopleConstants.JobPosition;
  protected readonly viewPendingWorkflowRequestsFlag = flag.INBOX_COUNTS_PELLIX;
  protected readonly sectionId = profileRowId(ProfileSectionIds.PROFILE_EMPLOYMENTINFO);

  protected readonly rows = computed(() => {
    const facts = {
      profile: this.profile(),
      employee: this.employee(),
      jobInfo: this.jobInfo(),
      workAddress: this.workAddress(),
      canViewStatus: this.canViewStatus(),
      isMyself: this.isMyself(),
    };
    return this.isProfile() ? profileRows(facts) : jobRows(facts);
  });
  /** One request can stand in several of the counters. */
  protected readonly pendingTerminations = computed(() => {
    const { inProgressCount = 0, pendingApprovalsCount = 0, toDoCount = 0 } = this.terminationPendingChanges() ?? {};
    return Math.max(inProgressCount, pendingApprovalsCount, toDoCount);
  });
  protected readonly actions = computed((): readonly PageAction[] =>
    this.canEditJob()
      ? [
          {
            label: { translationKey: 'pellix.Edit' },
            description: { translationKey: 'mobile.people.employment.editJob' },
            isPrimary: true,
            handler: () => this.editJob.emit(),
          },
        ]
      : [],
  );
}
