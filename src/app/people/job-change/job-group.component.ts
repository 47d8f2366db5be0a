import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { OptionSelectorMode, SelectorConfig } from '../../ui-kit/selector/selector.model';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { APPLY, oneCodeOf, oneRecordOf } from './choices';
import { JobChangeFormData } from './job-change.model';
import { JobFields, NO_JOB_GROUP } from './job-fields';
import { ManagerOptions } from './manager-options';

/** The job in the form of a change. */
@Component({
  selector: 'pxa-job-group',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div [formGroup]="fields().group">
      <pxa-form-item>
        <pxa-select formControlName="jobGroup" [config]="jobGroups()" [label]="'pellix.JobGroup' | transloco" />
      </pxa-form-item>
      <pxa-form-item>
        <pxa-select formControlName="job" required [config]="jobs()" [label]="'pellix.NewJob' | transloco" />
      </pxa-form-item>
      <pxa-text-field
        [control]="fields().group.controls.alternateTitle"
        [label]="'pellix.AlternateTitle' | transloco"
      />
      <pxa-form-item>
        <pxa-select
          formControlName="hourlySalaried"
          required
          [config]="hourlySalaried()"
          [label]="'pellix.HourlySalaried' | transloco"
        />
      </pxa-form-item>
      <pxa-form-item>
        <pxa-select
          formControlName="fullPartTime"
          required
          [config]="fullPartTime()"
          [label]="'pellix.FullPartTime' | transloco"
        />
      </pxa-form-item>
      <pxa-form-item>
        <pxa-select
          formControlName="employeeType"
          required
          [config]="employeeTypes()"
          [label]="'pellix.EmployeeType' | transloco"
        />
      </pxa-form-item>
      <pxa-form-item>
        <pxa-select
          formControlName="manager"
          [clearInput]="true"
          [config]="managers()"
          [label]="'pellix.Manager' | transloco"
        />
      </pxa-form-item>
      <pxa-text-field
        [control]="fields().group.controls.employeeNumber"
        [label]="'pellix.EmployeeNumber' | transloco"
      />
      <ng-container formGroupName="orgLevels">
        @for (level of orgLevels(); track level.name) {
          <pxa-form-item>
            <pxa-select
              [clearInput]="level.isUntold"
              [config]="level.config"
              [formControlName]="level.name"
              [label]="level.label"
            />
          </pxa-form-item>
        }
      </ng-container>
    </div>
  `,
  styles: `
    div {
      display: grid;
      gap: 20px;
    }
  `,
})
export class JobFormGroupComponent {
  private readonly people = inject(PXEmployeeService);

  readonly fields = input.required<JobFields>();
  readonly data = input.required<JobChangeFormData>();

  protected readonly jobGroups = computed(() =>
    oneRecordOf(
      { translationKey: 'pellix.JobGroup' },
      [NO_JOB_GROUP, ...this.data().jobGroups],
      ({ code, description }) => (code ? { value: description || code } : { translationKey: 'pellix.None' }),
      ({ code }) => code,
    ),
  );
  protected readonly jobs = computed(() =>
    oneRecordOf(
      { translationKey: 'pellix.NewJob' },
      this.fields().offeredJobs(),
      ({ code, description }) => ({ value: description || code }),
      ({ code }) => code,
    ),
  );
  protected readonly hourlySalaried = computed(() =>
    oneCodeOf('pellix.HourlySalaried', this.data().hourlySalariedList),
  );
  protected readonly fullPartTime = computed(() => oneCodeOf('pellix.FullPartTime', this.data().fullPartTimeList));
  protected readonly employeeTypes = computed(() => oneCodeOf('pellix.EmployeeType', this.data().employeeTypes));

  protected readonly managers = computed((): SelectorConfig => {
    const { id, companyId } = this.data().profile;
    const options = new ManagerOptions(this.people, id, companyId);
    return {
      mode: OptionSelectorMode.SINGLE_SELECT,
      title: { translationKey: 'pellix.Manager' },
      searchPlaceholder: { translationKey: 'pellix.Search' },
      enableSearch: true,
      useClientSearchLogic: true,
      valueComparator: (manager: { readonly id: string }) => manager.id,
      actions: APPLY,
      optionsSource: options,
      onSearchInput: (text) => options.search(text),
      onDismiss: () => options.search(''),
    };
  });

  protected readonly orgLevels = computed(() =>
    this.data().orgLevels.map(({ level, label, values }) => ({
      name: level,
      label: label ?? '',
      // "None" would take away a place that isn't offered any more
      isUntold: !this.fields().firstPlaces[level],
      config: oneRecordOf(
        { value: label ?? '' },
        [{ description: '', code: { code: '' } }, ...values],
        ({ description, code }) => (code.code ? { value: description } : { translationKey: 'pellix.None' }),
        ({ code }) => code.code,
      ),
    })),
  );
}
