import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { FeatureEnabledContainerComponent } from '../feature-enabled-container.component';
import { BssWarningBannerComponent } from '../job-banners';
import { JobMappingData } from '../job-mapping-data.service';
import { SecurityRight } from '../job-mapping.model';
import { INTEGRATION_CONFIGURATION_PAGE, JOB_MAPPING_CONFIGURATION_PAGE } from '../job-mapping.pages';
import { jobs, selectJobs } from '../job-mapping.state';
import { JobViewComponent } from './job-view.component';

/** The jobs of both products, and which belongs to which. */
@Component({
  selector: 'bss-mapped-jobs-page',
  imports: [BssWarningBannerComponent, FeatureEnabledContainerComponent, JobViewComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <kelq-page pageTitle="vemp.job.jobRelationships" pageType="table" contentPadding>
      <bss-feature-enabled-container [needs]="needs" [loads]="loads()">
        <pxa-failure-board [loads]="loads()" />
        @if (isSetUp()) {
          <bss-job-view />
        } @else if (isSetUp() === false) {
          <bss-warning-banner message="vemp.job.setupIncomplete" />
          @for (step of missingSteps(); track step.pageId) {
            <orvo-button emphasis="mid" (click)="open(step.pageId)">{{ step.label | transloco }}</orvo-button>
          }
        } @else if (isLoading()) {
          <pxa-list-spinner rows="6" wrapInCard />
        }
      </bss-feature-enabled-container>
    </kelq-page>
  `,
  styles: `
    orvo-button {
      margin-inline-end: var(--orvo_sys_space_s);
      margin-block-end: var(--orvo_sys_space_s);
    }
  `,
})
export class MappedJobsPageComponent {
  private readonly data = inject(JobMappingData);
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly configuration = this.data.signal('configuration');
  private readonly status = this.data.signal('status');
  private readonly jobs = this.store.selectSignal(selectJobs);

  /** What is left to do, with its page. */
  protected readonly missingSteps = computed(() => {
    const { jobConfigComplete, apiConfigComplete } = this.status().value ?? {};
    return [
      { pageId: JOB_MAPPING_CONFIGURATION_PAGE, label: 'vemp.job.configuration', isDone: jobConfigComplete },
      {
        pageId: INTEGRATION_CONFIGURATION_PAGE,
        label: 'vemp.businessStructure.apiSettings.title',
        isDone: apiConfigComplete,
      },
    ].filter(({ isDone }) => !isDone);
  });
  protected readonly needs = [SecurityRight.canViewMapping];
  private readonly setup = computed(() => [this.data.loadOf('configuration'), this.data.loadOf('status')]);
  /** The list tells of its own failure as soon as it is shown. */
  protected readonly loads = computed(() =>
    this.isSetUp() === undefined
      ? [...this.setup(), { state: this.jobs(), load: () => this.store.dispatch(jobs.invalidate()) }]
      : this.setup(),
  );
  protected readonly isLoading = computed(() => this.setup().some(({ state }) => state.loading));
  /** Not known before both have come. */
  protected readonly isSetUp = computed(() => {
    const [{ value: setup }, { value: known }] = [this.status(), this.configuration()];
    return setup && known ? setup.jobConfigComplete && setup.apiConfigComplete && !!known.configuration : undefined;
  });

  protected open(pageId: string): void {
    this.navigation.forward(pageId);
  }
}
