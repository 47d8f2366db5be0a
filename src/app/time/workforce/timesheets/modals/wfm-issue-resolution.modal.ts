import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { FieldMessages } from '../../../../ui-kit/forms/field-messages';
import { FormMessages } from '../../../../ui-kit/forms/nested-form.directive';
import { oneOf } from '../../../../ui-kit/selector/fixed-options';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { WfmIssueLinesComponent } from '../components/wfm-issue-lines.component';
import { getPersonaTimeCodes, personaChoicesActions } from '../core/persona-choices.state';
import { IssueResolution, timesheetActions } from '../core/timesheet.actions';
import { ALL_DAYS, IssueResolutionType, TimeCodeChoice, TimesheetDayIssue } from '../core/timesheet.records';
import {
  getWfmEmployeeTimesheetConfigGroup,
  getWfmEmployeeTimesheetsCurrentFilters,
} from '../core/timesheet.selectors';
import { WfmIssueResolution, dayOfIssue, momentOfMissingPunch, resolutionsOf } from '../domain/issue-resolution';
import { hoursOn, isOfferedOn } from '../domain/time-entry';
import { TimesheetIssueType, TimesheetsApiService } from '../timesheets-api.service';
import { formChange } from '../../../../core/changes/form-change';
import { endOf, noLengthMessage } from './span-end';

const LABELS = {
  resolver: 'wfm.ta.page.manager.timesheet.issues.resolution.modal.resolver',
  punchIn: 'wfm.ta.domain.punch.type.checkIn',
  punchOut: 'wfm.ta.domain.punch.type.checkOut',
  timeCode: 'wfm.ta.page.manager.timesheet.issues.timeCode',
} as const;

