import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { FeatureEnabledContainerComponent } from '../feature-enabled-container.component';
import { BssErrorBannerComponent, BssWarningBannerComponent } from '../job-banners';
import { JobMappingData } from '../job-mapping-data.service';
import { SecurityRight } from '../job-mapping.model';
import { MAPPED_JOBS_PAGE } from '../job-mapping.pages';
import { ImportViewComponent } from './import-view.component';

/** Maps many jobs at once, by a file. */
@Component({
  selector: 'bss-job-relationship-import-page',
  imports: [
    BssErrorBannerComponent,
    BssWarningBannerComponent,
    FeatureEnabledContainerComponent,
    ImportViewComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <kelq-page pageTitle="vemp.job.import.header" contentPadding [fallbackPageId]="listPage">
      <bss-feature-enabled-container [needs]="needs" [loads]="loads()">
        @if (configuration().value; as data) {
          @if (!canEdit() || !data.configuration) {
            <bss-error-banner message="vemp.job.couldNotCheckForConfig" />
          }
          @if (data.configuration?.autoMappingValue) {
            <bss-warning-banner message="vemp.job.import.featureUnavailable" />
          } @else if (canEdit() && data.configuration) {
            <bss-import-view [configuration]="data" />
          }
        } @else {
          <pxa-failure-board [loads]="loads()">{{ 'vemp.job.couldNotCheckForConfig' | transloco }}</pxa-failure-board>
          @if (configuration().loading) {
            <pxa-list-spinner rows="4" wrapInCard />
          }
        }
      </bss-feature-enabled-container>
    </kelq-page>
  `,
})
export class JobRelationshipImportPageComponent {
  private readonly data = inject(JobMappingData);
  private readonly rights = this.data.signal('rights');

  protected readonly listPage = MAPPED_JOBS_PAGE;
  protected readonly needs = [SecurityRight.canViewConfiguration];
  protected readonly configuration = this.data.signal('configuration');
  protected readonly canEdit = computed(() => this.rights().value?.includes(SecurityRight.canEditConfiguration));
  protected readonly loads = computed(() => [this.data.loadOf('configuration')]);
}
