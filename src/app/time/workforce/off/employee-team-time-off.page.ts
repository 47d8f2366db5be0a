import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { AppBarComponent } from '../../../ui-kit/app-bar/app-bar.component';
import { InfiniteListComponent } from '../../../ui-kit/list/infinite-list.component';
import { ListPlaceholderComponent } from '../../../ui-kit/list/list-placeholder.component';
import { DateRangePipe } from '../../../ui-kit/pipes/date.pipes';
import { RowComponent } from '../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../ui-kit/rows/rows.component';
import { WfmToaCompanySelectHeaderComponent } from '../shared/company-select-headers';
import { WfmPersonAvatarComponent } from '../timesheets/components/wfm-person-avatar.component';
import { WfmEmployeeTeamTimeOffActions, wfmCoworkers } from './planned-time-off.state';
import { WfmCoworkerTimeOff, wfmFullName } from './toa.model';
import { wfmSubject } from './wfm-subject';

/** Somebody of the team who is off. There is nothing to open. */
@Component({
  selector: 'wfm-employee-team-time-off-requests-list-item',
  imports: [DateRangePipe, RowComponent, WfmPersonAvatarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div pxaRow data-automation="coworker-time-off">
      <wfm-person-avatar rowIcon class="px-employee-avatar" [employee]="teamTimeOff().persona.employee" />
      {{ name() }} <span rowLine>{{ days() | pxaDateRange }}</span>
    </div>
  `,
})
export class WfmEmployeeTeamTimeOffRequestsListItemComponent {
  readonly teamTimeOff = input.required<WfmCoworkerTimeOff>();
  protected readonly name = computed(() => wfmFullName(this.teamTimeOff().persona.employee));
  protected readonly days = computed(() => {
    const { startDate, endDate } = this.teamTimeOff();
    return { start: startDate, end: endDate };
  });
}

/** When the people of one's team are off, for a year ahead. */
@Component({
  selector: 'wfm-employee-team-time-off-requests-list',
  imports: [
    InfiniteListComponent,
    ListPlaceholderComponent,
    RowsComponent,
    WfmEmployeeTeamTimeOffRequestsListItemComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (subject.error(); as error) {
      <pxa-list-placeholder showRetry [error]="error" (retry)="subject.retry()" />
    } @else {
      <pxa-infinite-list
        lblEmptyToken="wfm.toa.domain.employeeTeamTimeOff.empty"
        lblErrorToken="wfm.toa.domain.employeeTeamTimeOff.error.load"
        [items]="coworkers()"
        [loading]="loading()"
        [hasMore]="hasMore()"
        [error]="error()"
        (loadMore)="loadMore()"
        (refreshData)="refresh()"
        (reload)="refresh()"
      >
        <ul pxaRows>
          @for (coworker of coworkers(); track $index) {
            <li><wfm-employee-team-time-off-requests-list-item [teamTimeOff]="coworker" /></li>
          }
        </ul>
      </pxa-infinite-list>
    }
  `,
})
export class WfmEmployeeTeamTimeOffRequestsListComponent {
  private readonly store = inject(Store);
  protected readonly subject = wfmSubject();

  private readonly data = this.store.selectSignal(wfmCoworkers.getData);
  protected readonly coworkers = computed(() => (this.subject.persona() ? this.data() : []));
  protected readonly loading = this.store.selectSignal(wfmCoworkers.isLoading);
  protected readonly hasMore = this.store.selectSignal(wfmCoworkers.hasMore);
  protected readonly error = this.store.selectSignal(wfmCoworkers.getError);

  protected loadMore(): void {
    const personaId = this.subject.personaId();
    if (personaId) this.store.dispatch(WfmEmployeeTeamTimeOffActions.loadMore({ payload: { personaId } }));
  }
  protected refresh(): void {
    const personaId = this.subject.personaId();
    if (personaId) this.store.dispatch(WfmEmployeeTeamTimeOffActions.refresh({ payload: { personaId } }));
  }
}

@Component({
  selector: 'pxa-employee-team-time-off',
  imports: [
    AppBarComponent,
    IonContent,
    TranslocoPipe,
    WfmEmployeeTeamTimeOffRequestsListComponent,
    WfmToaCompanySelectHeaderComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/time-off" [pageTitle]="'wfm.toa.controls.menu.employeeTeamTimeOff' | transloco">
      <wfm-toa-company-select-header ngProjectAs="pxa-company-selector" />
    </pxa-app-bar>
    <ion-content class="lum-list">
      @if (hasCalendar()) {
        <wfm-employee-team-time-off-requests-list />
      }
    </ion-content>
  `,
})
export class EmployeeTeamTimeOffPage {
  protected readonly hasCalendar = toSignal(inject(FeatureFlagsService).isOn(flag.EMPLOYEE_TEAM_CALENDAR));

  constructor() {
    inject(PageTitleService).setTitleByKey('wfm.toa.controls.menu.employeeTeamTimeOff');
  }
}
