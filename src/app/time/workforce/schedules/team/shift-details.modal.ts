import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { formatTime } from '../../../../core/dates/date-format';
import { AlertsService } from '../../../../core/overlays/alerts.service';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { activeLanguage } from '../../../../core/text/active-language';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { OrvoIcon } from '../../../../../ds/orvo-icon';
import { ListPlaceholderComponent } from '../../../../ui-kit/list/list-placeholder.component';
import { PageAction } from '../../../../ui-kit/page-action/page-action';
import { RowComponent } from '../../../../ui-kit/rows/row.component';
import { RowsComponent } from '../../../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../../../ui-kit/section/section-heading.component';
import { SheetComponent } from '../../../../ui-kit/sheet/sheet.component';
import { TimeAttendanceFormat } from '../../shared/time-attendance-format';
import { teamScheduleActions } from '../schedule.actions';
import { ComplianceRule } from '../schedule.records';
import { ShiftLaborMetric, getShiftLaborMetrics } from '../shift-labor-metrics';
import * as select from '../team-schedule.state';
import { otherDayKey } from './day-status';
import {
  ShiftItem,
  createGetCurrentScheduleDayComplianceViolationsByShiftId,
  createGetCurrentScheduleDayShiftsById,
} from './schedule-day.selectors';
import { formChange } from '../../../../core/changes/form-change';

/** More than these would push the shift itself out of sight. */
const ISSUES_AT_FIRST = 3;

