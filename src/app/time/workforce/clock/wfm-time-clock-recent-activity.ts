import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { OrvoIcon } from '../../../../ds/orvo-icon';
import { today } from '../../../core/dates/instant';
import { OverlayOpener } from '../../../core/overlays/overlay-opener.service';
import { InfiniteListComponent } from '../../../ui-kit/list/infinite-list.component';
import { RowComponent } from '../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../../ui-kit/section/section-heading.component';
import { SectionComponent } from '../../../ui-kit/section/section.component';
import { companySelectors, getCurrentTaPersonaId } from '../shared/component-companies.state';
import { wfmCompanyActions } from '../shared/wfm-company.actions';
import { displayLaborMetricChoice } from '../shared/domain/labor-metrics';
import { WfmPunch } from '../shared/domain/punch';
import {
  ACTIVE_OUTSIDE_FENCE,
  NOT_WITHIN_GEOFENCE,
  PASSIVE_OUTSIDE_FENCE,
  punchNameKey,
} from '../shared/domain/punches';
import { WfmTimeClockDateFormatterPipe } from './wfm-time-clock-formats';
import {
  getWfmPunchesError,
  getWfmSortedFilteredPunches,
  getWfmTimesheetConfigGroupData,
  hasMoreWfmPunches,
  isWfmPunchesLoading,
  wfmTimeClockActions as actions,
} from './wfm-time-clock.state';

interface Mark {
  readonly icon: string;
  readonly look: 'refused' | 'warning' | 'place';
}

/** One punch of the list; a tap shows all that is known of it. */
@Component({
  selector: 'wfm-time-clock-recent-activity-list-item',
  imports: [OrvoIcon, RowComponent, TranslocoPipe, WfmTimeClockDateFormatterPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button pxaRow type="button" data-automation="time-clock-recent-activity-item" (click)="open()">
      {{ punch().timestamp | wfmTimeClockDateFormatter }}
      @if (mark(); as shown) {
        <orvo-icon rowValue aria-hidden="true" [name]="shown.icon" [class]="shown.look" />
      }
      <span rowLine>{{ nameKey() | transloco }}</span>
      @if (laborMetrics(); as text) {
        <span rowLine data-automation="time-clock-recent-activity-lms">{{ text }}</span>
      }
      @if (isOutside()) {
        <span rowLine data-automation="time-clock-recent-activity-warning">{{ outsideKey | transloco }}</span>
      }
    </button>
  `,
  styles: `
    :host {
      display: block;
    }
    orvo-icon {
      align-self: center;
      font-size: 1.25rem;
    }
    .refused {
      --orvo_sys_color_icon: var(--orvo_sys_color_important);
    }
    .warning {
      --orvo_sys_color_icon: var(--orvo_sys_color_warning);
    }
    .place {
      --orvo_sys_color_icon: var(--orvo_sys_color_brand_onLight);
    }
  `,
})
export class WfmTimeClockRecentActivityListItemComponent {
  private readonly overlays = inject(OverlayOpener);
  private readonly configGroup = inject(Store).selectSignal(getWfmTimesheetConfigGroupData);

  readonly punch = input.required<WfmPunch>();

  protected readonly outsideKey = NOT_WITHIN_GEOFENCE;
  protected readonly nameKey = computed(() => punchNameKey(this.punch().type) ?? '');
  protected readonly laborMetrics = computed(() =>
    this.getDisplayStringForAllLaborMetricChoiceOfThisPunch(this.configGroup()?.laborMetricDisplayType),
  );
  protected readonly isOutside = computed(() =>
    [PASSIVE_OUTSIDE_FENCE, ACTIVE_OUTSIDE_FENCE].includes(this.punch().geofenceProcessingResult ?? ''),
  );
  protected readonly mark = computed((): Mark | null => {
    const { geofenceProcessingResult, latitude, longitude } = this.punch();
    if (geofenceProcessingResult === ACTIVE_OUTSIDE_FENCE) return { icon: 'alert-circle-sharp', look: 'refused' };
    if (geofenceProcessingResult === PASSIVE_OUTSIDE_FENCE) return { icon: 'warning-sharp', look: 'warning' };
    return latitude && longitude ? { icon: 'location-sharp', look: 'place' } : null;
  });

  getDisplayStringForAllLaborMetricChoiceOfThisPunch(displayType?: string | null): string {
    return Object.values(this.punch().laborMetricMap ?? {})
      .flatMap((entry) => entry?.value || [])
      .map((value) => (typeof value === 'object' ? displayLaborMetricChoice(value, displayType) : String(value)))
      .join(', ');
  }

  protected open(): void {
    const punch = this.punch();
    void this.overlays.openModal(async () => {
      const { WfmViewPunchModal } = await import('../timesheets/punches/wfm-view-punch.modal');
      return { component: WfmViewPunchModal, componentProps: { punch, fromTimeClock: true }, cssClass: 'lum-form' };
    });
  }
}

/** The punches since the user last came to work. */
@Component({
  selector: 'wfm-time-clock-recent-activity-list-summary',
  imports: [
    InfiniteListComponent,
    RowsComponent,
    SectionComponent,
    SectionHeadingComponent,
    TranslocoPipe,
    WfmTimeClockRecentActivityListItemComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section>
      <pxa-section-heading [label]="'wfm.ta.page.employee.punchClock.recentActivity' | transloco" />
      <pxa-infinite-list
        messageWrapInCard
        lblEmptyToken="mobile.time.noPunchFound"
        lblErrorToken="mobile.punches.error.message"
        [items]="punches()"
        [loading]="loading()"
        [hasMore]="hasMore()"
        [error]="error()"
        (refreshData)="refreshData()"
        (reload)="refreshData()"
      >
        <ul pxaRows>
          @for (punch of punches(); track punch.id ?? punch.timestamp) {
            <li><wfm-time-clock-recent-activity-list-item data-automation="punch-item" [punch]="punch" /></li>
          }
        </ul>
      </pxa-infinite-list>
    </pxa-section>
  `,
})
export class WfmTimeClockRecentActivityListSummaryComponent {
  private readonly store = inject(Store);

  protected readonly punches = this.store.selectSignal(getWfmSortedFilteredPunches);
  private readonly areLoading = this.store.selectSignal(isWfmPunchesLoading);
  private readonly hasNoCompany = this.store.selectSignal(companySelectors.ta.hasNone);
  protected readonly loading = computed(() => this.areLoading() && !this.hasNoCompany());
  protected readonly hasMore = this.store.selectSignal(hasMoreWfmPunches);
  protected readonly error = this.store.selectSignal(getWfmPunchesError);
  private readonly personaId = this.store.selectSignal(getCurrentTaPersonaId);
  /** What is allowed follows the day on which the clock was opened. */
  private readonly date = today();

  protected refreshData(): void {
    const personaId = this.personaId();
    this.store.dispatch(actions.resetRecentActivity());
    if (personaId === null) {
      this.store.dispatch(wfmCompanyActions.loadMissing({ payload: { product: 'ta' } }));
      return;
    }
    this.store.dispatch(actions.loadMyTimesheetConfigGroup({ payload: { personaId, date: this.date } }));
    this.store.dispatch(actions.refreshPunches({ payload: { personaId } }));
  }
}
