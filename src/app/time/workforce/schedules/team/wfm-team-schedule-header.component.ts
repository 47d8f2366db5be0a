import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonTitle } from '@ionic/angular/ion-title';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { OrvoIcon } from '../../../../../ds/orvo-icon';
import { Changes } from '../../../../core/changes/changes.service';
import { FeatureFlagDirectory as flag } from '../../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../../core/flags/feature-flags.service';
import { AppBarComponent } from '../../../../ui-kit/app-bar/app-bar.component';
import { PageAction } from '../../../../ui-kit/page-action/page-action';
import { WfmTeamScheduleDateBarComponent } from '../../timesheets/components/wfm-team-schedule-date-bar.component';
import { WfmScheduleStatus } from '../schedules';
import { teamScheduleActions as actions } from '../schedule.actions';
import { CHANGES_TEAM_SCHEDULE } from '../team-schedule.effects';
import * as select from '../team-schedule.state';
import { isEditable, scheduleStatusKey } from './schedule-status';
import { TeamScheduleModals } from './team-schedule-modals.service';

/** Which team's schedule is on show, how it stands, and which week. */
@Component({
  selector: 'wfm-team-schedule-header',
  imports: [AppBarComponent, IonTitle, OrvoIcon, TranslocoPipe, WfmTeamScheduleDateBarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar defaultHref="/team" [actions]="appBarActions()">
      <ion-title role="heading" aria-level="1">
        @if (!currentScheduleTeamName()) {
          {{ 'mobile.menu.teamSchedule' | transloco }}
        } @else if (showScheduleTeamSelector()) {
          <button type="button" aria-haspopup="dialog" data-automation="schedule-team" (click)="teamClicked()">
            <span>{{ currentScheduleTeamName() }}</span><orvo-icon name="caret-down" aria-hidden="true" />
          </button>
        } @else {
          <span>{{ currentScheduleTeamName() }}</span>
        }
      </ion-title>
      @if (availableTeams()?.length) {
        <p data-automation="schedule-status">
          @if (currentScheduleStatus(); as status) {
            {{ status | transloco }}
          } @else {
            &nbsp;
          }
        </p>
      }
      @if (availableTeams()?.length || filters().from) {
        <wfm-team-schedule-date-bar
          ngProjectAs="ion-toolbar"
          [dateRange]="filterDateRange()"
          [disableNextArrow]="teamScheduleLoading()"
          [disablePreviousArrow]="teamScheduleLoading()"
          (moveBack)="prevWeek()"
          (moveForward)="nextWeek()"
        />
      }
    </pxa-app-bar>
  `,
  styles: `
    :host {
      display: contents;
    }
    button {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_xs);
      max-width: 100%;
      min-height: var(--orvo_sys_touch_target);
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      cursor: pointer;
    }
    button span {
      overflow: hidden;
      text-overflow: ellipsis;
    }
    orvo-icon {
      --orvo_sys_color_icon: currentColor;
      flex: none;
    }
  `,
})
export class WfmTeamScheduleHeaderComponent {
  private readonly store = inject(Store);
  private readonly modals = inject(TeamScheduleModals);
  private readonly PXSEnabled = toSignal(inject(FeatureFlagsService).isOn(flag.WFM_SCHEDULING_PXS_ENABLED));

  private readonly isChanging = inject(Changes).isRunning(CHANGES_TEAM_SCHEDULE);

  private readonly team = this.store.selectSignal(select.getSelectedScheduleTeam);
  /** The week stays where there are no teams, and leads back to where there are. */
  protected readonly filters = this.store.selectSignal(select.getWfmTeamScheduleFilters);
  private readonly status = this.store.selectSignal(select.getCurrentTeamScheduleStatus);
  private readonly teamsLoading = this.store.selectSignal(select.getAvailableScheduleTeamsLoading);
  private readonly schedulesLoading = this.store.selectSignal(select.getTeamSchedulesLoading);

  protected readonly availableTeams = this.store.selectSignal(select.getAvailableScheduleTeamList);
  protected readonly currentScheduleTeamName = computed(() => this.team()?.name);
  protected readonly showScheduleTeamSelector = computed(() => (this.availableTeams()?.length ?? 0) > 1);
  private readonly schedules = this.store.selectSignal(select.getTeamSchedulesState);
  /** Null before the week has come: until then nobody knows whether it is published. */
  protected readonly currentScheduleStatus = computed(() =>
    this.schedules().value ? scheduleStatusKey(this.status()) : null,
  );
  protected readonly filterDateRange = computed(() => {
    const { from: start, to: end } = this.filters();
    return { start, end };
  });
  /** A week begins with its teams. */
  protected readonly teamScheduleLoading = computed(() => this.teamsLoading() || this.schedulesLoading());

  protected readonly appBarActions = computed((): readonly PageAction[] => {
    const status = this.status();
    if (!status) return [];
    const { DRAFT, POSTED, INREVISION } = WfmScheduleStatus;
    const acknowledgements: PageAction = {
      label: { translationKey: 'wfm.sched.page.settings.setup.scheduleTeams.acknowledgements' },
      icon: 'checkmark-done-outline',
      daKey: 'schedule-acknowledgements',
      handler: () => void this.modals.openAcknowledgements(),
    };
    const change: PageAction = isEditable(status)
      ? {
          label: { translationKey: 'wfm.sched.page.schedule.status.publish' },
          icon: 'send-outline',
          daKey: 'publish-schedule',
          disabled: this.isChanging(),
          handler: () => this.changeStatus(POSTED),
        }
      : {
          label: { translationKey: 'wfm.sched.page.schedule.status.revise' },
          icon: 'create-outline',
          daKey: 'revise-schedule',
          disabled: this.isChanging(),
          handler: () => this.changeStatus(INREVISION),
        };
    return [change, ...(this.team()?.acknowledgementEnabled && status !== DRAFT ? [acknowledgements] : [])];
  });

  protected teamClicked(): void {
    void this.modals.openTeamSelect();
  }
  protected prevWeek(): void {
    this.store.dispatch(actions.teamSchedulePrevWeek());
  }
  protected nextWeek(): void {
    this.store.dispatch(actions.teamScheduleNextWeek());
  }
  private changeStatus(postStatus: string): void {
    const payload = { postStatus };
    this.store.dispatch(
      this.PXSEnabled()
        ? actions.changeScheduleStatus({ payload })
        : actions.changeScheduleStatusWithoutPXS({ payload }),
    );
  }
}
