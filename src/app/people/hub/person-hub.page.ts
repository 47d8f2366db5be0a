import { ChangeDetectionStrategy, Component, afterRenderEffect, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { selectEmployee, selectPxProfile } from '../../core/employee-data/employee-data.selectors';
import { employeeActions } from '../../core/employee-data/people/employee.actions';
import { EmploymentStatus } from '../../core/employee-data/people/employee.model';
import { RefresherEvent } from '../../ui-kit/hub/hub.component';
import { RefreshCompletion } from '../../ui-kit/hub/refresh-completion.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { AlternatePhoneNumberContainerComponent } from '../phones/alternate-phone-number-section';
import { CanViewEmployeeComponent } from '../profile/can-view-employee.component';
import { PersonalInfoViewContainerComponent } from '../profile/personal-info-view-container';
import { PersonHubComponent } from './person-hub.component';

/** One person: the user, or somebody whom the user may see. */
@Component({
  selector: 'pxa-person-hub-page',
  imports: [
    AlternatePhoneNumberContainerComponent,
    CanViewEmployeeComponent,
    PersonalInfoViewContainerComponent,
    PersonHubComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.people.profile' | transloco" />
    <pxa-hub (doRefresh)="refresh($event)">
      @if (employee(); as person) {
        <header hubFact>
          <pxa-person-avatar size="xl" [employee]="person" />
          <h2>{{ person.fullName }}</h2>
          @if (person.jobTitle) {
            <p>{{ person.jobTitle }}</p>
          }
          @if (isTerminated()) {
            <p>
              {{ 'pellix.Terminated' | transloco }} {{ person.terminationInfo?.terminationDate | pxaDate: 'longDate' }}
            </p>
          }
        </header>
      }
      <pxa-can-view-employee [id]="id">
        @if (employee(); as person) {
          <pxa-person-hub [employeeId]="person.id" />
          <pxa-personal-info-view-container [id]="id" />
          <pxa-alternate-phone-number-container [id]="id" />
        } @else {
          <pxa-list-spinner rows="6" />
        }
      </pxa-can-view-employee>
    </pxa-hub>
  `,
  styles: `
    header {
      padding: var(--orvo_sys_space_l) var(--orvo_sys_page_side);
      text-align: center;
    }
    h2 {
      margin: var(--orvo_sys_space_m) 0 0;
      font: var(--orvo_sys_type_title);
    }
    p {
      margin: 0;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
  `,
})
export class PersonHubPage {
  private readonly store = inject(Store);
  private readonly completion = inject(RefreshCompletion);
  private readonly route = inject(ActivatedRoute).snapshot;
  protected readonly id = this.route.paramMap.get('id') ?? '';

  protected readonly employee = this.store.selectSignal(selectEmployee(this.id));
  private readonly profile = this.store.selectSignal(selectPxProfile(this.id));
  protected readonly isTerminated = computed(() => this.employee()?.employmentStatus === EmploymentStatus.TERMINATED);

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.people.profile');
    // the search opens a person at one of the rows
    let wanted = this.route.queryParamMap.get('searchKeyword');
    afterRenderEffect(() => {
      const row = wanted && this.profile() ? document.getElementById(wanted) : null;
      if (!row) return;
      wanted = null;
      row.scrollIntoView({ block: 'center' });
    });
  }

  protected refresh(event: RefresherEvent): void {
    this.completion.run(event, employeeActions.loadEmployee({ payload: { id: this.id } }), {
      success: [employeeActions.loadEmployeeSuccess],
      failure: [employeeActions.loadEmployeeFail],
    });
  }
}
