import { ChangeDetectionStrategy, Component, computed, effect, inject, linkedSignal, untracked } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { PageLoad } from '../../../ui-kit/banner/failures';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { selectSelmoForm } from '../context/selmo-context.state';
import { SelmoFormPermissionService } from '../context/selmo-form-permission.service';
import { SelmoForm } from '../foundation/selmo-records';
import { SelmoErrorDetectionComponent } from '../shared/selmo-error-detection.component';
import { SelmoAttendanceStatus } from './selmo-my-staff-api.service';
import { SelmoMyStaffRowComponent } from './selmo-my-staff-employee';
import {
  SelmoMyStaffActions,
  selectSelmoAttendanceSummary,
  selectSelmoStaff,
  selectSelmoStaffError,
  selectSelmoStaffHasMore,
  selectSelmoStaffLoading,
} from './selmo-my-staff.state';

interface StaffTab {
  readonly status: SelmoAttendanceStatus;
  readonly label: string;
  readonly element: string;
  readonly color: (count: number) => string;
}
const TABS: readonly StaffTab[] = [
  {
    status: 'absent',
    label: 'selmo.mob_absent',
    element: 'FIELD_MYSTAFF_ABSENT',
    color: (count) => (count > 0 ? 'important' : 'light'),
  },
  { status: 'present', label: 'selmo.mob_at_work', element: 'FIELD_MYSTAFF_ATWORK', color: () => 'secondary' },
  { status: 'scheduled', label: 'selmo.mob_scheduled', element: 'FIELD_MYSTAFF_SCHEDULED', color: () => 'parent' },
];

/** Who of a manager's people is missing, who is at work, and who is to come. */
@Component({
  selector: 'selmo-my-staff-page',
  imports: [IonContent, SelmoErrorDetectionComponent, SelmoMyStaffRowComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <selmo-error-detection>
      <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.menu.myStaff' | transloco" />
      <ion-content class="lum-list">
        <ng-container *pxaLoaded="rights(); retry: loadRights">
          <pxa-failure-board indented [loads]="summaryLoads()">{{
            'mobile.common.error.somethingWentWrong' | transloco
          }}</pxa-failure-board>
          @if (current(); as shown) {
            @if (summary().value; as counts) {
              <orvo-tab-bar isStretched align="center" (orvoTabSelected)="choose($event)">
                @for (tab of tabs(); track tab.status) {
                  <orvo-tab
                    hasBadge
                    [identifier]="tab.status"
                    [label]="tab.label | transloco"
                    [isActive]="tab.status === shown"
                    [badgeValue]="counts[tab.status]"
                    [badgeColor]="tab.color(counts[tab.status])"
                  />
                }
              </orvo-tab-bar>
            }
            <pxa-infinite-list
              lblEmptyToken="mobile.selmo.staff.nobody"
              [items]="employees()"
              [loading]="loading()"
              [hasMore]="hasMore()"
              [error]="error()"
              (loadMore)="loadMoreEmployees()"
              (reload)="loadAll(shown)"
            >
              <ul pxaRows>
                @for (employee of employees(); track employee.name) {
                  <li><selmo-my-staff-row [employee]="employee" /></li>
                }
              </ul>
            </pxa-infinite-list>
          } @else {
            <pxa-list-placeholder kind="no right">{{ 'mobile.selmo.staff.noRight' | transloco }}</pxa-list-placeholder>
          }
        </ng-container>
      </ion-content>
    </selmo-error-detection>
  `,
})
export class SelmoMyStaffPage {
  private readonly store = inject(Store);
  private readonly permissions = inject(SelmoFormPermissionService);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  protected readonly rights = this.store.selectSignal(selectSelmoForm(SelmoForm.MY_STAFF));
  protected readonly summary = this.store.selectSignal(selectSelmoAttendanceSummary);
  /** Without the counts there are no tabs. */
  protected readonly summaryLoads = computed((): readonly PageLoad[] => [
    { state: this.summary(), load: () => this.loadSummary() },
  ]);
  protected readonly employees = this.store.selectSignal(selectSelmoStaff);
  protected readonly loading = this.store.selectSignal(selectSelmoStaffLoading);
  protected readonly hasMore = this.store.selectSignal(selectSelmoStaffHasMore);
  protected readonly error = this.store.selectSignal(selectSelmoStaffError);

  protected readonly tabs = computed(() => {
    const elements = this.rights().value ?? {};
    return TABS.filter(({ element }) => Object.hasOwn(elements, element));
  });
  /** The first one that the manager may see, until another is chosen. */
  protected readonly current = linkedSignal<SelmoAttendanceStatus | undefined>(() => this.tabs()[0]?.status);

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.menu.myStaff');
    this.loadRights();
    effect(() => {
      const status = this.current();
      if (status) untracked(() => this.load(status));
    });
  }

  protected readonly loadRights = (): void => this.permissions.loadMissing(SelmoForm.MY_STAFF);

  protected choose(event: Event): void {
    const { identifier } = (event as CustomEvent<{ identifier: SelmoAttendanceStatus }>).detail;
    this.current.set(identifier);
    this.loadSummary();
  }

  /** Whoever tries again wants all of the page. */
  protected loadAll(status: SelmoAttendanceStatus): void {
    this.loadSummary();
    this.load(status);
  }

  private load(status: SelmoAttendanceStatus): void {
    this.store.dispatch(SelmoMyStaffActions.loadEmployees({ payload: { status, index: 0, max: this.pageSize } }));
  }
  protected loadMoreEmployees(): void {
    this.store.dispatch(SelmoMyStaffActions.loadMoreEmployees());
  }
  /** The counts have to fit what is shown. */
  private loadSummary(): void {
    this.store.dispatch(SelmoMyStaffActions.loadAttendanceSummary());
  }
}
