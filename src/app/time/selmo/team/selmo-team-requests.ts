import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { activeLanguage } from '../../../core/text/active-language';
import { FiltersService } from '../../../ui-kit/filters/filters.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { selectSelmoErrorDetected } from '../context/selmo-context.state';
import { SelmoTimeOffRequestUtils, statusLook } from '../off/selmo-request-summary';
import { SelmoApprovalRequest } from '../off/selmo-time-off.model';
import { SELMO_TEAM_REQUEST_PAGE } from '../off/selmo-time-off.pages';
import { SelmoRefusalComponent } from '../shared/selmo-error-detection.component';
import { SelmoEmployeeAvatarComponent, SelmoEmployeeFullNameComponent } from '../shared/selmo-person';
import { SelmoTimeOffTeamsFilterGroup } from './selmo-team-filters';
import {
  SelmoTeamTimeOffActions,
  selectSelmoTeamFound,
  selectSelmoTeamRequestFilters,
  selectSelmoTeamRequests,
} from './selmo-team-time-off.state';

/** Below the page's title: what is chosen of the team's requests, and the way to choose otherwise. */
@Component({
  selector: 'selmo-time-off-team-requests-header',
  imports: [IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-filter-bar nonAlphabeticalOrder [filterGroup]="group" />
    <ion-button
      fill="clear"
      shape="round"
      [attr.aria-label]="'mobile.filter.filters' | transloco"
      (click)="showFilters()"
      ><orvo-icon name="filter-sharp" aria-hidden="true"
    /></ion-button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      padding-inline: calc(var(--page-inset, var(--orvo_sys_page_side)) - var(--orvo_sys_page_side));
    }
    pxa-filter-bar {
      flex: 1;
      min-width: 0;
    }
    ion-button {
      --color: currentColor;
    }
    orvo-icon {
      --orvo_sys_color_icon: currentColor;
    }
  `,
})
export class SelmoTimeOffTeamRequestsHeaderComponent {
  private readonly filters = inject(FiltersService);
  protected readonly group = inject(SelmoTimeOffTeamsFilterGroup);

  protected showFilters(): void {
    void this.filters.show(this.group);
  }
}

/** One request: who asks, for which days, and whether it waits. */
@Component({
  selector: 'selmo-time-off-team-requests-list-item',
  imports: [SelmoEmployeeAvatarComponent, SelmoEmployeeFullNameComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'list-item' },
  template: `
    <selmo-employee-avatar size="s" aria-hidden="true" [empName]="approvalRequest().empName" />
    <button pxaRow type="button" (click)="showRequestDetails()">
      <selmo-employee-full-name [empName]="approvalRequest().empName" />
      <span rowValue class="datestamp">{{ submitted() | pxaDate }}</span>
      <span rowLine data-automation="date">{{ dates() | pxaDateRange }}</span>
      <span rowLine data-automation="status" [class.error]="isPending()">
        @if (label(); as key) {
          <pxa-status [status]="look(key)" [label]="key | transloco" />
        }
      </span>
    </button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      padding-inline-start: var(--orvo_sys_space_l);
    }
    [pxaRow] {
      flex: 1;
      min-width: 0;
    }
  `,
})
export class SelmoTimeOffTeamRequestsListItemComponent {
  private readonly navigation = inject(NavigationService);
  readonly approvalRequest = input.required<SelmoApprovalRequest>();
  private readonly request = computed(() => this.approvalRequest().value);
  protected readonly dates = computed(() => SelmoTimeOffRequestUtils.dateFromTo(this.request()));
  protected readonly submitted = computed(() => SelmoTimeOffRequestUtils.submitDate(this.request()));
  /** As long as one day waits, the request does. */
  protected readonly isPending = computed(() => SelmoTimeOffRequestUtils.isPending(this.request()));
  protected readonly label = computed(() =>
    this.isPending() ? 'selmo.mob_pending' : SelmoTimeOffRequestUtils.statusLabel(this.request()),
  );
  protected readonly look = statusLook;

  protected showRequestDetails(): void {
    const { empName, value } = this.approvalRequest();
    this.navigation.forward(SELMO_TEAM_REQUEST_PAGE, { params: { id: value.id }, queryParams: { empName } });
  }
}

/** Requests that follow each other and begin in a month of the same name. */
export function byMonth(
  requests: readonly SelmoApprovalRequest[],
  nameOf: (day: CalendarDay) => string,
): readonly { readonly month: string; readonly requests: readonly SelmoApprovalRequest[] }[] {
  const groups: { month: string; requests: SelmoApprovalRequest[] }[] = [];
  for (const request of requests) {
    const { start } = SelmoTimeOffRequestUtils.dateFromTo(request.value);
    const month = start ? nameOf(start) : '';
    const last = groups.at(-1);
    if (last?.month === month) last.requests.push(request);
    else groups.push({ month, requests: [request] });
  }
  return groups;
}

/** What the team has asked for, as the filters want it. */
@Component({
  selector: 'selmo-time-off-team-requests-list',
  imports: [SelmoRefusalComponent, SelmoTimeOffTeamRequestsListItemComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <!-- a list that another component places stands in no page yet as it begins, and couldn't be pulled -->
    @if (isRefused()) {
      <selmo-refusal [disableHeader]="true" />
    } @else {
      <pxa-infinite-list
        lblEmptyToken="selmo.pto.no_requests_found"
        lblErrorToken="selmo.pto.error_requests_load"
        [items]="requests()"
        [loading]="found().loading || (!found().loaded && !found().error)"
        [hasMore]="found().hasMore"
        [error]="found().error"
        (loadMore)="load(found().page + 1)"
        (refreshData)="load(1)"
        (reload)="load(1)"
      >
        @for (group of groups(); track $index) {
          @if (group.month) {
            <pxa-section-heading [label]="group.month" />
          }
          <ul pxaRows>
            @for (request of group.requests; track request.value.id) {
              <li><selmo-time-off-team-requests-list-item [approvalRequest]="request" /></li>
            }
          </ul>
        }
      </pxa-infinite-list>
    }
  `,
})
export class SelmoTimeOffTeamRequestsListComponent {
  private readonly store = inject(Store);
  private readonly language = activeLanguage();

  protected readonly isRefused = this.store.selectSignal(selectSelmoErrorDetected);
  protected readonly requests = this.store.selectSignal(selectSelmoTeamRequests);
  protected readonly found = this.store.selectSignal(selectSelmoTeamFound);
  private readonly filters = this.store.selectSignal(selectSelmoTeamRequestFilters);
  protected readonly groups = computed(() => {
    if (this.filters()?.sortBy === SelmoTimeOffRequestUtils.SORT_TYPES.DATE_SUBMITTED)
      return [{ month: '', requests: this.requests() }];
    const months = new Intl.DateTimeFormat(this.language(), { month: 'long', timeZone: 'UTC' });
    return byMonth(this.requests(), (day) => months.format(Date.parse(day)));
  });

  constructor() {
    this.store.dispatch(SelmoTeamTimeOffActions.openSelmoTeamRequests());
  }

  protected load(page: number): void {
    const filters = this.filters();
    if (filters)
      this.store.dispatch(SelmoTeamTimeOffActions.loadSelmoTeamTimeOffRequests({ payload: { filters, page } }));
    else this.store.dispatch(SelmoTeamTimeOffActions.openSelmoTeamRequests());
  }
}