/** A manager puts right what is wrong with somebody's day. */
@Component({
  selector: 'wfm-issue-resolution',
  imports: [UiKitSharedModule, WfmIssueLinesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      [saving]="change.isSaving()"
      submitLabel="wfm.ta.controls.form.action.resolve"
      [title]="'wfm.ta.page.manager.timesheet.issues.resolution.modal.title' | transloco"
    >
      <wfm-issue-lines [issue]="issue()" [issueTypes]="issueTypes() ?? []" />
      <form nestedForm novalidate [formGroup]="form" [messages]="messages()" (ngSubmit)="resolve()">
        <h2>{{ 'wfm.ta.controls.form.action.resolve.issue' | transloco }}</h2>
        <pxa-form-item>
          <pxa-select
            formControlName="selectedResolution"
            required
            [label]="labels.resolver | transloco"
            [placeholder]="select | transloco"
            [config]="resolutionConfig()"
          />
        </pxa-form-item>
        @switch (selectedResolution()) {
          @case (kinds.ADD_PUNCH) {
            <pxa-form-item [wrapInItem]="false">
              <pxa-datetime-picker
                formControlName="punchTime"
                presentation="time"
                required
                [label]="resolutionLabel() | transloco"
                [placeholder]="select | transloco"
                [displayTimezone]="issue().timeZone"
              />
            </pxa-form-item>
          }
          @case (kinds.ADD_PUNCH_PAIR) {
            <pxa-form-row>
              <pxa-form-item [wrapInItem]="false">
                <pxa-datetime-picker
                  formControlName="punchPairIn"
                  presentation="time"
                  required
                  [label]="labels.punchIn | transloco"
                  [placeholder]="select | transloco"
                  [displayTimezone]="issue().timeZone"
                />
              </pxa-form-item>
              <pxa-form-item [wrapInItem]="false">
                <pxa-datetime-picker
                  formControlName="punchPairOut"
                  presentation="time"
                  required
                  [label]="labels.punchOut | transloco"
                  [placeholder]="select | transloco"
                  [displayTimezone]="issue().timeZone"
                />
              </pxa-form-item>
            </pxa-form-row>
          }
          @case (kinds.CHANGE_TIME_CODE) {
            @if (timeCodes().value) {
              <pxa-form-item>
                <pxa-select
                  formControlName="selectedTimeCode"
                  required
                  [label]="labels.timeCode | transloco"
                  [placeholder]="select | transloco"
                  [config]="timeCodeConfig()"
                />
              </pxa-form-item>
            } @else if (timeCodes().error) {
              <pxa-list-placeholder showRetry [error]="timeCodes().error" (retry)="loadTimeCodes()" />
            } @else {
              <pxa-list-spinner [wrapInCard]="false" />
            }
          }
        }
      </form>
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
    form {
      display: grid;
      gap: 20px;
      margin-top: var(--orvo_sys_space_xl);
    }
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_heading);
    }
  `,
})
export class WfmIssueResolutionModal {
  private readonly store = inject(Store);
  protected readonly change = formChange();
  private readonly api = inject(TimesheetsApiService);
  private readonly say = inject(FieldMessages);

  readonly issue = input.required<TimesheetDayIssue>();
  readonly issueTypes = input<readonly TimesheetIssueType[] | null>();
  readonly resolutionTypes = input<readonly IssueResolutionType[] | null>();
  /** Whose issue it is, and of which day, where that isn't the day on the day page. */
  readonly personaId = input<string>();
  readonly date = input<string>();

  protected readonly labels = LABELS;
  protected readonly select = 'wfm.ta.controls.form.action.select';
  protected readonly kinds = WfmIssueResolution;
  private readonly punchPairIn = new FormControl<string | null>(null, Validators.required);
  private readonly noLength = noLengthMessage();
  protected readonly form = new FormGroup({
    selectedResolution: new FormControl<string | null>(null, Validators.required),
    punchTime: new FormControl<string | null>(null, Validators.required),
    punchPairIn: this.punchPairIn,
    punchPairOut: endOf(
      this.punchPairIn,
      () => ({ date: this.day(), timeZone: this.issue().timeZone }),
      Validators.required,
    ),
    selectedTimeCode: new FormControl<TimeCodeChoice | null>(null, Validators.required),
  });

  private readonly filters = this.store.selectSignal(getWfmEmployeeTimesheetsCurrentFilters);
  private readonly day = computed(() => {
    const { currentDate } = this.filters();
    return dayOfIssue(this.issue(), this.date() ?? (currentDate === ALL_DAYS ? null : currentDate));
  });

  private readonly resolutionOptions = computed(() => resolutionsOf(this.issue(), this.resolutionTypes() ?? []));
  protected readonly resolutionConfig = computed(() =>
    oneOf(
      LABELS.resolver,
      this.resolutionOptions().map(({ code, nameKey }) => ({
        value: code,
        label: { translationKey: `wfm.ta.${nameKey}` },
      })),
    ),
  );
  protected readonly selectedResolution = toSignal(this.form.controls.selectedResolution.valueChanges);
  protected readonly resolutionLabel = computed(() => {
    const chosen = this.resolutionOptions().find(({ code }) => code === this.selectedResolution());
    return chosen ? `wfm.ta.${chosen.nameKey}` : '';
  });

  protected readonly timeCodes = this.store.selectSignal(getPersonaTimeCodes);
  private readonly configGroup = this.store.selectSignal(getWfmEmployeeTimesheetConfigGroup);
  protected readonly timeCodeConfig = computed(() => {
    const offered = (this.timeCodes().value ?? []).filter((timeCode) => isOfferedOn(this.day(), timeCode));
    const displayType = this.configGroup()?.timeCodeDisplayType;
    const options = offered.map((value) => ({
      value,
      label: { value: this.api.laborMetricDisplayFilter(value, displayType) },
    }));
    // they are loaded anew whenever they are asked for
    return { ...oneOf(LABELS.timeCode, options), valueComparator: (choice: TimeCodeChoice | null) => choice?.id };
  });

  protected readonly messages = computed((): FormMessages => ({
    selectedResolution: this.say.of(LABELS.resolver),
    punchTime: this.say.of('wfm.ta.domain.punch.time'),
    punchPairIn: this.say.of(LABELS.punchIn),
    punchPairOut: { ...this.say.of(LABELS.punchOut), ...this.noLength() },
    selectedTimeCode: this.say.of(LABELS.timeCode),
  }));

  constructor() {
    effect(() => {
      const chosen = this.selectedResolution();
      untracked(() => {
        this.askFor(chosen);
        if (chosen === WfmIssueResolution.CHANGE_TIME_CODE) this.loadTimeCodes();
      });
    });
  }

  /** Only what is on show counts. */
  private askFor(chosen: string | null | undefined): void {
    const { punchTime, punchPairIn, punchPairOut, selectedTimeCode } = this.form.controls;
    const fields: readonly (readonly [string, AbstractControl])[] = [
      [WfmIssueResolution.ADD_PUNCH, punchTime],
      [WfmIssueResolution.ADD_PUNCH_PAIR, punchPairIn],
      [WfmIssueResolution.ADD_PUNCH_PAIR, punchPairOut],
      [WfmIssueResolution.CHANGE_TIME_CODE, selectedTimeCode],
    ];
    for (const [kind, control] of fields) {
      if (kind === chosen) control.enable();
      else control.disable();
    }
  }

  protected loadTimeCodes(): void {
    const [personaId, date] = [this.personaId() ?? this.filters().personaId, this.day()];
    if (personaId && date) this.store.dispatch(personaChoicesActions.load({ payload: { personaId, date } }));
  }

  protected resolve(): void {
    const resolution = this.form.valid ? this.resolution() : null;
    if (!resolution) return;
    const payload = { issueId: this.issue().id, resolution, isOfTeam: !!this.personaId() };
    this.change.dispatch(timesheetActions.wfmApiResolveTimesheetIssue({ payload }));
  }

  private resolution(): IssueResolution | null {
    const typed = this.form.getRawValue();
    const [resolutionType, issue, day] = [typed.selectedResolution, this.issue(), this.day()];
    if (!resolutionType) return null;
    switch (resolutionType) {
      case WfmIssueResolution.ADD_PUNCH: {
        const moment = momentOfMissingPunch(issue, typed.punchTime, day);
        return moment && { resolutionType, punchTimes: [moment] };
      }
      case WfmIssueResolution.ADD_PUNCH_PAIR: {
        const hours = day && hoursOn(day, typed.punchPairIn, typed.punchPairOut, issue.timeZone);
        return hours && { resolutionType, punchTimes: [hours.startTime, hours.endTime] };
      }
      case WfmIssueResolution.CHANGE_TIME_CODE: {
        const { id, code } = typed.selectedTimeCode ?? {};
        return id !== undefined && code !== undefined ? { resolutionType, timeCode: { id, code } } : null;
      }
      default:
        return { resolutionType };
    }
  }
}
