import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { formChange } from '../../../core/changes/form-change';
import { today } from '../../../core/dates/instant';
import { FormComponent } from '../../../ui-kit/forms/form.component';
import { ListPlaceholderComponent } from '../../../ui-kit/list/list-placeholder.component';
import { ListSpinnerComponent } from '../../../ui-kit/list/list-spinner.component';
import { getCurrentTaPersonaId } from '../shared/component-companies.state';
import { LaborMetricChoicesFacade, provideWfmComponents } from '../shared/labor-metrics/labor-metric-choices.facade';
import {
  getLaborMetricGroups,
  getPrimaryLaborMetricChoices,
  laborMetricActions,
} from '../shared/labor-metrics/labor-metric-choices.state';
import { laborMetricEntries, laborMetricValue } from '../timesheets/components/labor-metric-entries';
import { WfmLaborMetricGroupComponent } from '../timesheets/components/wfm-labor-metric-group.component';
import { LaborMetricEntry } from '../timesheets/components/wfm-labor-metric.component';
import { LaborMetricSetting, isChoice } from '../shared/domain/labor-metrics';
import { WfmPunch } from '../shared/domain/punch';
import { WfmPunchType } from '../shared/domain/punches';
import { NewPunch } from './new-punch.service';
import { getWfmTimesheetConfigGroupData } from './wfm-time-clock.state';

/** What the employee works on from now on. */
@Component({
  selector: 'pxa-wfm-time-clock-transfer-groups-list',
  imports: [
    FormComponent,
    ListPlaceholderComponent,
    ListSpinnerComponent,
    ReactiveFormsModule,
    TranslocoPipe,
    WfmLaborMetricGroupComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // a modal stands outside the routes that provide it
  providers: [provideWfmComponents()],
  template: `
    <pxa-form
      [title]="'wfm.ta.page.employee.punchClock.transfer.title' | transloco"
      [disableSubmit]="!laborMetrics() || !newPunch.isAllowed()"
      [saving]="change.isSaving()"
    >
      @if (laborMetrics(); as metrics) {
        <form
          novalidate
          data-automation="wfm-time-clock-transfer-groups-list-modal-form"
          [formGroup]="form"
          (ngSubmit)="save()"
        >
          <wfm-labor-metric-group
            [currentPersonaId]="personaId()"
            [timesheetConfigGroup]="configGroup()"
            [laborMericMap]="metrics"
          />
        </form>
      } @else if (groups().error; as error) {
        <pxa-list-placeholder showRetry [error]="error" (retry)="load()" />
      } @else {
        <pxa-list-spinner />
      }
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class WfmTimeClockTransferGroupsListComponent {
  private readonly store = inject(Store);
  protected readonly newPunch = inject(NewPunch);
  protected readonly change = formChange();
  private readonly facade = inject(LaborMetricChoicesFacade);

  /** The one that runs: the form starts from what it is booked to. */
  readonly punch = input<WfmPunch | null>();

  protected readonly form = new FormGroup<Record<string, FormControl>>({});
  protected readonly personaId = this.store.selectSignal(getCurrentTaPersonaId);
  protected readonly configGroup = this.store.selectSignal(getWfmTimesheetConfigGroupData);
  protected readonly groups = computed(() => this.store.selectSignal(getLaborMetricGroups(this.personaId()))());

  private readonly primaryChoices = computed(() =>
    this.store.selectSignal(getPrimaryLaborMetricChoices(this.personaId()))(),
  );
  protected readonly laborMetrics = computed((): Readonly<Record<string, LaborMetricEntry>> | null => {
    const [choices, group] = [this.primaryChoices(), this.configGroup()];
    if (!choices || !group) return null;
    const { laborMetricSettings: settings, laborMetricDisplayType: displayType } = group;
    const valueOf = ({ laborMetric }: LaborMetricSetting) => this.punch()?.laborMetricMap?.[laborMetric.code]?.value;
    return laborMetricEntries({ settings, displayType, primaryChoices: choices, valueOf }, this.facade);
  });

  constructor() {
    effect(() => {
      if (this.personaId()) untracked(() => this.load());
    });
  }

  protected load(): void {
    const personaId = this.personaId();
    if (personaId) this.store.dispatch(laborMetricActions.loadGroups({ payload: { personaId, date: today() } }));
  }

  protected save(): void {
    if (this.form.invalid) return;
    const settings = this.configGroup()?.laborMetricSettings ?? [];
    // what the company doesn't show stays as it is: a value of nothing might end it
    const shown = settings.filter(({ laborMetric: { code } }) => code in this.form.controls);
    const values = shown.map(({ laborMetric: { code } }) => {
      const value = laborMetricValue(this.form.controls[code].value);
      return [code, isChoice(value) ? value.code : value] as const;
    });
    const punch = this.newPunch.of(WfmPunchType.TRANSFER, Object.fromEntries(values));
    if (punch) this.change.dispatch(punch);
  }
}