/** One shift of a team, with what speaks against it. */
@Component({
  selector: 'wfm-shift-details',
  imports: [
    ListPlaceholderComponent,
    OrvoIcon,
    RowComponent,
    RowsComponent,
    SectionHeadingComponent,
    SheetComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="assignee()" [subtitle]="dayText()" [actions]="canAddShifts() && shift() ? actions() : []">
      @if (shift()) {
        @if (complianceViolations().length) {
          <pxa-section-heading [label]="issuesTitle()" [actions]="showViewAll() ? viewAll : []" />
          <ul pxaRows>
            @for (issue of violationsForList(); track $index) {
              <li>
                <div pxaRow data-automation="compliance-issue">
                  <orvo-icon
                    rowIcon
                    aria-hidden="true"
                    [class.error]="issue.errorType"
                    [name]="issue.errorType ? 'alert-circle-sharp' : 'warning-sharp'"
                  />
                  {{ getComplianceViolationMessages(issue) }}
                </div>
              </li>
            }
          </ul>
        }
        <pxa-section-heading [label]="'wfm.sched.mobile.page.schedule.shift.shiftDetails' | transloco" />
        <ul pxaRows>
          @for (row of getShiftDisplay(); track row.key) {
            <li>
              <div pxaRow>
                {{ row.value }}<span rowLine>{{ row.key | transloco }}</span>
              </div>
            </li>
          }
        </ul>
        <pxa-section-heading [label]="'wfm.sched.domain.laborMetrics' | transloco" />
        <ul pxaRows class="last">
          @for (entry of laborMetrics(); track entry.key) {
            <li>
              <div pxaRow data-automation="labor-metric-details">
                {{ displayPreference() ? getShiftDescription(entry) : '' }}
                <span rowLine>{{ titleOf(entry) | transloco }}</span>
              </div>
            </li>
          } @empty {
            <li>
              <pxa-list-placeholder kind="empty">{{
                'wfm.sched.controls.table.empty' | transloco
              }}</pxa-list-placeholder>
            </li>
          }
        </ul>
      } @else {
        <pxa-list-placeholder kind="empty">{{ 'wfm.sched.controls.table.empty' | transloco }}</pxa-list-placeholder>
      }
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    .last {
      margin-bottom: var(--orvo_sys_space_l);
    }
    orvo-icon {
      --orvo_sys_color_icon: var(--orvo_sys_color_warning_text);
    }
    .error {
      --orvo_sys_color_icon: var(--orvo_sys_color_important);
    }
  `,
})
export class WfmShiftDetailsComponent {
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);
  private readonly change = formChange();
  private readonly alerts = inject(AlertsService);
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();
  private readonly wfmTimeHelperService = inject(TimeAttendanceFormat);

  readonly id = input.required<string>();
  readonly dayId = input.required<string>();
  /** Whether the schedule may be changed. */
  readonly canAddShifts = input(false);
  /** Opens the form for the shift. */
  readonly edit = input.required<(shift: ShiftItem) => void>();

  private readonly daySelector = computed(() =>
    this.store.selectSignal(select.createGetCurrentScheduleDayById({ id: this.dayId() })),
  );
  protected readonly scheduleDay = computed(() => this.daySelector()());
  private readonly shiftsSelector = computed(() =>
    this.store.selectSignal(createGetCurrentScheduleDayShiftsById({ id: this.dayId() })),
  );
  protected readonly shift = computed(() => this.shiftsSelector()()?.find(({ id }) => id === this.id()));
  protected readonly dayText = computed(() => {
    const date = this.scheduleDay()?.date;
    return date ? this.wfmTimeHelperService.getDayDate(date) : '';
  });

  private readonly rules = this.store.selectSignal(select.getScheduleTeamComplianceRules);
  private readonly ruleTypes = this.store.selectSignal(select.getScheduleComplianceRuleTypes);
  private readonly violationSelectors = computed(() => {
    const errorTypes = [...new Set(this.rules()?.map(({ errorType }) => errorType))];
    const [dayId, shiftId] = [this.dayId(), this.id()];
    return errorTypes.map((errorType) =>
      this.store.selectSignal(createGetCurrentScheduleDayComplianceViolationsByShiftId({ dayId, shiftId, errorType })),
    );
  });
  protected readonly complianceViolations = computed(() => this.violationSelectors().flatMap((issues) => issues()));
  private readonly showsAll = signal(false);
  protected readonly showViewAll = computed(
    () => !this.showsAll() && this.complianceViolations().length > ISSUES_AT_FIRST,
  );
  protected readonly violationsForList = computed(() =>
    this.showViewAll() ? this.complianceViolations().slice(0, ISSUES_AT_FIRST) : this.complianceViolations(),
  );
  protected readonly issuesTitle = computed(
    () =>
      `${this.texts.translate('wfm.sched.page.schedule.filters.warnings.complianceIssues')} (${this.complianceViolations().length})`,
  );
  protected readonly viewAll: readonly PageAction[] = [
    { label: { translationKey: 'pellix.ViewAll' }, isPrimary: true, handler: () => this.viewAllIssues() },
  ];

  protected readonly displayPreference = this.store.selectSignal(select.getCurrentScheduleTeamLaborMetricDisplayType);
  private readonly team = this.store.selectSignal(select.getSelectedScheduleTeam);
  private readonly lmsSettingsWithChoices = computed(() => {
    const teamId = this.team()?.id;
    return teamId ? this.store.selectSignal(select.getLaborMetricSettingsWithChoicesByTeamId({ teamId }))() : null;
  });
  protected readonly laborMetrics = computed(() => {
    const settings = this.lmsSettingsWithChoices()?.map(({ setting }) => setting);
    return getShiftLaborMetrics(this.shift()?.lmMap, settings ?? []);
  });

  protected readonly actions = computed((): readonly PageAction[] => [
    {
      label: { translationKey: 'pellix.Edit' },
      isPrimary: true,
      daKey: 'edit-shift',
      disabled: this.change.isSaving(),
      handler: () => void this.editShift(),
    },
    {
      label: { translationKey: 'wfm.sched.page.schedule.shift.deleteShift' },
      isDestructive: true,
      icon: 'trash-outline',
      daKey: 'delete-shift',
      disabled: this.change.isSaving(),
      handler: () => void this.deleteShift(),
    },
  ]);

  protected viewAllIssues(): void {
    this.showsAll.set(true);
  }
  protected getComplianceViolationMessages({ type, name }: ComplianceRule): string {
    const nameKey = this.ruleTypes()?.find(({ code }) => code === type)?.nameKey;
    const text = nameKey ? this.texts.translate(nameKey) : '';
    return text && text !== nameKey ? text : name;
  }

  protected readonly assignee = computed(() => {
    const { eeid, name } = this.shift() ?? {};
    return eeid && name ? name : this.texts.translate('wfm.sched.page.schedule.shift.unassigned');
  });
  protected readonly getShiftDisplay = computed(() => {
    const shift = this.shift();
    if (!shift) return [];
    const { startTime, endTime, inCharge, note } = shift;
    const otherDay = otherDayKey(shift);
    const [start, end] = [startTime, endTime].map((time) => formatTime(time, this.language()));
    return [
      { key: 'wfm.sched.mobile.page.schedule.shift.assignee', value: this.assignee() },
      {
        key: 'wfm.sched.page.schedule.shift.time',
        value: [`${start} – ${end}`, otherDay && this.texts.translate(otherDay)].filter(Boolean).join(' · '),
      },
      {
        key: 'wfm.sched.page.schedule.shift.inCharge',
        value: this.texts.translate(inCharge ? 'wfm.sched.domain.boolean.yes' : 'wfm.sched.domain.boolean.no'),
      },
      ...(note ? [{ key: 'wfm.sched.page.schedule.shift.note', value: note }] : []),
    ];
  });
  protected getShiftDescription(entry: ShiftLaborMetric): string {
    return this.wfmTimeHelperService.laborMetricDisplayFilter(entry, this.displayPreference());
  }
  protected titleOf({ key }: ShiftLaborMetric): string {
    return this.wfmTimeHelperService.getSchedLaborMetricTitle(key);
  }

  /** The form takes this one's place: what it shows is old once the shift is saved. */
  protected async editShift(): Promise<void> {
    const [edit, shift] = [this.edit(), this.shift()];
    if (!shift) return;
    await this.modals.dismiss();
    edit(shift);
  }

  protected async deleteShift(): Promise<void> {
    const isSure = await this.alerts.ask(
      { message: 'wfm.sched.page.schedule.shift.deleteShift.question' },
      { cancel: 'pellix.Cancel', confirm: 'wfm.sched.page.schedule.shift.deleteShift', isDestructive: true },
    );
    if (!isSure) return;
    this.change.dispatch(teamScheduleActions.deleteShift({ payload: { shiftId: this.id() } }));
  }
}
