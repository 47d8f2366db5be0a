import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { CaptionPipe } from '../../../../core/text/caption.pipe';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { OrvoIcon } from '../../../../../ds/orvo-icon';
import { AppBarComponent } from '../../../../ui-kit/app-bar/app-bar.component';
import { DateRangeToolbarComponent } from '../../../../ui-kit/display/date-range-toolbar.component';
import { PageAction } from '../../../../ui-kit/page-action/page-action';
import { getComponentCompaniesLoading, getCurrentSchedCompany } from '../../shared/component-companies.state';
import { getWfmPersonaLoading } from '../../shared/personas.state';
import { ComponentCompany } from '../../shared/wfm-company.actions';
import * as select from '../employee-schedule.state';
import { ShiftRequestModals } from '../requests/shift-request-modals.service';
import { employeeScheduleActions as actions } from '../schedule.actions';
import { OwnSchedule } from './own-schedule.service';

/** Which of the employee's teams is on show, which week, and what can be done with it. */
@Component({
  selector: 'wfm-employee-schedule-header',
  imports: [CaptionPipe, AppBarComponent, DateRangeToolbarComponent, IonToolbar, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'wfm.sched.page.schedule.title' | transloco" [actions]="getActions()">
      <ng-container ngProjectAs="pxa-company-selector">
        @if (hasTeams()) {
          <ion-toolbar>
            <button type="button" aria-haspopup="dialog" data-automation="schedule-team" (click)="showTeamSelector()">
              <span class="spoken">{{ 'wfm.sched.page.schedule.team' | transloco | pxaCaption }} </span>{{ teamName() }}
              <orvo-icon name="caret-down" aria-hidden="true" />
            </button>
          </ion-toolbar>
        }
        @if (hasTeams() || schedule.week()) {
          <pxa-date-range-toolbar
            [dateRange]="week()"
            [disableNextArrow]="isLoading()"
            [disablePreviousArrow]="isLoading()"
            (moveBack)="prevWeek()"
            (moveForward)="nextWeek()"
          />
        }
      </ng-container>
    </pxa-app-bar>
  `,
  styleUrl: '../../shared/company-select-header.css',
})
export class WfmEmployeeScheduleHeaderComponent {
  private readonly store = inject(Store);
  private readonly texts = inject(ShownTexts);
  private readonly overlays = inject(OverlayOpener);
  private readonly requests = inject(ShiftRequestModals);
  protected readonly schedule = inject(OwnSchedule);

  private readonly company = this.store.selectSignal(getCurrentSchedCompany);
  private readonly name = this.store.selectSignal(select.getCurrentScheduleTeamName);
  private readonly hasShifts = this.store.selectSignal(select.hasEmployeeCurrentScheduleShifts);
  private readonly loading = [
    getWfmPersonaLoading,
    getComponentCompaniesLoading,
    select.getPersonaScheduleLoading,
    select.getEmployeeScheduleTeamConfigurationIsLoading,
    select.getScheduleTeamsIsLoading,
  ].map((flag) => this.store.selectSignal(flag));

  protected readonly isLoading = computed(() => this.loading.some((flag) => flag()));
  protected readonly hasTeams = computed(() => !!this.schedule.teams()?.length);
  /** It stays where there are no teams, and leads back to where there are. */
  protected readonly week = computed(() => {
    const { startDate: start, endDate: end } = this.schedule.week() ?? {};
    return { start, end };
  });
  protected readonly teamName = computed(() => {
    const company = this.company();
    return this.schedule.isOfAllTeams() && company ? this.getAllTeamName(company) : (this.name() ?? '');
  });

  protected readonly getActions = computed((): readonly PageAction[] => {
    const [configuration, isPosted] = [this.schedule.configuration(), this.schedule.isPosted()];
    const canSwap = !!configuration?.shiftSwappingEnabled;
    const candidates = [
      [
        'wfm.sched.page.schedule.acknowledgement.acknowledge',
        () => this.schedule.acknowledgeSchedule(),
        this.schedule.needsAcknowledgement() && !this.schedule.isAcknowledging(),
      ],
      [
        'wfm.sched.page.request.scheduleChange',
        () => void this.requests.requestScheduleChange(),
        canSwap && configuration.scheduleExists && isPosted && this.hasShifts(),
      ],
      ['wfm.sched.mobile.page.request.list.view', () => this.schedule.viewChangeRequests(), canSwap],
      [
        'wfm.sched.page.schedule.title.coWorkerSchedule',
        () => this.schedule.viewCoworkerSchedule(),
        this.schedule.canSeeCoworkers(),
      ],
    ] as const;
    return candidates.flatMap(([translationKey, handler, isEnabled]) =>
      isEnabled ? [{ label: { translationKey }, handler }] : [],
    );
  });

  protected showTeamSelector(): void {
    void this.overlays.openModal(async () => {
      const { WfmScheduleCompanySelectModalComponent } = await import('../schedule-company-select.modal');
      return { component: WfmScheduleCompanySelectModalComponent, cssClass: 'lum-filter' };
    });
  }
  protected prevWeek(): void {
    this.store.dispatch(actions.employeeSchedulePrevWeek());
  }
  protected nextWeek(): void {
    this.store.dispatch(actions.employeeScheduleNextWeek());
  }
  private getAllTeamName({ name }: ComponentCompany): string {
    return `${this.texts.translate('wfm.sched.page.team.allTeams')} (${name})`;
  }
}
