/*
 * Shows the start of the team time-off area, with one section of requests per kind, a few rows in
 * each and a link to the full list. Everything on screen is derived by signals from the store. The
 * unfiltered list is grouped by status code, SECTIONS tells which codes belong to which section,
 * and the numbers in the headings come from a separately loaded count. The component never fetches
 * by itself: it dispatches actions, and the first load is started by an effect when the page is
 * navigated to.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { FailureBoardComponent } from '../../../ui-kit/banner/failure-board.component';
import { ListPlaceholderComponent } from '../../../ui-kit/list/list-placeholder.component';
import { ListSpinnerComponent } from '../../../ui-kit/list/list-spinner.component';
import { RowsComponent } from '../../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../../ui-kit/section/section-heading.component';
import { TEAM_TIME_OFF_REQUESTS_PAGE } from '../../shared/off/time-off.pages';
import { TavroRequestFilter as kind, TavroRequestStatus as status } from '../off/tavro-time-off.model';
import { TAVRO_SUMMARY_ITEMS } from '../shared/tavro-api.constants';
import { TavroTeamTimeOffListItemComponent } from './tavro-team-list-item';
import * as team from './tavro-team.state';

const DECIDED = [
  status.APPROVED,
  status.DECLINED,
  status.CANCELED,
  status.PARTIALLY_APPROVED,
  status.PARTIALLY_DECLINED,
  status.REMOVED,
];
/**
 * The order here is the order on the page. The type has three uses: it tracks the section in the
 * template, picks its number out of the counts and becomes the route parameter of the full list,
 * so it must be unique and match the keys of the counts.
 */
const SECTIONS = [
  {
    type: kind.NEW,
    header: 'mobile.time.teamTimeOff.new',
    empty: 'mobile.time.teamTimeOff.noNewRequestMessage',
    codes: [status.PENDING],
  },
  {
    type: kind.MODIFIED_PENDING,
    header: 'mobile.time.teamTimeOff.modifyPending',
    empty: 'mobile.time.teamTimeOff.noModifyRequestMessage',
    codes: [status.MODIFY_PENDING],
  },
  {
    type: kind.CANCEL_PENDING,
    header: 'mobile.time.teamTimeOff.cancelPending',
    empty: 'mobile.time.teamTimeOff.noCancelRequestMessage',
    codes: [status.CANCEL_PENDING],
  },
  {
    type: kind.HISTORY,
    header: 'mobile.time.teamTimeOff.history',
    empty: 'mobile.time.timeoff.noRequests',
    codes: DECIDED,
  },
] as const;

/** What waits for the manager, kind by kind, and what was decided last. */
@Component({
  selector: 'tavro-team-time-off-overview',
  imports: [
    FailureBoardComponent,
    ListPlaceholderComponent,
    ListSpinnerComponent,
    RowsComponent,
    SectionHeadingComponent,
    TavroTeamTimeOffListItemComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-failure-board indented [loads]="loads()" />
    @for (section of sections(); track section.type) {
      <pxa-section-heading [label]="(section.header | transloco) + section.count" [actions]="section.actions" />
      @if (section.rows.length > 0) {
        <ul pxaRows>
          @for (request of section.rows; track request.requestId) {
            <li><tavro-team-time-off-list-item [listItemInfo]="request" /></li>
          }
        </ul>
      } @else if (shown().loading) {
        <pxa-list-spinner rows="2" />
      } @else if (shown().error) {
        <pxa-list-placeholder showRetry [error]="shown().error" (retry)="reload()">{{
          'mobile.core.error' | transloco
        }}</pxa-list-placeholder>
      } @else {
        <pxa-list-placeholder kind="empty">{{ section.empty | transloco }}</pxa-list-placeholder>
      }
    }
  `,
})
export class TavroTeamTimeOffOverviewComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);

  /**
   * The empty object stands for the list without type and name, the same one that reload asks for.
   * If the two differed, the answer would be stored for another list than the one selected here.
   */
  protected readonly shown = this.store.selectSignal(team.selectTeamRequestsOf({}));
  private readonly byCode = computed(() => team.byStatusCode(this.shown().rows));
  /**
   * Read for the state of the counts request, so that the failure board can offer to repeat just
   * that one.
   */
  private readonly kept = this.store.selectSignal(team.selectTavroTeamTimeOff);
  private readonly counts = this.store.selectSignal(team.selectTeamPendingCounts);
  protected readonly sections = computed(() =>
    SECTIONS.map(({ type, header, empty, codes }) => {
      // Rows come out in the order of the codes. A code without requests has no entry in the
      // grouping, hence the fallback to an empty list.
      const all = codes.flatMap((code) => this.byCode()[code] ?? []);
      const counts = this.counts();
      // Until counts have arrived the heading stands without a number. With 16 new requests it
      // ends in " (16)", even though fewer rows are shown beneath. History has no number, because
      // what is counted is what still waits.
      const count = type !== kind.HISTORY && counts ? ` (${counts[type]})` : '';
      const viewAll = {
        label: { translationKey: 'mobile.inbox.viewAll' },
        isPrimary: true,
        handler: () => this.gotoTeamTimeOffRequestsList(type),
      };
      // The link to the full list depends on the rows, so an empty, loading or failed section
      // offers none.
      const rows = all.slice(0, TAVRO_SUMMARY_ITEMS);
      return { type, header, empty, rows, count, actions: rows.length > 0 ? [viewAll] : [] };
    }),
  );

  /** Rows and counts that stay after a failed load may show as open what was just decided. */
  protected readonly loads = computed(() =>
    this.shown().rows.length > 0
      ? [
          { state: this.shown(), load: () => this.reload() },
          { state: this.kept().pendingCounts, load: () => this.store.dispatch(team.LoadPendingRequestCount()) },
        ]
      : [],
  );

  /**
   * Asks for the list without type and name. The counts are left alone, since they have their own
   * entry in loads.
   */
  protected reload(): void {
    this.store.dispatch(team.LoadTeamRequests({ payload: { page: 1 } }));
  }
  /**
   * The list page and the effect that fills it both read this type back from the route.
   */
  private gotoTeamTimeOffRequestsList(type: kind): void {
    this.navigation.forward(TEAM_TIME_OFF_REQUESTS_PAGE, { params: { type } });
  }
}
